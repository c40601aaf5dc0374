/*
 * Shows and hides a win screen through its animator's triggers. Show sets "FadeIn" after a delay,
 * and Hide sets "FadeOut" and notes that it did. The animator then calls the OnAnimationEnd
 * operation, which raises the event only if that note is set, so the end of another animation is
 * not taken for the end of the screen.
 */
#include "app/ui/win/CongratulateMessageScreen.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void CongratulateMessageScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_showAnimationDelay", _showAnimationDelay)("_gravikImage", _gravikImage)("_customRewardImage", _customRewardImage);
    list.Operation("OnAnimationEnd", [this] {
        if (std::exchange(_isFadingOut, false)) OnHideCongratulateScreen.Raise();
    });
}

void CongratulateMessageScreen::InitScreen(const Sprite& customRewardSprite) {
    if (_gravikImage) _gravikImage->SetActive(!customRewardSprite);
    if (!_customRewardImage) return;
    _customRewardImage->sprite = customRewardSprite;
    _customRewardImage->object->SetActive(bool(customRewardSprite));
}

void CongratulateMessageScreen::Show() {
    if (!FindAnimator()) return;
    // A fade-out that was cut short must not report its end during the new showing.
    _isFadingOut = false;
    delay.Stop();
    delay = CallAfter(*this, _showAnimationDelay, [this] { FindAnimator()->SetTrigger("FadeIn"); });
}

void CongratulateMessageScreen::Hide() {
    if (delay.Running() || !FindAnimator()) return;
    FindAnimator()->SetTrigger("FadeOut");
    _isFadingOut = true;
}

}
