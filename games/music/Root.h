// A visit to the music game. It makes no handshake, so the host never hears that it has started.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"

namespace music {

class GameLoop;
class MusicAnalytics;

class Root : public engine::Component {
public:
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> PlayLevels(engine::Ref<GameLoop> game);

    MusicAnalytics* analytics = nullptr; // the visit's, which outlasts this
};

}
