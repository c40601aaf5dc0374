/*
 * Takes a win message from its showing to its end, with sounds, a shade behind it and an animator
 * if it has one. Show begins it. Hide ends it through the fade-out, and a press ends it after a
 * second; both arrive in Finish, which raises the event. A scene load or disabling goes straight
 * to EndShowing and stays silent. The isShowing flag, cleared in EndShowing alone, lets a showing
 * end just once, whichever way comes first.
 */
#include "app/ui/win/CongratulateMessage.h"
#include "app/sound/AudioSystem.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app {

static constexpr char pressTrigger[] = "Press", forceHideTrigger[] = "ForceHide";

void CongratulateMessageBase::Settings(SettingList& list) {
    list("_sfx1", _sfx1)("_sfx2", _sfx2)("customRewardImage", customRewardImage)("backFader", backFader);
    list("backFadeDelay", backFadeDelay);
    list("animator", animator)("fadeOutMessage", fadeOutMessage)("showTriggerName", showTriggerName);
    list("hideTriggerName", hideTriggerName);
    list.Operation("OnAnimationEnd", [this](const Json& message) { OnAnimationEnd(message.AsText()); });
}

void CongratulateMessageBase::Show(const Sprite& customRewardSprite, bool playSounds) {
    if (std::exchange(isShowing, true)) return;
    pressed = false;
    // The last showing's shade may still be waiting to fade, and would otherwise vanish behind
    // this one.
    backFade.Stop();
    if (backFader) backFader->Show();
    OnShow(bool(customRewardSprite));
    customRewardImage->sprite = customRewardSprite;
    customRewardImage->object->SetActive(bool(customRewardSprite));
    if (const auto audio = AudioSystem::Instance(); audio && playSounds) {
        audio->PlayById({.ClipId = _sfx1, .NeedLoop = true});
        audio->PlayById({.ClipId = _sfx2});
    }
    if (animator) animator->SetTrigger(showTriggerName);
}

void CongratulateMessageBase::Hide() {
    // After a press the coin's own second ends the showing, so a timer that runs out meanwhile
    // changes nothing.
    if (!isShowing || pressed) return;
    // With an animator, the end comes later, when it reports fadeOutMessage.
    if (animator) animator->SetTrigger(hideTriggerName);
    else Finish();
}

void CongratulateMessageBase::OnStartLoading() {
    if (animator) animator->SetTrigger(forceHideTrigger);
    EndShowing();
}

void CongratulateMessageBase::ResetTriggers() {
    if (!animator) return;
    for (const std::string& trigger :
         {hideTriggerName, showTriggerName, std::string(pressTrigger), std::string(forceHideTrigger)})
        animator->ResetTrigger(trigger);
}

Task<> CongratulateMessageBase::OnPress() {
    // The order matters: a press outside of a showing returns before it sets the flag, and a
    // second tap returns before it raises the event again.
    if (!isShowing || std::exchange(pressed, true)) co_return;
    CoinsButtonClicked.Raise();
    if (animator) animator->SetTrigger(pressTrigger);
    co_await Seconds(1);
    Finish();
}

void CongratulateMessageBase::OnAnimationEnd(const std::string& message) {
    if (message == fadeOutMessage) Finish();
}

void CongratulateMessageBase::Finish() {
    if (!isShowing) return;
    // Ended before the event is raised, so a listener may show the message again at once.
    EndShowing();
    OnHideCongratulateScreen.Raise();
}

// However it ends, the next showing finds nothing of this one.
void CongratulateMessageBase::EndShowing() {
    if (!std::exchange(isShowing, false)) return;
    // A press may still be waiting for its second; its Finish must not end the next showing.
    EndWaitingTasks();
    // The first sound loops and would go on without this.
    if (const auto audio = AudioSystem::Instance()) audio->StopChannel(AudioChannelType::FX);
    // The delay belongs to the fader and not to this component, whose object may be switched off
    // as soon as the showing ends.
    if (backFader) backFade = CallAfter(*backFader, backFadeDelay, [fader = backFader] { fader->Hide(); });
}

void CongratulateMessageSpine::Settings(SettingList& list) {
    CongratulateMessageBase::Settings(list);
    list("skeletonGraphic", skeletonGraphic)("_coinButton", _coinButton);
}

void CongratulateMessageSpine::Created() {
    _coinButton->clicked.Subscribe(*this, &CongratulateMessageSpine::OnPress);
}

void CongratulateMessageSpine::OnShow(bool hasReward) {
    if (skeletonGraphic) skeletonGraphic->SetSkins({hasReward ? AnimSkinItemOn : AnimSkinItemOff});
    // The coin stays hidden until the animator reports "Appeared", so it can't be tapped before
    // that.
    _coinButton->object->SetActive(false);
}

void CongratulateMessageSpine::OnAnimationEnd(const std::string& message) {
    if (message != "Appeared") return CongratulateMessageBase::OnAnimationEnd(message);
    _coinButton->object->SetActive(true);
    CoinButtonShown.Raise();
}

void CongratulateMessageSpriteAnimation::Settings(SettingList& list) {
    CongratulateMessageBase::Settings(list);
    list("gravikImage", gravikImage);
}

}
