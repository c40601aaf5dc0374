// The finger that steers, and the line from the swimmer to it, which changes its colour where a wall is in between.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Drawable;
class LineRenderer;
}

namespace maze {

class ObjectGenerator;

class ClickHandler : public engine::Component, public engine::Touchable {
public:
    engine::Event<> pressed;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;
    void LateUpdate() override;

    // With a spot, only a press near it counts. A finger that is down already does not.
    void StartHandlingInput(std::optional<engine::Vector> onlyAt = {});
    void StopHandlingInput();
    bool Active() const { return active; }
    // In the world; none while no finger steers. Of several, the latest that is still down does.
    std::optional<engine::Vector> Target() const;

private:
    engine::Ref<engine::Object> player;
    engine::Ref<ObjectGenerator> maze;
    engine::Ref<engine::LineRenderer> line;
    engine::Ref<engine::Drawable> marker;
    engine::Color showColor, badPathColor;
    float spotRadius = 1;

    bool active = false;
    std::optional<engine::Vector> spot;
    std::vector<std::shared_ptr<const engine::Touch>> fingers;
};

}
