/*
 * Answers the swimmer's touch for things that help or that go unnoticed.
 * PlayerCharacter::LateUpdate calls Meet on a contact within reach, and Meet passes the gain to
 * the player or starts a farewell task that runs on by itself. The farewells clear touchable
 * first, then play an animation and destroy the object at its end. The fish to free is different:
 * its Meet only declares the win, and its Hide is called later by MainGameManager::Celebrate.
 */
#include "games/maze/level/Finds.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "games/maze/level/PlayerCharacter.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace maze {

Figure& FigureContact::View() const {
    return object->Get<Figure>();
}

void StarController::Settings(SettingList& list) {
    Contact::Settings(list);
    list("effect", effect);
}

void StarController::Meet(PlayerCharacter& player) {
    Hide();
    player.StarLevelUp();
}

Task<> StarController::Hide() {
    touchable = false;
    Sounds::Of(*this).Play("labirint_star");
    // The animation is started here but awaited below, so that the effect appears half a second
    // into it and not after it.
    const Task<> gone = View().Play("Gone");
    co_await Seconds(0.5);
    object->Parent()->Add(effect, object->position + Vector{0, 0.4f});
    co_await gone;
    object->Destroy();
}

void CoralController::Meet(PlayerCharacter&) {
    touchable = false;
    Sounds::Of(*this).Play("labirint_corall");
    View().PlayThenLoop("Up", "Loop2");
}

void KeyController::Startup(Key which) {
    key = which;
    View().Joint("key").SetColor(key.color);
}

void KeyController::Meet(PlayerCharacter& player) {
    // With a key in hand the second one stays where it is and stays touchable, so it can be
    // fetched once a door has used up the first.
    if (player.CarriedKey()) return;
    player.Carry(key);
    Vanish();
}

Task<> KeyController::Vanish() {
    touchable = false;
    Sounds::Of(*this).Play("labirint_pickedUpKey");
    co_await View().Play("Key-PickUp");
    object->Destroy();
}

void FishHelpController::Startup(Vector secondPoint) {
    const Vector way = secondPoint - object->position;
    object->rotation = way.Angle();
    // A way to the left turns the figure by about half a turn, which would leave it belly up; the
    // mirrored y rights it.
    if (way.x < 0) object->scale.y *= -1;
}

Task<> FishHelpController::Hide() {
    touchable = false;
    Sounds::Of(*this).Play("labirint_fish_help");
    object->FindBelow<ParticleSystem>()->Stop();
    co_await View().Play("Swim-Out");
    object->Destroy();
}

void CheckPointController::Meet(PlayerCharacter&) {
    touchable = false;
    // The type is a float, hence the tolerance: 0 is the first checkpoint, 0.1 the second. With
    // another value the checkpoint is used up without a report.
    if (std::abs(type) < 0.001f) Report::Of(*this).Reach("FirstCheckpoint");
    else if (std::abs(type - 0.1f) < 0.001f) Report::Of(*this).Reach("SecondCheckpoint");
}

void TargetObjectController::Startup(const std::string& skin) {
    View().SetSkins({skin});
    Wait();
}

Task<> TargetObjectController::Wait() {
    while (true) {
        View().Loop(RandomInteger(0, 2) ? "Idle" : "Idle2");
        co_await Seconds(Random(0.5f, 2.f));
    }
}

void TargetObjectController::EnableSound() {
    object->Get<AudioSource>().Play();
}

void TargetObjectController::Meet(PlayerCharacter& player) {
    View().flipX = player.object->position.x < object->position.x;
    player.Win(object->position);
}

float TargetObjectController::Hide() {
    // Ends the loop in Wait, which would otherwise replace "Finish" with an idle animation within
    // two seconds.
    EndWaitingTasks();
    object->Get<AudioSource>().Stop();
    Sounds::Of(*this).Play("labirint_finalfinal");
    View().Play("Finish");
    return View().Length("Finish");
}

void VisibleTrigger::LateUpdate() {
    object->Get<AudioSource>().mute = !Camera::Main()->WorldBounds().Contains(object->WorldPosition());
}

}
