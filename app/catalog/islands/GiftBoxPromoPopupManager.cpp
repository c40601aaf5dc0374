/*
 * Runs the gift box as one coroutine: the box drops in, waits for a tap, opens to show the award's
 * picture, then leaves by itself or at a second tap. ShowGiftPopup sets the order and awaits the
 * smaller steps. They share the button and one completion, through which the scene's "Tap"
 * operation wakes the step that waits in Tapped.
 */
#include "app/catalog/islands/GiftBoxPromoPopupManager.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void GiftBoxPromoPopupManager::Settings(SettingList& list) {
    list("_skeleton", _skeleton)("_button", _button)("_imagePrize", _imagePrize)("_shade", _shade)("_confetti", _confetti);
    list.Operation("Tap", [this] { tap.Complete(); });
}

Task<> GiftBoxPromoPopupManager::ShowGiftPopup(int islandIndex, int nextLevel, std::string islandTechName) {
    EndWaitingTasks();
    object->SetActive(true);
    _imagePrize->shown = _button->interactable = false;
    session->hand->Hide();
    // The task is kept in a variable because it runs beside the show and must be stopped by hand.
    // It points at the box after 3 seconds and every 3 seconds from then on, until the first tap.
    const Task<> hints = HintLoop();
    _shade->color.a = 0;
    _shade->FadeTo(1, 0.5f).After(0.6f);
    co_await RealSeconds(1);

    session->sounds->PlaySoundById("ny_present_1");
    co_await _skeleton->Play("1_in", {.mix = 0}); // it waits below the screen, and comes from above
    _skeleton->Loop("4_loop");
    co_await Tapped();
    hints.Stop();
    session->hand->Hide();

    co_await Open(Sprite::Load(GetScope().resources, Format("awards_icons/{0}_{1}", islandTechName, nextLevel)));
    // Both run at once: a tap cuts the award short, even while it is already fading, and without
    // one Leave ends it.
    const std::vector<Task<>> endings{Tapped(), Leave()};
    co_await Race(*this, endings);
    session->report.LogGiftScreen(islandIndex);
    object->SetActive(false);
}

Task<> GiftBoxPromoPopupManager::HintLoop() {
    for (;;) {
        co_await RealSeconds(3);
        session->PointAt(*object);
    }
}

Task<> GiftBoxPromoPopupManager::Tapped() {
    _button->interactable = true;
    // A fresh completion for each wait, so that an earlier tap can't end this one.
    co_await (tap = {});
    _button->interactable = false;
}

Task<> GiftBoxPromoPopupManager::Open(Sprite award) {
    constexpr char opening[] = "5_tap_open_box_reward";
    session->sounds->PlaySoundById("ny_present_2");
    co_await _skeleton->Play("3_tap");
    session->sounds->PlaySoundById("ny_present_3");
    _skeleton->Play(opening);
    co_await RealSeconds(0.2);

    session->sounds->PlaySoundById("ny_present_4");
    _confetti->SetActive(true);
    _imagePrize->sprite = award;
    // If no picture was loaded the image stays hidden, and the rest of the show goes on without
    // it.
    _imagePrize->shown = bool(award);
    _imagePrize->color.a = 0;
    _imagePrize->FadeTo(1, 1);
    co_await RealSeconds(_skeleton->Length(opening));
    _skeleton->Loop("6_loop_reward");
}

Task<> GiftBoxPromoPopupManager::Leave() {
    co_await RealSeconds(3);
    co_await _skeleton->Play("7_out_reward");
    _skeleton->Play("0_off");
    _imagePrize->FadeTo(0, 1);
    _shade->FadeTo(0, 1);
    co_await RealSeconds(1);
}

}
