// The cloud above a cat, in which it shows what it wants.
#pragma once
#include "engine/scene/Object.h"

namespace cats {

class BubbleFace;
struct CatsBubbleInfo;

class SpeechBubbleView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // One that is shown already stays as it is.
    void BubbleShow(const CatsBubbleInfo& wanted);
    void BubbleHide();
    bool Shown() const { return shown; }

private:
    engine::Ref<BubbleFace> face;
    bool shown = false;
};

}
