// Watches the answers to the version check for the back-end service, and passes every answer on to the app's own applier.
#pragma once
#include "app/backend/sending/IWebCommand.h"

namespace app {

class BackendResponseApplier : public IResponseApplier {
public:
    BackendResponseApplier(IResponseApplier& externalApplier, std::function<void(bool)> applyVersionSupported)
        : externalApplier(externalApplier), applyVersionSupported(std::move(applyVersionSupported)) {}

    void ApplySuccess(const IWebCommand& command) override;
    void ApplyError(const IWebCommand& command) override { externalApplier.ApplyError(command); }

private:
    IResponseApplier& externalApplier;
    std::function<void(bool)> applyVersionSupported;
};

}
