// The base of buttons, sliders, toggles and fields: whether it answers, and how it looks when held or switched off.
#pragma once
#include "engine/touch/Touch.h"

namespace engine {

class Graphic;
class Panel;

class Control : public Component, public Touchable {
public:
    bool interactable = true;
    // For the graphics on its own object.
    Color pressedTint{0.88f, 0.88f, 0.88f}, disabledTint{0.85f, 0.85f, 0.85f, 0.5f};

    void Settings(SettingList& list) override;
    // A derived class calls this after making its parts: if nothing takes touches by then, all of it will.
    void Created() override;
    void Disabled() override { Tint(false); }
    void LateUpdate() override { Tint(Held()); }
    // One that is switched off still takes the press, so that nothing around it answers in its place.
    bool Pressed(Touch& touch) override;

    // By its own flag and by all canvas groups above it.
    bool Interactable() const;
    bool Held() const { return held && held->down && held->mayClick; }

protected:
    // A child with a panel that fills it, for the look that a control has if its file gives it none.
    static Panel& AddPart(Object& parent, std::string name, Color fill);

private:
    void Tint(bool pressed);

    std::shared_ptr<const Touch> held;
    Color tint;
};

}
