// A visit to the music game. It makes no handshake, so the host never hears that it has started.
#pragma once
#include "engine/scene/Object.h"

namespace music {

class GameLoop;
class MusicAnalytics;

class Root : public engine::Component {
public:
    void Created() override { Run(); }

private:
    engine::Task<> Run();
    engine::Task<> PlayLevels(engine::Ref<GameLoop> game);

    MusicAnalytics* analytics = nullptr; // the visit's, which outlasts this
};

}
