/*
 * Lets the service react to a version answer or a saved progress before the app's own applier gets
 * the command.
 */
#include "app/backend/BackendResponseApplier.h"
#include "app/backend/Commands.h"

namespace app {

void BackendResponseApplier::ApplySuccess(const IWebCommand& command) {
    if (const auto* check = command.As<ComCheckVersionSupported>()) {
        const auto answer = check->ResponseFor("BackendResponseApplier");
        // An answer that cannot be read counts as supported; false needs a readable answer that
        // says so.
        applyVersionSupported(!answer || answer->Available);
    }
    if (const auto* save = command.As<ComSaveGameData>()) progressSaved(*save);
    externalApplier.ApplySuccess(command);
}

}
