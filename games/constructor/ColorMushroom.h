// Gives a firefly the next colour of the level's circle. With fewer than two colours it is not there.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace constructor {

class ColorMushroom : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Initialize(std::vector<std::string> cycle);
    bool Active() const { return colors.size() > 1; }
    // Where a firefly goes to change.
    engine::Vector ConnectionPosition() const { return connectionPoint->WorldPosition(); }
    // The new colour of a firefly that is dropped there; none if that is too far, or its colour is not in the circle.
    std::optional<std::string> Recolor(const std::string& colorName, engine::Vector droppedAt);

private:
    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> connectionPoint, centerPoint;
    float connectionDistance = 1.5f;

    std::vector<std::string> colors;
};

}
