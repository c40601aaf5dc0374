// One building, standing on its object's place. It bumps when it is tapped, and the mascot may live in it.
#pragma once
#include "engine/touch/Touch.h"

namespace engine {
class Figure;
}

namespace island {

class Building : public engine::Component, public engine::Touchable {
public:
    engine::Event<> tapped;

    void Settings(engine::SettingList& list) override;
    void Created() override { restScale = visuals->scale; }
    bool Pressed(engine::Touch& touch) override;

    // The mascot comes out, is glad, runs a little way and back, and stays. Nothing happens without one.
    engine::Task<> AnimateGravik();
    // As a preview: so large as fits, with its middle on its parent's place, and deaf to touches.
    void FitInto(engine::Vector frame);

    std::string sPhrase, lPhrase; // short and long; either may be empty

private:
    engine::Ref<engine::Object> visuals;
    engine::Box displayFrame; // what a preview shows
    engine::Template<> tapParticles;
    engine::Ref<engine::Figure> gravik;
    engine::Vector gravikEndTraget;
    bool horizontal = false; // the mascot's other way of being glad

    engine::Vector restScale;
    engine::Tween bump;
};

}
