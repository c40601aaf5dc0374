// Tells the back-end service of the answers that concern it, and passes every answer on to the app's own applier.
#pragma once
#include "app/backend/sending/IWebCommand.h"

namespace app {

struct ComSaveGameData;

class BackendResponseApplier : public IResponseApplier {
public:
    BackendResponseApplier(IResponseApplier& externalApplier, std::function<void(bool)> applyVersionSupported,
                           std::function<void(const ComSaveGameData&)> progressSaved)
        : externalApplier(externalApplier), applyVersionSupported(std::move(applyVersionSupported)),
          progressSaved(std::move(progressSaved)) {}

    void ApplySuccess(const IWebCommand& command) override;
    void ApplyError(const IWebCommand& command) override { externalApplier.ApplyError(command); }

private:
    IResponseApplier& externalApplier;
    std::function<void(bool)> applyVersionSupported;
    std::function<void(const ComSaveGameData&)> progressSaved;
};

}
