// A visit to the pairs game, from the host's greeting to the way out.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"

namespace memory {

class GameLoop;

class Root : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();

    engine::Ref<GameLoop> game;
    engine::Ref<engine::Object> tuningMenu;
};

}
