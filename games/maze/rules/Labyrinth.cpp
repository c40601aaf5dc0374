/*
 * Turns the loose cells of a grid into a level's typed parts. Reader copies the cells, makes sure
 * that a player and a target exist, and passes each cell once to Take, which sorts it by key.
 * Flows, eaters and help paths span several cells, so only the cell numbered 0 starts one, and its
 * followers are looked up from there; a door and its key are likewise joined by a search. Faults
 * have two grades: Refuse throws and gives up the whole level, which Labyrinth::Read turns into a
 * Failure, while a logged one leaves the rest standing.
 */
#include "games/maze/rules/Labyrinth.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "games/shared/grid/CellGrid.h"

using namespace engine;
using shared::CellGrid;
using shared::CellObject;

namespace maze {
namespace {

constexpr Vector sides[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
constexpr float partStep = 0.1f; // the cells of a line are numbered 0, 0.1, 0.2, …

// In these texts {0} is the cell's column and {1} its row.
std::string About(const CellObject& cell, const std::string& text) {
    return Format(text, cell.column, cell.row);
}

[[noreturn]] void Refuse(const CellObject& cell, const std::string& text) {
    throw std::runtime_error(About(cell, text));
}

// For a value the level cannot do without: its absence throws, with otherwise as the message.
float Needed(const CellObject& cell, const std::string& name, const std::string& otherwise) {
    if (!cell.Find(name)) Refuse(cell, otherwise);
    return cell.Number(name);
}

// For a value that can be missed: the absence is only logged, and what Number gives for a name
// that is not there is used.
float Wanted(const CellObject& cell, const std::string& name, const std::string& otherwise) {
    if (!cell.Find(name)) LogWarning(About(cell, otherwise));
    return cell.Number(name);
}

// A number of 0 is present and starts a line; a missing one is logged and equals nothing, so it
// starts none.
bool StartsLine(const CellObject& cell, const std::string& partKey, const std::string& otherwise) {
    if (!cell.Find(partKey)) LogError(About(cell, otherwise));
    return cell.Find(partKey) == 0.f;
}

Vector Shifted(const CellObject& cell) {
    return cell.Cell() + Vector{cell.Number("pivotX"), cell.Number("pivotY")};
}

int CompatibilityIndex(const CellObject& cell) {
    return int(
        Needed(cell, "compatibilityIndex",
               "[ObjectGenerator.GetCompatibilityIndex] dor/key cell not contains CompatibilityIndex in cell: [{0}][{1}]"));
}

class Reader {
public:
    explicit Reader(const CellGrid& grid) : objects(grid.objects) {
        level.rows = grid.rows;
        for (CellObject& one : objects) one.values = {one.listed.begin(), one.listed.end()}; // of a repeated key, the first
    }

    Labyrinth Read() {
        for (const std::string key : {"player", "targetPoint"})
            if (std::ranges::count(objects, key, &CellObject::key) == 0)
                throw std::runtime_error("[ObjectGenerator.SpawnLabyrinth] the level has no " + key);
        for (const CellObject& cell : objects) Take(cell);
        // Preview points may stand anywhere in the grid, so their index gives the order; points
        // with an equal index stay in the order they were read.
        std::ranges::stable_sort(level.previewPath, {}, &PreviewPoint::index);
        return level;
    }

private:
    // Keys not named here are passed over in silence. With two cells for a single thing such as
    // the player, the later one wins.
    void Take(const CellObject& cell) {
        const std::string& key = cell.key;
        if (key == "player") level.player = cell.Cell();
        else if (key == "targetPoint") level.target = cell.Cell();
        else if (key == "arch") level.arch = cell.Cell();
        else if (key == "finalDesign") level.finalDesign = cell.Cell();
        else if (key == "star") level.stars.push_back(cell.Cell());
        else if (key == "coral") level.corals.push_back(cell.Cell());
        else if (key == "ray") level.rays.push_back(cell.Cell());
        else if (key == "wall") TakeWall(cell);
        else if (key == "decoration") TakeDecoration(cell);
        else if (key == "checkPoint") TakeCheckPoint(cell);
        else if (key == "previewPoint") TakePreviewPoint(cell);
        else if (key == "fishHelp") TakeHelpFish(cell);
        else if (key == "flow") TakeFlow(cell);
        else if (key == "evilEater") TakeEater(cell);
        else if (key == "maelstrom") TakeMaelstrom(cell);
        else if (key == "door" || key == "key") TakePair(cell);
        else if (key == "tutorialTrigger") TakeTrigger(cell);
    }

    void TakeWall(const CellObject& cell) {
        const std::string lacks = "[ObjectGenerator.SpawnLabyrinth][cellData.Key == KeyHelper.WallKey] ";
        const float type = Wanted(cell, "wallType", lacks + "wallTypeData is null in cell[{1}][{0}]");
        const float direction = Wanted(cell, "wallDirection", lacks + "wallDirectionTypeData is null in cell[{1}][{0}]");
        // The direction counts as 1 within 0.05 on either side: 0.97 does, 0.9 does not.
        level.walls.push_back({cell.Cell(), int(type), std::abs(direction - 1) <= 0.05f});
    }

    void TakeDecoration(const CellObject& cell) {
        if (!cell.Find("decorationType"))
            return LogWarning(About(cell, "[ObjectGenerator.SpawnLabyrinth][cellData.Key == KeyHelper.DecorationKey] "
                                          "decorationTypeData is null in cell[{0}][{1}]"));
        const int type = cell.Whole("decorationType");
        if (type != Decoration::Alga && type != Decoration::WallEnd)
            return LogError(Format("[ObjectGenerator.SpawnLabyrinth] unhandled decoration type: {0} in cell [{1}; {2}]", type,
                                   cell.column, cell.row));
        const float index =
            Wanted(cell, "index",
                   "[objectGenerator.SpawnLabyrinth] decoration cell in position: [{0},{1}] not contains decorationIndexData");
        level.decorations.push_back({Shifted(cell), Decoration::Type(type), int(index), cell.Find("viewOrder")});
    }

    void TakeCheckPoint(const CellObject& cell) {
        level.checkPoints.push_back(
            {cell.Cell(), Wanted(cell, "checkPointType",
                                 "[ObjectGenerator.SpawnLabyrinth][cellData.Key == KeyHelper.CheckPointKey] "
                                 "checkpointTypeData is null in cell[{0}][{1}]")});
    }

    void TakePreviewPoint(const CellObject& cell) {
        const std::string lacks = "[ObjectGenerator.SpawnLabyrinth] previewPoint not contains ";
        level.previewPath.push_back(
            {int(Needed(cell, "index", lacks + "index!")), cell.Cell(), Needed(cell, "durationTime", lacks + "duration!")});
    }

    // Unlike a current, its path may turn.
    void TakeHelpFish(const CellObject& start) {
        if (!StartsLine(start, "fishHelpPoint",
                        "[ObjectGenerator.SpawnLabyrinth] FishHelp no contains  FishHelpPointData in cell[{0}][{1}]"))
            return;
        // Grows the path cell by cell. With two cells in it the last number is 0.1, and a
        // neighbour numbered 0.2 is added next. At a dead end the path is complete; at a fork,
        // with two neighbours that fit, an error is logged and the path ends before it.
        Cells path{start.Cell()};
        while (true) {
            Cells next;
            for (const Vector side : sides)
                if (IsNextHelpPoint(path.back() + side, float(path.size() - 1) * partStep)) next.push_back(path.back() + side);
            if (next.size() > 1) LogError("[ObjectGenerator.SpawnLabyrinth] FishHelp fishHelpNeighborsPoints > 1");
            if (next.size() != 1) break;
            path.push_back(next.front());
        }
        if (path.size() < 2)
            Refuse(start, "[ObjectGenerator.SpawnLabyrinth] FishHelp path length < 2! FishHelp startPoint [{0}, {1}]");
        level.helpPaths.push_back(path);
    }

    bool IsNextHelpPoint(Vector at, float last) const {
        const CellObject* cell = At(at, "fishHelp");
        if (!cell) return false;
        const float part = Needed(*cell, "fishHelpPoint",
                                  "[ObjectGenerator.IsNextFishHelpPathPoint] FishHelp no contains  FishHelpPointData in cell");
        // The last number is reckoned from the path's length, so the wide bounds allow for
        // rounding: after 0.2, 0.3 fits, while 0.2 and 0.4 do not. Lower numbers never fit, so the
        // path cannot turn back on itself.
        return part - last > 0.09f && part - last < 0.2f;
    }

    void TakeFlow(const CellObject& cell) {
        if (StartsLine(cell, "flowPart",
                       "[ObjectGenerator.SpawnLabyrinth] FlowPoint no contains flowPartData in cell [{0}][{1}]"))
            level.flows.push_back(Line(cell, "flowPart", "[ObjectGenerator.SpawnLabyrinth]"));
    }

    void TakeEater(const CellObject& cell) {
        if (StartsLine(cell, "part", "[ObjectGenerator.SpawnLabyrinth] EvilEater no contains partData in cell [{0}][{1}]"))
            level.eaters.push_back({Line(cell, "part", "[EvilEaterFactory.Create]"), cell.Number("idleTime", 10),
                                    cell.Number("poisonAttackTime", 10), cell.Number("startDelay")});
    }

    // The one straight line of numbered cells that begins here.
    Cells Line(const CellObject& start, const std::string& partKey, const std::string& who) const {
        // All four sides are tried, and exactly one may yield a run of two or more cells. A start
        // with 0.1 on both its left and right is refused as horizontal in several directions; one
        // with no 0.1 beside it has no direction and is refused too.
        std::vector<Cells> horizontal, vertical;
        for (const Vector side : sides)
            if (const Cells run = Run(start, partKey, side); run.size() > 1) (side.y == 0 ? horizontal : vertical).push_back(run);
        const auto refuse = [&](const std::string& why) {
            Refuse(start, who + " " + start.key + " " + why + "! " + start.key + " startPoint [{0}, {1}]");
        };
        if (horizontal.size() > 1) refuse("in several directions (horizontal)");
        if (vertical.size() > 1) refuse("in several directions (vertical)");
        if (!horizontal.empty() && !vertical.empty()) refuse("in several directions (vertical & horizontal)");
        if (horizontal.empty() && vertical.empty()) refuse("direction not defined");
        return horizontal.empty() ? vertical.front() : horizontal.front();
    }

    // The result holds at least the start, so a size of 1 means that nothing follows on this side.
    Cells Run(const CellObject& start, const std::string& partKey, Vector side) const {
        Cells run{start.Cell()};
        for (float previous = 0; const CellObject* next = At(run.back() + side, start.key); previous = next->Number(partKey)) {
            if (!next->Find(partKey)) LogError(About(*next, "[FlowHelper] partData == null in cell[{0}][{1}]"));
            // Numbered 0, 0.1, 0.2, 0.4, the run stops after three cells, as the last step is 0.2.
            // Each number is compared with the one before it, and with a tolerance, because 0.1
            // has no exact float form.
            if (std::abs(next->Number(partKey) - previous - partStep) >= 1e-4f) break;
            run.push_back(next->Cell());
        }
        return run;
    }

    void TakeMaelstrom(const CellObject& cell) {
        using Point = MaelstromPointData;
        static const std::map<std::string, Point::Phase> phases{{"hideTime", Point::Hide},
                                                                {"increaseTime", Point::Increase},
                                                                {"idleTime", Point::Idle},
                                                                {"decreaseTime", Point::Decrease}};
        const std::string who = "[MaelstromsContainer.CreateMaelstrom] ";
        std::vector<Point>& points =
            level.maelstroms[int(Needed(cell, "maelstromIndex", who + "MaelstromKey no contains  maelstromIndexData in cell"))];
        Point point{cell.Cell()};
        // Read from listed and not from values, so that the phases keep the order in which the
        // cell lists them, and one named twice is kept twice. Keys that are not times are skipped.
        for (const auto& [key, duration] : cell.listed)
            if (phases.contains(key)) point.states.push_back({phases.at(key), duration});
        if (point.states.empty()) Refuse(cell, who + "no times in cell [{0}][{1}]");
        if (std::ranges::count(points, point.at, &Point::at) == 0) points.push_back(point);
        else LogError(About(cell, "[MaelstromController.AddPoint] positions already contains point: ({0}, {1})"));
    }

    // The half that comes first gives the pair its colour.
    void TakePair(const CellObject& cell) {
        const int index = CompatibilityIndex(cell);
        // Both halves arrive here, but the first stores the whole pair, so the second finds its
        // index taken and leaves. Only the first half's colorIndex is read. If no partner exists,
        // an error is logged and nothing is stored for this index.
        if (level.pairs.contains(index)) return;
        const int color =
            int(Needed(cell, "colorIndex",
                       "[ObjectGenerator.GetDorKeyColorIndex] dor/key cell not contains ColorIndex in cell: [{0}][{1}]"));
        const bool isDoor = cell.key == "door";
        // The key is tested before the index, since CompatibilityIndex throws on a cell without
        // one, and a wall or star need not have it.
        const auto other = std::ranges::find_if(objects, [&](const CellObject& one) {
            return one.key == (isDoor ? "key" : "door") && CompatibilityIndex(one) == index;
        });
        if (other == objects.end())
            return LogError(Format("[ObjectGenerator.SpawnLabyrinth][cellData.Key == KeyHelper.DorKey] config does not contain "
                                   "information for a key with the required compatibility index. compatibilityIndex = {0}",
                                   index));
        level.pairs[index] = {(isDoor ? cell : *other).Cell(), (isDoor ? *other : cell).Cell(), color};
    }

    void TakeTrigger(const CellObject& cell) {
        enum Event { OnVisible, OnPlayerIn };
        const float repeat =
            Wanted(cell, "repeat", "[TutorialTriggerFactory.Create] repeat flag data is null, then repeat disabled!");
        const int action =
            int(Needed(cell, "index", "[TutorialManager.GenerateTutorialID] index of tutor data in null in cell [{0}; {1}]"));
        if (action < 0 || action > TutorialTrigger::GoToPoint)
            Refuse(cell, "[TutorialManager.GenerateTutorialID] idIndex < 0 || idIndex >= tutorialIds.Length. idData.Value = " +
                             NumberText(cell.Number("index")));
        // The fraction is cut off before the range test, so 1.9 counts as 1.
        const int event = int(
            Wanted(cell, "triggerEvent", "[TutorialTriggerFactory.CreateTrigger] triggerEventData == null in cell [{0}, {1}]."));
        const std::string badEvent = " in pos [{0}, {1}]. index = " + std::to_string(event);
        if (event < OnVisible) Refuse(cell, "[TutorialManager.GetTriggerEventId] index < 0" + badEvent);
        if (event > OnPlayerIn)
            Refuse(cell,
                   "[TutorialManager.GetTriggerEventId] index >= tutorialTriggerEvents.Length" + badEvent + ". maxIndex = 1");

        TutorialTrigger trigger{.at = Shifted(cell), .action = TutorialTrigger::Action(action), .repeats = repeat >= 1};
        // The space is set for this event alone. TutorialManager tells the two kinds apart by it:
        // with a space the swimmer must come near, without one the spot only has to be in view.
        if (event == OnPlayerIn)
            trigger.space = int(Needed(cell, "triggerSpaceIndex",
                                       "[TutorialTriggerFactory.CreateTrigger] triggerSpaceData == null. in cell [{0}, {1}] "));
        level.triggers.push_back(trigger);
        // The first trigger with a given number keeps it; a later one with the same number still
        // becomes a trigger, but not a go-to point.
        if (cell.Find("goToPoint")) level.goToPoints.try_emplace(cell.Whole("goToPoint"), trigger.at);
    }

    // Several objects can share a cell, so the key is part of the search. Null means that nothing
    // of that kind lies there, which also covers places beyond the grid's edge.
    const CellObject* At(Vector at, const std::string& key) const {
        const auto found =
            std::ranges::find_if(objects, [&](const CellObject& one) { return one.Cell() == at && one.key == key; });
        return found == objects.end() ? nullptr : &*found;
    }

    std::vector<CellObject> objects;
    Labyrinth level;
};

}

Result<Labyrinth> Labyrinth::Read(const CellGrid& grid) {
    // Refusals thrown at any depth surface here as a Failure with their message; exceptions that
    // are not runtime errors pass through.
    try {
        return Reader(grid).Read();
    } catch (const std::runtime_error& refusal) {
        return Failure{refusal.what()};
    }
}

}
