/*
 * Passes on to the analytics SDKs what the base class hands over once a destination is ready. Ini
 * ends in IniComplite, which sends what was kept, and from then on the Send methods do the work.
 * AppEventParams registers itself with a destination as a provider and fills in the parameters
 * that its events share.
 */
#include "app/analytics/Destinations.h"
#include "app/device/UdidProvider.h"
#include "common/Exception.h"
#include "common/collections/DictUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

void KelvoryAnalytics::Ini() {
    // Must come before IniComplite, which sends the kept properties and events at once and would
    // otherwise reach an SDK that is not yet activated.
    sdk.Activate(apiKey);
    IniComplite();
}

void KelvoryAnalytics::SendEvent(const std::string& eventName, EventParameters& parameters) {
    if (eventName.empty())
        return DebugTarv::LogWarning(DebugTag::Client, "[KelvoryAnalytics.IsValidEvent] eventName is null or empty string");
    AddCommonEventParams(parameters);
    sdk.ReportEvent(eventName, parameters);
}

void KelvoryAnalytics::SendProperties(PropertyKind kind, const EventParameters& properties) {
    // The kinds SetOnce, Add and Append are dropped here.
    if (kind != PropertyKind::Set) return;
    EventParameters profile = properties;
    if (commonParamsAsProperties) AddCommonEventParams(profile);
    // Runs after the common parameters are added, so they are filtered too. Null, lists and
    // objects go silently, an empty key with an error in the log: {"age": 7, "tags": [], "": "x"}
    // leaves only "age".
    std::erase_if(profile, [](const auto& attribute) {
        const auto& [key, value] = attribute;
        const char* factory = value.IsText() ? "String" : value.IsNumber() ? "Number" : value.IsBool() ? "Boolean" : nullptr;
        if (factory && key.empty())
            DebugTarv::LogError(DebugTag::Client,
                                Format("[KelvoryAnalytics.Factory{0}Attribute] key is null or empty string", factory));
        return !factory || key.empty();
    });
    sdk.ReportUserProfile(profile);
}

AppEventParams::AppEventParams(AnalyticsSubManagerBase& destination, std::function<AMCurrentVentrel()> currentVentrel)
    : destination(destination), currentVentrel(std::move(currentVentrel)) {
    destination.AddEventParamsProvider(*this);
}

void AppEventParams::PopulateEventParams(EventParameters& parameters) {
    const auto set = [&](const char* key, Json value) { DictUtils::SafeAdd(parameters, key, std::move(value)); };
    // Names the step under way, for the handler below. If currentVentrel throws, the event still
    // carries the ids and the source set before, plus the error's type and the phase
    // "start_collect_m_data".
    const char* phase = "guid_setted";
    try {
        set("AdditionalGUID", destination.Guid());
        set("UDID", UdidProvider::UDID());
        DictUtils::Ensure(parameters, PlatformEventSourceKey, [] { return Json(PlatformEventSourceValue); });
        phase = "start_collect_m_data";
        const AMCurrentVentrel account = currentVentrel();
        set("MiroskID", account.Uid ? ToText(account.Uid) : "unknown_mirosk_id");
        set("MiroskAuthStatus", account.Exists ? "authorized" : "notAuthorized");
    } catch (const std::exception&) {
        set("AddCommonEventParams_error", Exception::From(std::current_exception()).TypeName());
        set("AddCommonEventParams_phase", phase);
    }
}

void FirebaseAnalytics::SendUser(const std::string& userId) {
    // "42" is passed on, "0" and "-5" are not. An id that ParseInt cannot read counts as 1 and is
    // passed on as it stands.
    if (ParseInt(userId).value_or(1) > 0) TrySetUserId(userId);
}

// Takes the id by value because the coroutine may go on after the caller's string is gone.
Task<> FirebaseAnalytics::TrySetUserId(std::string userId) {
    // Drops an earlier id that still waits for the service, so that it cannot be set after this
    // newer one.
    EndWaitingTasks();
    if (!serviceAvailable()) co_await Until(serviceAvailable);
    sdk.SetUserId(userId);
}

}
