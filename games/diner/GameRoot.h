// A visit: restaurant and menu take turns, until the child presses back in the restaurant.
#pragma once
#include "games/shared/visit/SceneSwap.h"

namespace diner {

class GameRoot : public engine::Component {
public:
    void Created() override { Run(); }

private:
    engine::Task<> Run();
};

}
