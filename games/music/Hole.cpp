#include "games/music/Hole.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace music {

static constexpr float paceHiddenY = -4, paceShownY = 0.27f, paceTime = 0.4f;
static constexpr float fallenLeafY = -2.14f, leafTime = 0.8f;

void Hole::Settings(SettingList& list) {
    list("face", face)("pace", pace)("leaf", leaf)("glow", glow)("audioSource", audioSource)("skins", skins)("spd", spd);
}

bool Hole::Pressed(Touch& touch) {
    tapped.Raise(*this, touch.InWorld());
    return true;
}

void Hole::SetTrack(const AudioClip& track, float leafDelay) {
    audioSource->clip = track;
    if (std::exchange(covered, !track) == !track) return;
    leaf->object->MoveTo({0, covered ? 0 : fallenLeafY}, leafTime, Ease::InOutExpo).After(leafDelay);
    leaf->FadeTo(covered ? 1 : 0, leafTime, Ease::InOutExpo).After(leafDelay).OnStart([this] { Sounds::Of(*this).Play("leaf"); });
}

void Hole::Rustle() {
    if (rustling.Running()) return;
    rustling = leaf->object->PunchRotation(6, 0.6f);
    Sounds::Of(*this).Play("leaf");
}

void Hole::SetOccupant(bool panther) {
    StopRoutines();
    state = HoleState::Showing;
    isPanther = panther;
    face->object->SetActive(!panther);
    pace->object->SetActive(panther);
}

void Hole::ShowMonster(float showTime) {
    SetOccupant(false);
    face->SetSkins({Random(skins)});
    StartRoutine(MonsterPeeks(showTime));
}

Task<> Hole::MonsterPeeks(float showTime) {
    co_await face->Play("in", {.speed = spd, .mix = 0});
    face->Loop("loop-in");
    state = HoleState::Shown;
    co_await Seconds(showTime);
    co_await GoIn();
}

void Hole::ShowPanther(float showTime) {
    SetOccupant(true);
    StartRoutine(PantherPeeks(showTime));
}

Task<> Hole::PantherPeeks(float showTime) {
    pace->Play("loop", {.loop = true, .speed = 2, .mix = 0});
    pace->object->ScaleTo({1, 1}, paceTime);
    co_await pace->object->MoveTo({0, paceShownY}, paceTime);
    state = HoleState::Shown;
    co_await Seconds(showTime);
    co_await GoIn();
}

void Hole::Catch(float songTime) {
    StopRoutines();
    state = HoleState::Showing;
    catchAnimationPlaying = true;
    glowing.Stop();
    glowing = glow->ScaleTo({1.05f, 1.05f}, 1, Ease::OutElastic);
    audioSource->SetTime(songTime);
    audioSource->Play();
    StartRoutine(MonsterComesOut());
}

Task<> Hole::MonsterComesOut() {
    co_await face->Play("transition", {.speed = spd});
    // The dance falls in with the beat, whenever the monster was caught.
    face->Play("loop-full", {.loop = true, .start = std::fmod(audioSource->Time(), face->Length("loop-full"))});
    catchAnimationPlaying = false;
    state = HoleState::Catched;
    caught.Raise();
}

void Hole::spookAndHide() {
    StopRoutines();
    state = HoleState::Spook;
    StartRoutine(PantherRoars());
}

Task<> Hole::PantherRoars() {
    co_await pace->Play("spook", {.speed = spd});
    co_await GoIn();
}

Task<> Hole::hideAnimated() {
    StopRoutines();
    return StartRoutine(GoIn());
}

Task<> Hole::GoIn() {
    state = HoleState::Hiding;
    catchAnimationPlaying = false;
    audioSource->Stop();
    glowing.Stop();
    glowing = glow->ScaleTo({}, 1, Ease::InOutQuad);
    if (isPanther) {
        pace->object->StopTweens();
        pace->object->ScaleTo({}, paceTime);
        co_await pace->object->MoveTo({0, paceHiddenY}, paceTime, Ease::InQuad);
    } else {
        co_await face->Play("out", {.speed = spd});
    }
    face->object->SetActive(false);
    state = HoleState::Hidden;
}

}
