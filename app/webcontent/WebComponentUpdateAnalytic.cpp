/*
 * Turns one update attempt into analytics records and raises them through the static Event. The
 * constructor takes the shared parameters from the context and the strategy once. Each report then
 * goes through Send: the Load overload turns its fields into details for the other one, which
 * joins shared parameters, action and details in that order.
 */
#include "app/webcontent/WebComponentUpdateAnalytic.h"
#include "app/webcontent/IWebComponentContext.h"
#include "engine/base/Strings.h"

using namespace engine;
using common::EventParameters;

namespace app {

// Read once, so later records keep the versions from before the update. NO_VERSION stands in where
// there is no local manifest or no bundle version.
WebComponentUpdateAnalytic::WebComponentUpdateAnalytic(const IWebComponentContext& context, UpgradeStrategy strategy)
    : commonParams{{"Component", context.DirectoryName()},
                   {"HasLocalManifest", ToText(context.LocalManifest.has_value())},
                   {"WebComponentVersion", context.LocalManifest ? context.LocalManifest->Version : NO_VERSION},
                   {"WebComponentUpdateVersion", context.GetBundleInfo().Version.value_or(NO_VERSION)},
                   {"Strategy", ToText(strategy)}} {}

void WebComponentUpdateAnalytic::ErrorDoUpgrade(const std::string& errorMessage, const std::string& errorType) const {
    Send("WebClientUpdateFail", EventParameters{{"ErrorMessage", errorMessage}, {"ErrorType", errorType}});
}

void WebComponentUpdateAnalytic::NotEnoughStorage(std::uint64_t requiredBytes, const std::string& errorType) const {
    // Shares its action with ErrorDoUpgrade; the "NoMemory" message and the Size tell the two
    // apart.
    Send("WebClientUpdateFail",
         EventParameters{{"ErrorMessage", "NoMemory"}, {"Size", ToText(requiredBytes)}, {"ErrorType", errorType}});
}

void WebComponentUpdateAnalytic::Send(const char* action, const Load& load) const {
    Send(action,
         EventParameters{
             {"Method", ToText(load.method)}, {"Reason", load.reason}, {"NFiles", load.filesCount}, {"Size", ToText(load.size)}});
}

void WebComponentUpdateAnalytic::Send(const char* action, const EventParameters& details) const {
    // A copy, because commonParams must stay unchanged for the next record.
    EventParameters record = commonParams;
    record.emplace_back("Action", action);
    record.insert(record.end(), details.begin(), details.end());
    Event.Raise("WebComponentUpdate", record);
}

}
