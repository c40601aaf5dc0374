// Who waits at the end of a way, waves, and is glad when the mascot comes: `{ "template": "hero/Friend" }`. It looks left.
// Any figure can be one that has the mascot's animations "idle", "wave" and "joy".
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Figure;
}

namespace shared {

class Friend : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    bool Pressed(engine::Touch&) override;

    void Thank();

    engine::Ref<engine::Figure> figure;

private:
    engine::Task<> Wait();

    std::vector<std::string> kinds; // the figure's skins, of which it takes one
    engine::Template<> hearts;
};

}
