// The button of one section. Its object is the anchor that the row places; its body glides there from wherever it is.
#pragma once
#include "engine/figures/Figure.h"

namespace app::catalog {

class PaginatorButton : public engine::Component {
public:
    engine::Event<> OnClick;

    void Settings(engine::SettingList& list) override;
    void Update() override;

    void Setup(std::shared_ptr<const engine::FigureFile> figure);
    bool Selected() const { return _selected; }
    void SetSelected(bool value);

private:
    void Click();
    const std::string& Loop() const { return _selected ? _activeLoopAnimation : _inactiveLoopAnimation; }

    engine::Ref<engine::Figure> _graphic;
    std::string _onClickAnimation = "Tap_1", _inactiveLoopAnimation = "Loop_1", _activeLoopAnimation = "Loop_2";
    float _speed = 7;

    bool _selected = false;
};

}
