// A hammer that spins in, strikes, and spins away.
#pragma once
#include "engine/scene/Object.h"

namespace velmira {

class HammerBuildAnimation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { Play(); }

private:
    engine::Task<> Play();
    engine::Task<> Spin(float toScale, engine::Ease ease);

    int hits = 3;
    float swingAngle = 15, hitDeltaAngle = 130, recoilAngle = 8;
    engine::Template<> dust;
};

}
