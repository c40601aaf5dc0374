// The button that begins a level anew. It can be pressed only from Show to Hide, and a press hides it.
#pragma once
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Touch.h"
#include "games/shared/sound/Sounds.h"

namespace dig {

class RestartButton : public engine::Component, public engine::Touchable {
public:
    engine::Event<> clicked;

    void Settings(engine::SettingList& list) override { list("figure", figure); }
    bool Pressed(engine::Touch&) override { return shown; }
    void Clicked(engine::Touch&) override {
        if (!shown) return;
        Hide();
        clicked.Raise();
    }

    void Show() {
        if (std::exchange(shown, true)) return;
        shared::Sounds::Of(*this).Play("showRestartButton");
        figure->PlayThenLoop("In", "Idle");
    }
    void Beckon(bool on) {
        if (shown) figure->Loop(on ? "Beckon" : "Idle");
    }
    void Hide() {
        if (!std::exchange(shown, false)) return;
        shared::Sounds::Of(*this).Play("hideRestartButton");
        figure->Play("Out");
    }

private:
    engine::Ref<engine::Figure> figure;
    bool shown = false;
};

}
