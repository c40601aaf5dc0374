/*
 * Plays the mascot's gestures on his figure and fires the camera's flash. Most gestures go through
 * Play, which falls back to "idle"; PlayStart queues two before it. TakePhoto is a task that the
 * level waits for, and MoveDown returns its tween so that the level can wait for that as well.
 */
#include "games/mosaic/level/GravikPhoto.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace mosaic {

void GravikPhoto::Settings(SettingList& list) {
    list("figure", figure)("flash", flash)("yesAnims", yesAnims)("hiddenY", hiddenY)("hideTime", hideTime);
}

void GravikPhoto::Play(const std::string& gesture) {
    figure->PlayThenLoop(gesture, "idle");
}

void GravikPhoto::PlayStart() {
    figure->Play("wave");
    figure->Queue("point");
    figure->Queue("idle", {.loop = true});
}

void GravikPhoto::PlayYes() {
    Play(Random(yesAnims));
}

Task<> GravikPhoto::TakePhoto() {
    Play("photo");
    co_await Seconds(0.5);
    shared::Sounds::Of(*this).Play("takePhoto");
    flash->shown = true;
    flash->FadeTo(0, 0.5f).OnComplete([veil = flash] { veil->shown = false; });
    // Half a second has passed already and half a second is left over: with a gesture of 3 s the
    // task ends at 0.5 + 2 = 2.5 s.
    co_await Seconds(figure->Length("photo") - 1);
}

Tween GravikPhoto::MoveDown() {
    return object->MoveTo({object->position.x, hiddenY}, hideTime, Ease::Linear);
}

}
