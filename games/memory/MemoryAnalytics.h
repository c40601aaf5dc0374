// How far children come: the checkpoints between the game's start and its end.
#pragma once
#include "kit/Analytics.h"

namespace memory {

struct MemoryAnalyticProperties {
    void Describe(engine::JsonMembers&) {}
};

class MemoryAnalytics : public kit::Analytics<MemoryAnalyticProperties> {
public:
    void OnMatch2() { Achieved(200, true); }
    void OnMatch4() { Achieved(300, true); }
    void OnLoad8() { Achieved(400, true); }
    void OnMatch8() { Achieved(450, true); }
};

}
