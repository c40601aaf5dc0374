// A visit: the drive has no end, so it lasts until the child presses back.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"

namespace tractor {

class GameRoot : public engine::Component {
public:
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
};

}
