#include "games/giftroom/room/SpriteButton.h"
#include "engine/base/Approach.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace giftroom {

void SpriteButton::Settings(SettingList& list) {
    list("spring", spring)("swing", swing)("sound", sound)("calls", calls);
}

bool SpriteButton::Pressed(Touch&) {
    Wobble();
    if (!sound.empty()) shared::Sounds::Of(*this).Play(sound);
    if (!calls.empty())
        for (Object* at = object; at && !at->Call(calls);) at = at->Parent();
    pressed.Raise();
    return true;
}

void SpriteButton::Wobble() {
    wobbling.Complete();
    if (swing != 0) wobbling = object->PunchRotation(swing, 1.6f, 2);
    else if (spring != 0) wobbling = object->PunchScale(object->scale * Vector{-spring, spring}, 0.6f, 2);
}

void FanAnimator::Settings(SettingList& list) {
    list("blades", blades)("noise", noise);
    list.Operation("Animate", [this] { running = !running; });
}

void FanAnimator::Update() {
    speed = MoveTowards(speed, running ? 900.f : 0.f, 900 * FrameTime());
    blades->rotation = std::fmod(blades->rotation - speed * FrameTime(), 360.f);
    if (running && !noise->HasSound()) noise->Play(); // also after a menu has hidden the room
    if (!running) noise->Stop();
}

}
