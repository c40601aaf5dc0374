/*
 * Grows and shrinks the cloud, with one flag that turns repeated calls into nothing.
 */
#include "games/cats/level/SpeechBubbleView.h"
#include "engine/scene/Settings.h"
#include "games/cats/level/BubbleFace.h"

using namespace engine;

namespace cats {

void SpeechBubbleView::Settings(SettingList& list) {
    list("face", face);
}

void SpeechBubbleView::BubbleShow(const CatsBubbleInfo& wanted) {
    if (std::exchange(shown, true)) return;
    face->Show(wanted);
    // A shrinking begun by BubbleHide may still run and would pull at the same scale.
    object->StopTweens();
    object->ScaleTo({1, 1}, 0.4f, Ease::OutBack);
}

void SpeechBubbleView::BubbleHide() {
    if (!std::exchange(shown, false)) return;
    object->StopTweens();
    object->ScaleTo({}, 0.25f, Ease::InBack);
}

}
