// A visit to the animal puzzle, from the host's greeting to the way out.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"

namespace animalpuzzle {

class GameLoop;

class Root : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    void AddTuning();

    engine::Ref<GameLoop> game;
};

}
