/*
 * Shows the win message, hides it after a time and calls back those who asked for it. The
 * message's own end and a scene load both lead to OnClosed, which puts it away before it runs the
 * callbacks. Restart puts it away too, but drops the callbacks first.
 */
#include "app/ui/win/ContentCommonUI.h"
#include "app/ui/win/CongratulateMessage.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void ContentCommonUI::Settings(SettingList& list) {
    list("congratulaionsScreen", congratulaionsScreen)("_delayToCloseCongratulate", _delayToCloseCongratulate);
}

void ContentCommonUI::Created() {
    common::RestartContainer::Register(this);
    CongratulateMessageBase::OnHideCongratulateScreen.Subscribe(*this, &ContentCommonUI::OnClosed);
}

void ContentCommonUI::Congratulate(const Sprite& picture, std::function<void()> onComplete, bool playSounds, float showTime) {
    if (playSounds) OnCongratulate.Raise();
    OnCongratulateScreenShow.Raise(true);
    if (onComplete) _onComplete.push_back(std::move(onComplete));
    // A call during a showing only adds its callback; the first call's picture and time stay.
    if (congratulaionsScreen->IsShowing()) return;
    congratulaionsScreen->object->SetActive(true);
    congratulaionsScreen->Show(picture, playSounds);
    delayedHide = CallAfter(*this, showTime > 0 ? showTime : _delayToCloseCongratulate, [this] { congratulaionsScreen->Hide(); });
}

void ContentCommonUI::OnLoadingStarted() {
    if (!congratulaionsScreen->IsShowing()) return;
    congratulaionsScreen->OnStartLoading();
    OnClosed();
}

void ContentCommonUI::OnClosed() {
    // A second report of the same end finds the object inactive and stops here.
    if (!congratulaionsScreen->object->ActiveSelf()) return;
    PutAway();
    // The list is emptied before the first callback runs, so one that congratulates again adds to
    // a new list and waits for the new showing.
    for (const auto& callback : std::exchange(_onComplete, {})) Guarded("Congratulate", callback);
    OnCongratulateScreenShow.Raise(false);
}

void ContentCommonUI::Restart() {
    _onComplete.clear();
    PutAway();
}

void ContentCommonUI::PutAway() {
    delayedHide.Stop();
    congratulaionsScreen->object->SetActive(false); // its animator forgets its triggers with this
}

}
