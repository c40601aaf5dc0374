// A visit: restaurant and menu take turns, until the child presses back in the restaurant.
#pragma once
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

namespace diner {

class GameRoot : public engine::Component {
public:
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
};

}
