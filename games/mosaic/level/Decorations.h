// Two things that a scene's buttons and clips may show and hide by name. The level as it ships keeps them as they begin.
#pragma once
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

namespace mosaic {

// The mascot who cheers. His figure's object is inactive until Show.
class GravikWin : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("figure", figure)("inAnim", inAnim)("loopAnim", loopAnim);
        list.Operation("Show", [this] { Show(); }).Operation("Hide", [this] { Hide(); });
    }
    void Created() override { Hide(); }

    void Show() {
        figure->object->SetActive(true);
        figure->PlayThenLoop(inAnim, loopAnim);
        figure->Advance(0);
    }
    void Hide() { figure->object->SetActive(false); }

private:
    engine::Ref<engine::Figure> figure;
    std::string inAnim = "joy", loopAnim = "dance";
};

// The leaves round the play field, which can draw back beyond its upper and lower edge.
class Leaves : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("top", top)("bottom", bottom)("hiddenY", hiddenY)("hideDelay", hideDelay)("hideTime", hideTime);
        list.Operation("Show", [this] { Show(); }).Operation("Hide", [this] { Hide(); });
    }

    void Show() {
        for (const engine::Ref<engine::Object>& half : {top, bottom}) {
            half->StopTweens();
            half->position = {};
        }
    }
    void Hide() {
        top->MoveTo({0, hiddenY}, hideTime).After(hideDelay);
        bottom->MoveTo({0, -hiddenY}, hideTime).After(hideDelay);
    }

private:
    engine::Ref<engine::Object> top, bottom;
    float hiddenY = 400, hideDelay = 0, hideTime = 0.5f;
};

}
