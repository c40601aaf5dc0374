/*
 * Moves the popup by giving its two elements target styles and letting their transitions carry
 * them there.
 */
#include "app/onboarding/windows/SlidingPopup.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void SlidingPopup::Settings(SettingList& list) {
    UIWindowBase::Settings(list);
    list("slideDistance", slideDistance);
}

Task<> SlidingPopup::AnimateIn() {
    Slide(false, Ease::InOutCubic);
    co_await Frames(2); // an element glides only from where it was seen
    // A close during those two frames has already sent the popup out, and sliding in now would
    // undo it.
    if (!closing) Slide(true, Ease::InOutCubic);
}

Task<> SlidingPopup::AnimatedClose(const Event<>* finalEvent) {
    if (std::exchange(closing, true)) co_return;
    Slide(false, Ease::OutCubic);
    // A little shorter than the transition's 0.5, so the event comes just before the slide has
    // ended.
    co_await RealSeconds(0.4);
    finalEvent->Raise();
}

void SlidingPopup::CloseBy(std::string_view elementName) {
    RegisterVisualElement(elementName, [this] { AnimatedClose(&CloseClicked); });
}

void SlidingPopup::Slide(bool in, Ease ease) {
    UIDocument().Named("Fade").style.Apply({.opacity = in ? 1 : 0, .transition = 0.5f});
    UIDocument().Named("PopupContainer").style.Apply({.left = in ? 0 : slideDistance, .transition = 0.5f, .ease = ease});
}

}
