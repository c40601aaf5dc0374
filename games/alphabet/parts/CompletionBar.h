// How much of a letter is done, with its three stars. It hangs on the camera, at the right edge of the view.
#pragma once
#include "engine/drawing/Line.h"

namespace alphabet {

class CompletionBar : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // The part of the bar that this stage fills.
    void Initialize(float from, float to);
    engine::Task<> SetLocalProgress(float share);

private:
    engine::Ref<engine::LineRenderer> fill;
    std::vector<engine::Ref<engine::Object>> stars; // each in its empty one
    float length = 6;

    float localMinProgress = 0, localMaxProgress = 0, progress = 0;
};

}
