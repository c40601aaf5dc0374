// Builds a labyrinth below its object, and keeps its walls and all that the swimmer can meet there.
#pragma once
#include "games/maze/level/Obstacles.h"
#include "games/maze/rules/Walls.h"

namespace shared {
class Parallax;
}

namespace maze {

class ObjectGenerator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // In place of the one before.
    void SpawnLabyrinth(const Labyrinth& level, const std::string& fishSkin);
    // When play begins.
    void Wake();
    // A rock springs up there.
    void GrowWall(engine::Vector cell);

    Walls walls;
    std::vector<engine::Ref<Contact>> contacts; // some are gone
    engine::Ref<TargetObjectController> target;

private:
    template <class T> T& Place(const engine::Template<T>& what, engine::Vector at);
    void SpawnWall(const Wall& wall);
    void SpawnDecoration(const Decoration& decoration);
    void SpawnFlow(const Cells& cells);

    engine::Ref<engine::ParticleSystem> horizontalWalls, verticalWalls; // a particle for each simple wall
    engine::Ref<shared::Parallax> surface;
    std::vector<engine::Template<>> wallKinds, wallEnds;
    std::vector<std::vector<std::string>> algaAnimations; // for each kind, those to choose from
    std::vector<engine::Color> keyColors;
    engine::Template<> alga, ray, arch, finalLocation;
    engine::Template<StarController> star;
    engine::Template<CoralController> coral;
    engine::Template<KeyController> key;
    engine::Template<DoorController> door;
    engine::Template<FishHelpController> fishHelp;
    engine::Template<FlowPart> flowPart;
    engine::Template<MaelstromController> maelstrom;
    engine::Template<EvilEaterController> evilEater;
    engine::Template<TargetObjectController> targetFish;

    engine::Ref<engine::Object> instances;
};

}
