/*
 * Leads through the doors one after another. For each, Play awaits Solve, plays the unlocking,
 * puts the next door in place and lifts the solved one away. The last door is left shut when Play
 * returns, and Celebrate unlocks and lifts it. `door` and `symbolIdx` belong together and are
 * changed in LoadDoor, so whatever needs the old door after that must keep its own reference.
 */
#include "games/alphabet/puzzle/PuzzleController.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

static constexpr int doors = GameConfig::doors;

void PuzzleController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("doorway", doorway)("firstPlan", firstPlan)("rocksFall", rocksFall);
    list("gravik", gravik)("waypoints", waypoints);
}

Task<> PuzzleController::Play() {
    surface->touched.Subscribe(*this, [this](const Touch&) {
        firstInput = true;
        Reach("PlateTap");
    });
    // Not awaited: the greeting goes on while the door loads and can already be played. Introduce
    // looks at `firstInput` after its pause and drops the tutorial if the child has begun.
    Introduce();
    LoadDoor(0);
    co_await Seconds(2);
    while (true) {
        // Each round sets the hints anew, because the timer is stopped once the door is solved.
        ExpectTouch(7, 7, 4);
        co_await door->Solve(surface);
        idle->Stop();
        if (symbolIdx == 0) Reach("FirstDoor");
        if (symbolIdx + 1 == doors) break;
        co_await Unlock();
        // LoadDoor replaces `door`, so the solved one is held here. The next must be in place
        // before this one rises and shows what is behind.
        const Ref<PuzzlePhase> opened = door;
        LoadDoor(symbolIdx + 1);
        // LoadDoor has already moved the index on, so the first door is followed by
        // "puzzle_stage_1".
        co_await Raise(opened, "puzzle_stage_" + std::to_string(symbolIdx));
        if (symbolIdx + 1 == doors) Reach("LastDoor");
    }
}

Task<> PuzzleController::Introduce() {
    gravik->WalkTo(waypoints[0], 3);
    Sound("spiritsFly");
    if (Game().IsFullTransitions()) Tell(*this, {Phrase("puzzle_start")});
    co_await Seconds(Game().IsFullTransitions() ? 5 : 1);
    if (!firstInput) Tell(*this, {Phrase("puzzle_tutorial_start")});
}

void PuzzleController::Hint() {
    const std::vector<Vector> path = door->HintPath();
    // The path is empty while the rows still slide apart and once they are all home.
    if (path.empty()) return;
    hand->Drag(path);
    Remind(*this, {Phrase("puzzle_tutorial")});
}

void PuzzleController::LoadDoor(int index) {
    symbolIdx = index;
    door = doorway->Add(GetScope().LoadTemplate<PuzzlePhase>("onDemand/puzzle/PuzzlePhase" + std::to_string(index + 1)));
    // Later doors get a lower order, 0, -1, -2, and so lie behind the earlier ones.
    door->object->Get<Group>().order = -index;
    door->Configure(Game().Level().puzzle_symbols[index]);
    door->rowLocked.Subscribe(*this, &PuzzleController::Praise);
}

void PuzzleController::Praise() {
    Lines lines;
    // The row is marked as completed before its event is raised, so Solved already counts it. The
    // letter's description thus comes with the last row, ahead of the praise.
    if (door->Solved()) lines = Game().Description(Game().Level().puzzle_symbols[symbolIdx].symbol);
    lines.push_back("puzzle_correct");
    Tell(*this, lines);
}

Task<> PuzzleController::Unlock() {
    co_await Seconds(1.75);
    door->LightUpLock();
    Sound("magicOpen");
    gravik->Cheer();
    ShowProgress(symbolIdx + 1, doors);
    co_await Seconds(4.05);
}

Task<> PuzzleController::Raise(Ref<PuzzlePhase> opened, std::string phrase) {
    Sound("stoneDoor");
    rocksFall->Play();
    ShakeCamera(1.5f);
    co_await opened->object->MoveTo({0, 9}, 2, Ease::InOutQuad);
    opened->object->Destroy();
    Tell(*this, {Phrase(phrase)});
}

Task<> PuzzleController::Celebrate() {
    co_await Unlock();
    firstPlan->ColorTo(Color::Hex(0x9C8CB8), 2, Ease::Linear);
    // Not awaited, so the mascot walks while the door rises.
    WalkIntoTheLight();
    co_await Raise(door, "keys_final");
    if (!Game().IsFullGame()) {
        Reach("Victory");
        ShowTrophy();
    }
    co_await Seconds(3);
    Sound("whoosh");
    if (Game().IsFullGame()) co_await ZoomIntoCave();
    else co_await Seconds(3.2);
}

Task<> PuzzleController::WalkIntoTheLight() {
    co_await gravik->WalkTo(waypoints[1], 3);
    // Shrinking and walking both take five seconds and run together.
    gravik->object->ScaleTo(gravik->object->scale * 0.4f, 5, Ease::Linear);
    gravik->WalkTo(waypoints[2], 5);
}

}
