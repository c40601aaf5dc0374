// The catalog modes' row of all letters, each with its trophy.
#pragma once
#include "engine/text/Text.h"
#include "games/shared/view/LevelStrip.h"

namespace alphabet {

class StandaloneMapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Both indices count the alphabet.
    engine::Task<int> Choose(std::string heading, int firstShown);

private:
    engine::Ref<shared::LevelStrip> strip;
    engine::Ref<engine::Text> title;
    engine::Template<> itemTemplate;
};

}
