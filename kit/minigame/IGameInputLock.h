// For an in-app game that locks its own input level by level: the host's one-button popup releases levels of that lock.
#pragma once
#include "engine/scene/Object.h"

namespace kit {

class IGameInputLock {
public:
    // The game's component that has the lock puts itself here. There is none after its end.
    static inline engine::Ref<IGameInputLock> Current;

    virtual ~IGameInputLock() = default;
    virtual bool IsLocked() const = 0;
    virtual void UnlockOneLevel() = 0;
};

}
