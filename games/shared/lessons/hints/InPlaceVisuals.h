// The two hints that a bubble or a slot carries as components. The TutorialController starts them; a start while one runs
// changes nothing.
#pragma once
#include "games/shared/lessons/SpriteHighlight.h"

namespace shared {

class TutorialVisualBase : public engine::Component {
public:
    // Ends it early, if its kind allows that.
    virtual void DestroyHint() = 0;

protected:
    // Calls DestroyHint at a press on `touched`; without one, on the nearest InputElement from here upwards, or on this object.
    engine::Subscription EndAtPress(engine::Ref<engine::Object> touched);
};

// One swelling of an object, which is left at its scale however that ends.
class Pulse {
public:
    void Settings(engine::SettingList& list);
    engine::Tween Play(engine::Owner& owner, engine::Object& target);
    void Stop() { tween.Stop(); }

private:
    engine::Vector swell{0.18f, 0.18f}; // a share of its scale
    float seconds = 0.7f;
    engine::Tween tween;
};

class TutorialVisualAnimation : public TutorialVisualBase {
public:
    void Settings(engine::SettingList& list) override;
    void Disabled() override { DestroyHint(); }
    void DoAction(bool useClick);
    void DestroyHint() override;
    bool Active() const { return !pulsing.Done(); }

private:
    engine::Task<> Run(bool forEver);

    engine::Ref<engine::Object> touched;
    Pulse pulse;
    engine::Task<> pulsing;
    engine::Subscription press;
};

// Lets the SpriteHighlight on its object swing, and gives it one with the usual colours if it has none.
class TutorialVisualHighlight : public TutorialVisualBase {
public:
    void Settings(engine::SettingList& list) override;
    void Disabled() override { DestroyHint(); }
    void DoAction(bool useClick);
    void DestroyHint() override;
    // Until it has faded out.
    bool Active() const { return glow && glow->Active(); }

private:
    engine::Ref<engine::Object> touched;
    float duration = 2.7f;
    engine::Ref<SpriteHighlight> glow;
    bool swinging = false;
    engine::Tween limit;
    engine::Subscription press;
};

}
