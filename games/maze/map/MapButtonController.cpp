/*
 * Shows one level's state on the map and remembers which state and star count it last showed. Show
 * writes both, NeedUpdateView compares them with newer progress, and UpdateView plays the change
 * around its call to Show. Setup must come first, since it supplies the cfg that the others read.
 */
#include "games/maze/map/MapButtonController.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace maze {

void MapButtonController::Settings(SettingList& list) {
    list("bubble", bubble)("lockView", lockView)("currentView", currentView)("hardLevelView", hardLevelView);
    list("starsView", starsView)("fish", fish)("stars", stars);
}

void MapButtonController::Setup(const LevelPointCfg& point, const StarProgress& progress) {
    cfg = point;
    fish->SetSkins({cfg.FishSkin()});
    hardLevelView->SetActive(cfg.complexityIndex > 1);
    Show(progress);
}

void MapButtonController::Show(const StarProgress& progress) {
    status = cfg.Status(progress);
    starsCount = progress.StarsOf(cfg.levelIndex);
    lockView->SetActive(status == LevelStatus::NotPassed);
    currentView->SetActive(status == LevelStatus::Current);
    starsView->SetActive(status == LevelStatus::Passed);
    const bool waits = status == LevelStatus::NotPassed; // only its shape is seen
    fish->OwnMaterial().effect = waits ? Effect::Silhouette : Effect::None;
    fish->color = waits ? Color::Hex(0x2B5F8F, 0.55f) : Color{};
    fish->Loop(status == LevelStatus::Passed ? "Fish-Map-Idle" : "Idle2");
    fish->Advance(0);
    ShowStars(starsCount);
}

void MapButtonController::ShowStars(int count) {
    for (int index = 0; index < std::ssize(stars); ++index) stars[index]->SetActive(index < count);
}

bool MapButtonController::AnswerTap() {
    const bool open = status != LevelStatus::NotPassed;
    Sounds::Of(*this).Play(open ? "labirint22_level" : "labirint22_levelclosed");
    // A quick second tap ends the first wobble at once, so that the new punch does not start from
    // a bent pose.
    wobble.Complete();
    wobble = Sequence(*this).Append(bubble->PunchScale({0.12f, -0.12f}, 0.5f)).Join(lockView->PunchRotation(22, 0.5f));
    return open;
}

bool MapButtonController::NeedUpdateView(const StarProgress& progress) const {
    // Only more stars count as a change: going from 2 to 3 does, a replay that leaves 2 does not.
    return cfg.Status(progress) != status || progress.StarsOf(cfg.levelIndex) > starsCount;
}

Task<> MapButtonController::UpdateView(StarProgress progress) {
    const bool passed = cfg.Status(progress) == LevelStatus::Passed;
    // Played before Show, which switches the fish to its freed idle loop and would cut this off.
    if (passed) co_await fish->Play("Jail-Broken");
    Show(progress);
    if (!passed) co_return;
    Sounds::Of(*this).Play("stars_" + std::to_string(std::clamp(starsCount, 0, int(stars.size()))));
    const Sequence flight(*this);
    for (const Ref<Object>& star : stars) {
        // Shrunk to nothing first, then grown one after the other: three stars take 0.9 s.
        star->scale = {};
        if (star->ActiveSelf()) flight.Append(star->ScaleTo({1, 1}, 0.3f, Ease::OutBack));
    }
    co_await flight;
}

}
