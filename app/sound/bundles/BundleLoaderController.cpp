/*
 * Reloads failed loaders one at a time. A failure schedules a retry, and the reloaded loader
 * reports back through HandleLoad: another failure schedules the next, while a success resets the
 * count and turns to the next failed loader at once. The count is shared by the listed loaders.
 */
#include "app/sound/bundles/BundleLoaderController.h"

using namespace engine;

namespace app {

namespace {

constexpr int mostRetries = 3;
constexpr float secondsBeforeRetry = 3;

}

void BundleLoaderController::Created() {
    if (instance) return object->Destroy();
    instance = this;
    common::RestartContainer::Register(this);
}

void BundleLoaderController::Restart() {
    retriesScheduled = 0;
    failedLoaders.clear();
}

bool BundleLoaderController::IsHaveFailedLoaders() const {
    return std::ranges::any_of(failedLoaders, [](const Ref<ILoader>& loader) { return bool(loader); });
}

void BundleLoaderController::HandleLoad(ILoader& loader) {
    if (loader.Phase() == LoadingPhase::Failed) return HandleError(loader);
    // A success of a loader that was not listed leaves the count and the pending retry alone.
    if (std::erase(failedLoaders, Ref(loader)) == 0) return;
    pendingRetry.Stop();
    retriesScheduled = 0;
    ReloadFirstFailed();
}

void BundleLoaderController::HandleError(ILoader& loader) {
    if (!IsHaveFailedLoaders()) Restart(); // loaders that are gone will never report the success that this one would wait for
    if (std::ranges::count(failedLoaders, Ref(loader)) == 0) {
        failedLoaders.push_back(loader);
        // A newcomer waits its turn behind the loader that is being retried.
        if (retriesScheduled > 0) return;
    }
    if (retriesScheduled == mostRetries) return;
    ++retriesScheduled;
    pendingRetry = CallAfter(*this, secondsBeforeRetry, [this] { ReloadFirstFailed(); });
}

void BundleLoaderController::ReloadFirstFailed() {
    for (const Ref<ILoader>& loader : failedLoaders)
        if (loader && loader->Phase() == LoadingPhase::Failed) return loader->Reload();
}

}
