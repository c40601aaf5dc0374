// The land under the stars: one of several templates, dark until morning, with sounds of its own.
#pragma once
#include "engine/particles/ParticleSystem.h"

namespace ordering {

class Landscape : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> PlaySounds();

private:
    std::string ambient;
    std::vector<std::string> sounds; // one of them now and then
    engine::Range pause{12, 25};
};

}
