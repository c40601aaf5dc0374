// Something that loads, and can be told to try again.
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(LoadingPhase, Loading, Loaded, Failed);

// Whoever implements it is a component or another engine::Mortal, since it is remembered by Ref.
class ILoader {
public:
    virtual ~ILoader() = default;
    virtual LoadingPhase Phase() const = 0;
    virtual void Reload() = 0;
};

}
