/*
 * Moves the room's two inhabitants, and keeps taps from disturbing them while a gift is opened.
 * OpenGift turns a flag in each; EndUnboxing turns it back for one, the next Patrol for the other.
 */
#include "games/giftroom/room/Characters.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace giftroom {

void GravikView::Settings(SettingList& list) {
    list("figure", figure)("giftPoint", giftPoint);
    list.Operation("Dance", [this] {
        if (opening) return;
        dance.Stop();
        dance = Dance();
    });
}

Task<> GravikView::Dance() {
    shared::Sounds::Of(*this).Play("dance");
    figure->Loop("Tech-Win-2");
    co_await Seconds(1.5);
    figure->Loop("Idle");
}

Task<> GravikView::OpenGift() {
    opening = true;
    // A dance still waiting out its 1.5 seconds would switch him to Idle in mid-walk.
    dance.Stop();
    figure->Loop("Walk");
    co_await object->MoveInWorldTo(giftPoint->WorldPosition(), 1, Ease::Linear);
    figure->PlayThenLoop("Open", "Idle");
}

void RoomFlyView::Settings(SettingList& list) {
    list("figure", figure)("unboxingPoint", unboxingPoint)("flyPoints", flyPoints)("speed", speed);
}

void RoomFlyView::UpdateData(const ScriptableFly& fly) {
    figure->SetSkins({fly.name});
}

Task<> RoomFlyView::Patrol() {
    active = true;
    for (std::size_t next = 1;; ++next) {
        const Vector target = InTurn(*this, flyPoints, next);
        figure->flipX = target.x <= object->position.x;
        // Time is distance over speed, so the pace is even between near and far points: 3 units at
        // 1.5 take 2 seconds. Speed must not be zero.
        co_await object->MoveTo(target, Distance(object->position, target) / speed, Ease::InOutSine);
    }
}

Task<> RoomFlyView::OpenGift() {
    active = false;
    co_await object->MoveTo(unboxingPoint, 1);
    figure->PlayThenLoop("Open", "Idle");
}

void RoomFlyView::Animate() {
    if (active) figure->PlayThenLoop("Tap", "Idle");
}

}
