// Lets its object outlast scenes. There is one at a time: a later one destroys its own object.
#pragma once
#include "engine/scene/Object.h"

namespace common {

class UndestroyableObject : public engine::Component {
public:
    static inline engine::Ref<UndestroyableObject> Instance;

    void Created() override {
        if (Instance) return object->Destroy();
        Instance = this;
        object->KeepAcrossScenes();
    }
};

}
