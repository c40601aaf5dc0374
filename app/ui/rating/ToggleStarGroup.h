// A row of stars that a finger lights by tapping, or by sliding along it.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace app {

class ToggleStar : public engine::Component {
public:
    int StarIndex = 0; // the rating that it stands for

    void Settings(engine::SettingList& list) override;
    void Enabled() override { ChangeGraphics(); }
    void OnGroupChangeIndex(int index);
    bool IsLit() const { return _isActive; }

private:
    void ChangeGraphics();

    engine::Ref<engine::Object> GraphicOn, GraphicOff;
    bool _isActive = false;
};

// Its stars are all that lie below it.
class ToggleStarGroup : public engine::Component, public engine::Touchable {
public:
    // When the finger is lifted on a star.
    engine::Event<int> OnSetStars;

    // `calls` names an operation of its object, or of `target`, that gets the rating after OnSetStars.
    void Settings(engine::SettingList& list) override;

    // Lights them up to this one, and reports nothing.
    void SetStar(int index);
    void ForceSetStar(int index) { SetStar(index); }

    // For whoever follows the finger themselves.
    void StartTriggering(int index);
    void OnEnter(int index, bool inside);
    void StopTriggering();
    bool IsTriggering() const { return triggering; }

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return triggering; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

private:
    engine::Ref<ToggleStar> StarAt(const engine::Ref<engine::Object>& touched) const;

    std::string calls;
    engine::Ref<engine::Object> target;
    int _activeIndex = 0;
    bool triggering = false, _onEntered = false;
};

}
