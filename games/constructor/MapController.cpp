/*
 * Builds the level map as a strip of islands and turns a child's tap into the index of a level.
 * CreateMap fills the strip and must run once before Choose, since both use the position in
 * islands as the level's index. RockSpawner works apart from them and fills its object with rocks
 * as soon as it is created.
 */
#include "games/constructor/MapController.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/LevelStrip.h"
#include "kit/Analytics.h"

using namespace engine;

namespace constructor {

using enum IslandState;

void MapIsland::Settings(SettingList& list) {
    list("figure", figure)("pictogram", pictogram)("beacon", beacon);
}

void MapIsland::Initialize(const std::string& levelName, IslandState given) {
    state = given;
    figure->SetSkins({state == Closed ? "Close" : state == Start ? "Start" : "done"});
    beacon->SetActive(state == Start);
    if (state == Done) pictogram->sprite = Sprite::Load(GetScope().resources, "Constructor/Pictograms/" + levelName);
}

Tween MapIsland::AnswerTap() {
    shared::Sounds::Of(*this).Play(IsOpen() ? "LevelTap" : "LevelTapDisable");
    // Brings a punch still under way to its end, so that quick taps do not add up their
    // displacements.
    answer.Complete();
    return answer = IsOpen() ? object->PunchPosition({0, 0.25f}, 0.3f, 1.5f) : object->PunchRotation(10, 0.1f, 1);
}

void RockSpawner::Settings(SettingList& list) {
    list("rock", rock)("rockCount", rockCount)("rocksDistance", rocksDistance)("possibleRocks", possibleRocks);
}

void RockSpawner::Created() {
    // With rocksDistance 4 the rocks stand at 0, 4, 8 and so on; the random start keeps them from
    // moving in step.
    for (int i = 0; i < rockCount; ++i)
        object->Add(rock, Vector{rocksDistance * float(i), 0}).Play(Random(possibleRocks), {.loop = true, .start = Random(0, 3)});
}

void MapController::Settings(SettingList& list) {
    list("strip", strip)("island", island);
}

void MapController::CreateMap(const std::vector<std::string>& levels, int firstUnfinished, int focus) {
    const int count = int(levels.size());
    for (int i = 0; i < count; ++i) {
        islands.push_back(strip->Add(island));
        // With firstUnfinished 2, islands 0 and 1 are Done, 2 is Start and the rest are Closed.
        islands.back()->Initialize(levels[i], i < firstUnfinished ? Done : i == firstUnfinished ? Start : Closed);
    }
    strip->JumpTo(std::min(focus, count - 1));
    strip->waiting = std::min(firstUnfinished, count - 1); // an old picture may have been replayed
}

Task<int> MapController::Choose(kit::IAnalytics* analytics) {
    using enum kit::AnalyticsLevelStatus;
    Tween answer;
    const int index = co_await strip->Choose([&](int tapped) {
        const bool open = islands[tapped]->IsOpen();
        analytics->LevelTap(open ? LevelStatusActive : LevelStatusBlocked);
        answer = islands[tapped]->AnswerTap();
        // A closed island still answers the tap, but false keeps the strip waiting for another.
        return open;
    });
    co_await answer;
    co_return index;
}

}
