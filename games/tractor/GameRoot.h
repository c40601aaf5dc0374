// A visit: the drive has no end, so it lasts until the child presses back.
#pragma once
#include "engine/scene/Object.h"

namespace tractor {

class GameRoot : public engine::Component {
public:
    void Created() override { Run(); }

private:
    engine::Task<> Run();
};

}
