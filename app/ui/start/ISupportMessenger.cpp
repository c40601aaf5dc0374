/*
 * Waits for a visit to the support chat to end, with or without blocking the windows meanwhile.
 */
#include "app/ui/start/ISupportMessenger.h"
#include "app/ui/windows/UIWindowManager.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

Task<> VisitSupportMessenger(Owner&, std::string webModule) {
    try {
        if (ISupportMessenger::Instance) co_await ISupportMessenger::Instance->Open(webModule);
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[VisitSupportMessenger] {0}", error.what());
    }
    // Also ends at once after a failed opening, and when the messenger is destroyed during the
    // visit, as Instance is read afresh at each check.
    co_await Until([] { return !ISupportMessenger::Instance || !ISupportMessenger::Instance->IsOpen(); });
}

Task<> VisitSupportOverWindows(UIWindowManager& windows, std::string webModule) {
    const Task<> visit = VisitSupportMessenger(windows, webModule);
    // Remembers what the windows were last told, so they are called only when the chat comes to
    // the front or leaves it.
    bool disabled = false;
    for (; !visit.Done(); co_await NextFrame())
        if (const bool covered = ISupportMessenger::Instance && ISupportMessenger::Instance->IsInFront(); covered != disabled)
            windows.SetInteractionDisabled(disabled = covered);
    if (disabled) windows.SetInteractionDisabled(false);
}

}
