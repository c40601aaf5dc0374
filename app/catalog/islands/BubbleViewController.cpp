/*
 * Takes a bubble from its entrance through an idle loop to its bursting. ShowBubble does not end
 * by itself: its loop brings the finger back every six seconds until Pop, or another ShowBubble,
 * ends it through EndWaitingTasks.
 */
#include "app/catalog/islands/BubbleViewController.h"
#include "common/scene/TouchLock.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void BubbleViewController::Settings(SettingList& list) {
    list("_bubble", _bubble)("_button", _button);
    list.Operation("Pop", [this] { Pop(); });
}

Task<> BubbleViewController::ShowBubble(std::function<void()> onClick) {
    EndWaitingTasks();
    action = std::move(onClick);
    session->hand->Hide();
    _bubble->shown = true;
    session->sounds->PlaySoundById("ny_bubble_show");
    co_await _bubble->Play("start");
    // Only now can it be tapped, so Pop does not cut into the entrance.
    _button->object->SetActive(true);
    _bubble->Loop("idle");
    for (;;) {
        co_await RealSeconds(6);
        session->PointAt(*object);
        session->report.LogFingerShowUp("BubbleFinger");
    }
}

Task<> BubbleViewController::Pop() {
    EndWaitingTasks();
    session->hand->Hide();
    _button->object->SetActive(false);
    common::TouchLock::Of(*this).Settle(1); // it bursts, and the strip glides to the island under fingers that tap on
    session->sounds->PlaySoundById("ny_buble_tap");
    co_await _bubble->Play("tap");
    // Runs once the burst has played, while the bubble is still fading out.
    action();
    _bubble->Play("end");
    co_await RealSeconds(0.5);
    _bubble->shown = false;
}

}
