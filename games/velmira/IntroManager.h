// The story: a comic of two pages, on each of which two heroes speak.
#pragma once
#include "engine/scene/Object.h"

namespace velmira {

class IntroManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Play();
    // Also ends it early.
    void FinishAndCleanup();

private:
    engine::Task<> TellStory();

    std::vector<engine::Ref<engine::Object>> pages; // each with an Opacity, and its speakers below it
    float delayBetweenHeroes = 0.3f, delayBetweenPages = 0.7f, pageTransitionDuration = 0.5f;

    engine::Task<> story;
};

}
