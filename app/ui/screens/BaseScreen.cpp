/*
 * Carries a screen from creation to destruction. Created wires the events, Initialize gives it a
 * name, a layer and its starting pose, Show and Close start the animations, and the end of hiding
 * destroys the object. A screen without an animation component gets no show or hide events from
 * here, and Close destroys it directly. The closing flag and the one-time delegate keep repeated
 * closing from reaching the manager twice.
 */
#include "app/ui/screens/BaseScreen.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void UIScreenBase::Subscribe() {
    const Ref<IAnimationScreen> animation = AnimationComponent();
    if (!animation) return;
    animation->ShowBegin.Subscribe(*this, &UIScreenBase::OnAnimationShowBegin);
    animation->ShowEnd.Subscribe(*this, &UIScreenBase::OnAnimationShowEnd);
    animation->HideBegin.Subscribe(*this, &UIScreenBase::OnAnimationHideBegin);
    animation->HideEnd.Subscribe(*this, &UIScreenBase::OnAnimationHideEnd);
}

void UIScreenBase::Show() {
    if (const auto animation = AnimationComponent()) animation->Show();
}

void UIScreenBase::Hide() {
    if (const auto animation = AnimationComponent()) animation->Hide();
}

void UIScreenBase::OnAnimationShowEnd(UIScreenBase& screen) {
    // Set before the event, so that its listeners already find IsShowed true.
    isShowed = true;
    ShowEnd.Raise(screen);
}

void UIScreenBase::OnAnimationHideEnd(UIScreenBase& screen) {
    // Listeners are told first, before the destruction is asked for.
    RaiseHideEndEvent(screen);
    object->Destroy();
}

void UIScreenBase::RaiseHideEndEvent(UIScreenBase& screen) {
    isShowed = false;
    HideEnd.Raise(screen);
}

std::string UIScreenBase::ToString() const {
    return Format("Screen name = {0}, ScreenLayer = {1}", ScreenName, ScreenLayer);
}

void BaseScreen::Settings(SettingList& list) {
    list("CloseButton", CloseButton)("_safeAreaTransform", _safeAreaTransform);
}

void BaseScreen::Created() {
    Rect::Of(*object);
    // Being virtual, this reaches the derived screen's own wiring, so the parts it subscribes to
    // must be set by now.
    Subscribe();
    if (!_safeAreaTransform) return;
    FitSafeArea();
    Engine::Current().Get<Display>().changed.Subscribe(*this, &BaseScreen::FitSafeArea);
}

void BaseScreen::FitSafeArea() {
    const Box& shares = Engine::Current().Get<Display>().safeShares;
    _safeAreaTransform->anchorMin = shares.min;
    _safeAreaTransform->anchorMax = shares.max;
}

void BaseScreen::Subscribe() {
    UIScreenBase::Subscribe();
    if (CloseButton) CloseButton->clicked.Subscribe(*this, &BaseScreen::CloseByButton);
}

void BaseScreen::Initialize(const std::string& screenName, app::ScreenLayer layer) {
    ScreenName = screenName;
    ScreenLayer = layer;
    if (const auto animation = AnimationComponent()) animation->InitAnimation(*this);
}

// Once: a second telling would make the manager forget a newer screen of the same name.
void BaseScreen::TellManager() {
    closing = true;
    // The delegate is emptied before it is called, so a call that comes back here finds nothing to
    // tell.
    if (const OnCloseDelegate tell = std::exchange(CloseDelegate, nullptr)) tell(ScreenName);
}

void BaseScreen::Close() {
    if (closing) return;
    TellManager();
    if (const auto animation = AnimationComponent()) animation->Hide();
    else object->Destroy();
}

void BaseScreen::ImmediatelyClose() {
    // Has no closing check, so it also ends a screen that is still hiding; the manager is not told
    // again then.
    TellManager();
    object->Destroy();
}

void BaseScreen::CloseByButton() {
    if (closing) return;
    Close();
    CloseButtonClicked.Raise();
}

void BaseScreen::ShiftScreen(float shiftRatio, const void* shifter, bool isAnim) {
    shiftedBy = isAnim ? shifter : nullptr;
    // Set, not added: a height of 800 and a ratio of 0.25 give 200, and a ratio of 0 puts it back.
    RectTransform().offset.y = RectTransform().Size().y * shiftRatio;
}

}
