/*
 * Turns a Labyrinth into objects, and into the grid of walls by which the player is steered.
 * SpawnLabyrinth runs at the start of each round and first removes what the last one left. Simple
 * walls become particles, while the rest is placed below one "Instances" object, so that it can be
 * destroyed in one go. Wake follows when play begins, and GrowWall adds rocks during it.
 */
#include "games/maze/level/ObjectGenerator.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "games/shared/grid/GridMap.h"
#include "games/shared/view/Parallax.h"

using namespace engine;
using shared::IndexOrFirst;

namespace maze {

void ObjectGenerator::Settings(SettingList& list) {
    list("horizontalWalls", horizontalWalls)("verticalWalls", verticalWalls)("surface", surface);
    list("wallKinds", wallKinds)("wallEnds", wallEnds)("algaAnimations", algaAnimations)("keyColors", keyColors);
    list("alga", alga)("ray", ray)("arch", arch)("finalLocation", finalLocation)("star", star)("coral", coral);
    list("key", key)("door", door)("fishHelp", fishHelp)("flowPart", flowPart)("maelstrom", maelstrom);
    list("evilEater", evilEater)("targetFish", targetFish);
}

template <class T> T& ObjectGenerator::Place(const Template<T>& what, Vector at) {
    return instances->Add(what, at);
}

void ObjectGenerator::SpawnLabyrinth(const Labyrinth& level, const std::string& fishSkin) {
    if (instances) instances->Destroy();
    instances = object->Add("Instances");
    // The grid and the wall particles are not part of "Instances", so they are cleared by
    // themselves. Otherwise rocks grown in the last round would still block the way.
    walls = {};
    horizontalWalls->Clear();
    verticalWalls->Clear();
    surface->rest.y = float(level.rows - 2);

    if (level.arch) Place(arch, *level.arch);
    if (level.finalDesign) Place(finalLocation, *level.finalDesign);
    for (const Wall& wall : level.walls) SpawnWall(wall);
    for (const Decoration& decoration : level.decorations) SpawnDecoration(decoration);
    for (const Vector at : level.rays) Place(ray, at);
    for (const Vector at : level.stars) Place(star, at);
    for (const Vector at : level.corals) Place(coral, at);
    for (const CheckPoint& point : level.checkPoints)
        instances->Add("CheckPoint", point.at).Add<CheckPointController>().type = point.type;
    // A path needs two cells at least: where the guide waits and where it points.
    for (const Cells& path : level.helpPaths) Place(fishHelp, path[0]).Startup(path[1]);
    for (const Cells& cells : level.flows) SpawnFlow(cells);
    for (const EvilEaterData& data : level.eaters) Place(evilEater, data.flow.front()).Setup(data);
    for (const auto& [index, points] : level.maelstroms) Place(maelstrom, points.front().at).positions = points;
    for (const auto& [index, pair] : level.pairs) {
        // Door and key share the index of their pair, and the index alone decides whether they
        // fit. Two pairs may thus have the same colour without opening each other's doors.
        const Key tie{index, keyColors[IndexOrFirst(pair.colorIndex, keyColors.size(), "colorIndex")]};
        Place(door, pair.door).Startup(tie);
        Place(key, pair.key).Startup(tie);
    }
    target = Place(targetFish, level.target);
    target->Startup(fishSkin);
    // Gathered last, when everything that can be met is in place. The list is not updated when a
    // contact is destroyed, so its users must test each entry.
    contacts = instances->FindAllBelow<Contact>();
}

void ObjectGenerator::SpawnWall(const Wall& wall) {
    walls.AddWallPoint(wall.at);
    // A simple wall needs no object of its own; it is already in the grid and only has to be
    // drawn.
    if (wall.type == Wall::simple) return (wall.horizontal ? horizontalWalls : verticalWalls)->EmitAt(wall.at);
    const Object& made = Place(wallKinds[IndexOrFirst(wall.type, wallKinds.size(), "wall type")], wall.at);
    if (const Ref<Figure> living = made.Find<Figure>()) living->Play("Loop", {.loop = true, .delay = Random(0.7f, 1.5f)});
}

void ObjectGenerator::SpawnDecoration(const Decoration& decoration) {
    const bool isAlga = decoration.type == Decoration::Alga;
    const int kind = IndexOrFirst(decoration.index, isAlga ? algaAnimations.size() : wallEnds.size(), "decoration index");
    const Object& made = Place(isAlga ? alga : wallEnds[kind], decoration.at);
    if (isAlga) made.Get<Figure>().Play(Random(algaAnimations[kind]), {.loop = true, .start = Random(0.f, 2.f)});
    if (decoration.viewOrder) made.Get<Drawable>().order = *decoration.viewOrder;
}

void ObjectGenerator::SpawnFlow(const Cells& cells) {
    std::vector<Ref<FlowPart>> parts;
    // The last cell gets no part: four cells give parts at 0, 1 and 2, and cell 3 is the exit.
    // Adding to the index, rather than subtracting from the size, keeps an empty list from
    // wrapping round.
    for (std::size_t index = 0; index + 1 < cells.size(); ++index) parts.push_back(Place(flowPart, cells[index]));
    for (const Ref<FlowPart>& part : parts) {
        part->flow = parts;
        part->exit = cells.back();
        // The part is drawn for an upward current: straight up is an angle of 90 and leaves the
        // rotation at 0.
        part->object->rotation = (cells.back() - cells.front()).Angle() - 90;
    }
}

void ObjectGenerator::Wake() {
    for (const Ref<MaelstromController>& one : instances->FindAllBelow<MaelstromController>()) one->Startup();
    target->EnableSound();
}

void ObjectGenerator::GrowWall(Vector cell) {
    walls.AddWallPoint(cell);
    Object& rock = Place(wallKinds.front(), cell);
    // The exchange sets the scale to zero and hands the former one to the tween as its goal. The
    // cell blocks the way from the first moment, before the rock is full size.
    rock.ScaleTo(std::exchange(rock.scale, {}), 0.4f, Ease::OutBack);
}

}
