/*
 * Plays the mascot's animations and phrases on the home island. Idle loops, acts and lip movement
 * share the figure's main track, while the gestures of spoken lines lie over it on track 1. Act
 * and the onboarding both begin with CallOff, so that an older sequence can't wake up later and
 * put its idle loop over the newer one.
 */
#include "app/catalog/islands/GravikViewController.h"
#include "app/catalog/TileCatalogSettings.h"
#include "app/catalog/islands/IslandView.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

static constexpr const char* idleAnimations[] = {"catalog_idle", "catalog_idle2", "catalog_idle3"};
static constexpr const char* ideaAnimations[] = {"1_think", "catalog_idea"};
static constexpr const char* levelUpIslandPhrases[] = {"ny_gravik_3", "ny_gravik_4"};
static constexpr float lineSeconds = 4;

void GravikViewController::Settings(SettingList& list) {
    list("_skeleton", _skeleton)("_gravikLocalPosition", _gravikLocalPosition);
}

void GravikViewController::Setup(IslandView& homeIsland) {
    object->SetParent(*homeIsland.object, Object::Keep::Local);
    object->position = _gravikLocalPosition;
    object->SetActive(true);
    if (session->IsWinter()) _skeleton->SetSkins({"winter"});
    // A tap on the finished home island makes the mascot dance for as long as the island's own tap
    // animation runs.
    homeIsland.celebrated.Subscribe(*this,
                                    [this] { PlayDanceAnimation(TileCatalogSettings::MAX_LEVEL_CLICK_ANIMATION_DURATION); });
    PlayIdleAnimation();
}

void GravikViewController::PlayIdleAnimation() {
    _skeleton->Loop(Random(idleAnimations));
}

void GravikViewController::CallOff() {
    EndWaitingTasks();
    // Onboarding that is cut short never gets to its own clean-up, so its gesture has to be taken
    // off track 1 here.
    _skeleton->Stop(1);
}

Task<> GravikViewController::Act(std::string animation, std::optional<float> seconds) {
    CallOff();
    _skeleton->Play(animation, {.loop = seconds.has_value()});
    // With seconds given, the animation loops for that time; without, it plays once and the wait
    // is its own length.
    co_await RealSeconds(seconds.value_or(_skeleton->Length(animation)));
    PlayIdleAnimation();
}

void GravikViewController::PlayEnjoyAnimation() {
    Act("3_open_enjoy");
    session->sounds->PlaySoundById(Random(levelUpIslandPhrases), "voice");
}

void GravikViewController::ShowForBubbleAnimation() {
    Act(Random(ideaAnimations));
}

Task<> GravikViewController::Say(std::string phrase, std::string gesture) {
    co_await session->Silence(); // a phrase that comes too early is dropped
    // Started before the phrase and awaited last, so a line takes at least 4 seconds: after a
    // phrase of 2.5 seconds it waits 1.5 more, after one of 6 seconds not at all.
    const Task<> leastTime = AsTask(*this, RealSeconds(lineSeconds));
    session->sounds->PlaySoundById(phrase, "voice");
    _skeleton->Loop("lipsync");
    _skeleton->Play(gesture, {.track = 1});
    co_await session->Silence();
    // The lips stop with the voice, while the gesture on track 1 may go on until the line's time
    // is up.
    _skeleton->Stop();
    co_await leastTime;
}

Task<> GravikViewController::PlayOnboardingAnimations() {
    CallOff();
    co_await Say("Catalog_step_2_gravik_1", "catalog_idea");
    co_await Say("Catalog_step_3_gravik_2", "catalog_idle2");
    _skeleton->Stop(1);
    PlayIdleAnimation();
}

}
