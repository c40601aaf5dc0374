// A thing in a level that a figure may hide behind.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace seek {

class Character;

// Places on a hideout, in its own units.
struct HideoutMarkerGroup {
    void Settings(engine::SettingList& list);

    engine::Vector LoupeDockLeft, LoupeDockRight; // for the light's figures too
    engine::Vector SonarDock, GravikDock, FoundDock;
};

class Hideout : public engine::Component, public engine::Touchable {
public:
    engine::Event<Hideout&> clicked;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override { return Clickable; }
    void Clicked(engine::Touch&) override;
    void Rustle();
    engine::Tween Squash();

    bool Clickable = true; // otherwise it is scenery
    HideoutMarkerGroup Markers;
    engine::Ref<Character> AssignedCharacter;

private:
    engine::Ref<engine::Object> body;
    engine::Tween squashing;
};

}
