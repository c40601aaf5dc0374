// What the letter map and the stages have in common. Their scenes are built on the template "parts/Screen".
#pragma once
#include "common/widgets/IdleTimer.h"
#include "engine/drawing/Camera.h"
#include "games/alphabet/GameSettings.h"
#include "games/alphabet/parts/Surface.h"
#include "games/shared/hint/Hand.h"

namespace alphabet {

class Screen : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Nothing more is said, asked or reported; the picture stays until it is covered.
    void Stop();

protected:
    // The child has done nothing for a while.
    virtual void Hint() {}
    // Hints come after `first` seconds, then `every` so many, and `afterTouch` seconds after a finger was lifted.
    void ExpectTouch(float first, float every, float afterTouch);
    // From now on, a copy of this template lies under the hand's finger, and fades with it.
    void GiveHandACursor(const char* cursor);

    GameSettings& Game() const { return GameSettings::Of(*this); }
    void Sound(const std::string& id) const;
    // A loop fades in and out.
    void Loop(const std::string& id, bool on) const;
    void Reach(const std::string& moment) const;
    void Sparkle(engine::Vector at, const char* effect = "effects/Sparkles") const;

    engine::Ref<engine::Camera> camera;
    engine::Ref<Surface> surface;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;

private:
    std::vector<std::string> loops; // the sounds that end with it
};

}
