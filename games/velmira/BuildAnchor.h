// A place on the map, and the one of its buildings that stands there.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class SpriteRenderer;
}

namespace velmira {

class BuildAnchor : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Names are compared without case.
    bool CanBuild(std::string_view name) const { return !Spelt(name).empty(); }
    bool IsOccupied() const { return !building.empty(); }
    // Two of those that do not stand here, or as many as there are.
    std::vector<std::string> Offers() const;

    // An empty name is a vacant place.
    void Show(std::string_view name);
    engine::Task<> BuildAnimated(std::string name);

    std::string zone; // "green", "purple", "orange" or "blue"
    std::vector<std::string> buildings;

private:
    std::string Spelt(std::string_view name) const;

    engine::Ref<engine::SpriteRenderer> picture;
    engine::Ref<engine::Object> buildIcon, canBuildIcon;
    engine::Template<> buildAnimation;

    std::string building;
};

}
