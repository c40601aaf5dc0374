// Tells plain code when an object is destroyed.
#pragma once
#include "engine/scene/Object.h"

namespace engine {

class DestroyDetector : public Component {
public:
    Event<> OnObjectDestroy;

    void Destroyed() override { OnObjectDestroy.Raise(); }
};

}
