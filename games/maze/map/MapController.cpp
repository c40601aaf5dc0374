/*
 * Builds the row of level bubbles and runs the map after each game: changed bubbles are visited
 * and updated in order, then the current level is brought into view, and only then does Choose
 * wait for a tap. The strip's lock is held for the whole showing and is also what Idle reports.
 */
#include "games/maze/map/MapController.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/maze/map/MapButtonController.h"
#include "games/shared/grid/GridMap.h"
#include "games/shared/hint/Hand.h"

using namespace engine;
using namespace shared;

namespace maze {

void MapController::Settings(SettingList& list) {
    list("strip", strip)("buttonPrototype", buttonPrototype)("chain", chain)("hand", hand);
}

void MapController::CreateMap(const CellGrid& grid, const StarProgress& progress) {
    for (const CellObject& cell : strip->Lay(grid, {"fishSkinIndex"})) {
        points.push_back(strip->Add(buttonPrototype));
        points.back()->Setup(LevelPointCfg::Of(cell), progress);
    }
    strip->JumpTo(0);
    DrawChain();
}

void MapController::DrawChain() {
    constexpr int perLink = 25;
    constexpr float scatter = 0.15f;
    for (int link = 0; link < LastLevelIndex(); ++link)
        for (int pearl = 0; pearl < perLink; ++pearl) {
            // Pearl 5 of 25 lies 0.2 of the way along. The last lies at 0.96, since the link's end
            // is where the next link's first pearl goes.
            const Vector at = Between(strip->PlaceOf(link), strip->PlaceOf(link + 1), float(pearl) / perLink);
            chain->EmitAt(chain->object->ToWorld(at + Vector{Random(-scatter, scatter), Random(-scatter, scatter)}));
        }
}

Task<> MapController::ShowAfterGame(StarProgress progress) {
    strip->locked = true;
    // The endless loop must stop first, or its next tap would bring the hidden hand back.
    pointing.Stop();
    hand->Hide();
    for (int index = 0; index <= LastLevelIndex(); ++index) {
        if (!points[index]->NeedUpdateView(progress)) continue;
        // Before the glide, so that the bubble does not arrive with its old stars.
        points[index]->HideStars();
        co_await strip->GlideTo(index, 0.3f);
        co_await Seconds(0.3);
        co_await points[index]->UpdateView(progress);
    }
    co_await Seconds(0.5);
    const int current = progress.CurrentLevelIndex;
    if (current >= 0 && current <= LastLevelIndex()) co_await strip->GlideTo(current, 0.5f);
    if (current == 0) {
        // As the bubble's child, the hand moves along when the map is scrolled.
        hand->object->SetParent(*points.front()->object, Object::Keep::Local);
        pointing = PointAtFirst();
    }
    strip->locked = false;
}

// The child may move the map between two showings.
Task<> MapController::PointAtFirst() {
    while (true) {
        co_await hand->Tap(*points.front()->object);
        co_await Seconds(1.5);
    }
}

Task<LevelPointCfg> MapController::Choose(StarProgress progress) {
    co_await ShowAfterGame(progress);
    const int chosen = co_await strip->Choose([this](int index) { return points[index]->AnswerTap(); });
    co_return points[chosen]->PointCfg();
}

bool MapController::Idle() const {
    return !strip->locked;
}

}
