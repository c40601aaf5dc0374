#include "app/ui/start/ISupportMessenger.h"
#include "app/ui/windows/UIWindowManager.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

Task<> VisitSupportMessenger(Owner&, std::string webModule, std::function<void()> opened) {
    const auto closed = [] { return !ISupportMessenger::Instance || !ISupportMessenger::Instance->IsOpen(); };
    try {
        if (ISupportMessenger::Instance) co_await ISupportMessenger::Instance->Open(webModule);
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[VisitSupportMessenger] {0}", error.what());
    }
    if (closed()) co_return;
    if (opened) opened();
    co_await Until(closed);
}

Task<> VisitSupportOverWindows(UIWindowManager& windows, std::string webModule) {
    bool disabled = false;
    co_await VisitSupportMessenger(windows, webModule, [&] { windows.SetInteractionDisabled(disabled = true); });
    if (disabled) windows.SetInteractionDisabled(false);
}

}
