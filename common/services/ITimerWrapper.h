// The play-time timer as the catalog sees it.
#pragma once

namespace common {

class ITimerWrapper {
public:
    virtual ~ITimerWrapper() = default;
    virtual bool IsBlocked() const = 0;
};

}
