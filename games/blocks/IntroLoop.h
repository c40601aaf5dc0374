// The story before the map: panels one after another, until the last is over or the child skips them.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Button;
class Drawable;
}

namespace blocks {

// What moves, grows, appears and vanishes in it is the clip of its Animator, whose events may "Play" a sound and "Shake" a child.
class IntroPanel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    float duration = 3, fadeInDuration = 0.4f;
    float fadeOutDuration = 0.4f; // below 0: the next panel follows at once
};

class IntroLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Play();
    // The picture stays as it is.
    void Stop();

private:
    engine::Task<> Tell();

    std::vector<engine::Ref<IntroPanel>> panels;
    engine::Ref<engine::Drawable> cover;
    engine::Ref<engine::Button> skipButton;
    float inDelay = 0;
};

}
