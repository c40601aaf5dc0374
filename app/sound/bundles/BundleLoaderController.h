// Loaders report here how they fared, and those that failed are reloaded: three times at most, until one succeeds.
#pragma once
#include "app/sound/bundles/ILoader.h"
#include "common/runtime/RestartContainer.h"
#include "engine/scene/Object.h"

namespace app {

class BundleLoaderController : public engine::Component, public common::IRestartable {
public:
    static engine::Ref<BundleLoaderController> Instance() { return instance; }

    void Created() override;
    void Restart() override;

    bool IsHaveFailedLoaders() const;
    void HandleLoad(ILoader& loader);

private:
    void HandleError(ILoader& loader);
    void ReloadFirstFailed();

    static inline engine::Ref<BundleLoaderController> instance;

    std::vector<engine::Ref<ILoader>> failedLoaders;
    int retriesScheduled = 0; // since the last success or restart
    engine::Tween pendingRetry;
};

}
