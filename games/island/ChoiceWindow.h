// A sheet of paper with a picture of what a point may become.
#pragma once
#include "engine/scene/Object.h"
#include "games/island/Rules.h"

namespace engine {
class Button;
class Figure;
}

namespace island {

class BuildingPoint;

class ChoiceWindow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Picks its offer, and draws it.
    void Initialize(const BuildingPoint& point, bool afterBuild);
    Style Offer() const { return offer; }
    void Open();
    // The chosen one takes a bow first.
    void Close(bool chosen);

    engine::Ref<engine::Button> button;

private:
    engine::Ref<engine::Figure> paper;
    engine::Ref<engine::Object> target; // holds the preview
    engine::Vector frame;
    int variant = 1;
    AfterSequenceType type = AfterSequenceType::Variant;

    Style offer;
};

}
