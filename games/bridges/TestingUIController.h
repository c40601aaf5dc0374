// For developers: tells which level is shown, skips it, or begins the course again.
#pragma once
#include "engine/scene/Object.h"
#include "games/bridges/BridgesCourse.h"

namespace bridges {

class TestingUIController : public engine::Component {
public:
    // The progress is another now: save it, and load the game scene again.
    engine::Event<> progressChanged;

    void Initialize(BridgesProgressData& progress);
    void Refresh(const BridgesLevel& level, int stage);

private:
    void GoTo(int levelId);

    BridgesProgressData* data = nullptr;
};

}
