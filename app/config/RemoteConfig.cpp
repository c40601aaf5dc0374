/*
 * Reads the remote configuration and judges whether an experiment's answer may be used.
 * CreateFromString parses the text and hands over to CreateFromJObject, which fills the typed
 * fields and keeps the raw document beside them. Errors of syntax or type go through Unreadable,
 * which logs the reason and returns it as the failure; a missing section is logged but does not
 * fail.
 */
#include "app/config/RemoteConfig.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

Failure Unreadable(const std::string& why) {
    DebugTarv::LogError(DebugTag::Critical, "COULDN'T PARSE REMOTE CONFIG! " + why);
    return {why};
}

void ReportMissingSections(const Json& document) {
    if (document["client"].IsNull()) DebugTarv::LogError(DebugTag::Client, "REMOTE CONFIG CLIENT WAS NULL!");
    if (document["tests"].IsNull()) DebugTarv::LogError(DebugTag::Client, "REMOTE CONFIG TESTS WAS NULL!");
}

}

RemoteConfig RemoteConfig::CreateEmpty() {
    ReportMissingSections({});
    return {};
}

Result<RemoteConfig> RemoteConfig::CreateFromString(std::string_view json) {
    Result<Json> document = Json::Parse(json);
    if (!document) return Unreadable(document.Why());
    return CreateFromJObject(std::move(*document));
}

Result<RemoteConfig> RemoteConfig::CreateFromJObject(Json document) {
    Result<RemoteConfig> config = FromJson<RemoteConfig>(document);
    if (!config) return Unreadable(config.Why());
    ReportMissingSections(document);
    // Must come before the next line, which moves the document away.
    config->RawClientCfg = document["client"];
    config->RawCfg = std::move(document);
    return config;
}

// {"error":"busy"} is valid JSON, but it is refused for having neither section, whereas
// {"tests":{}} passes. One section is enough.
Result<> RemoteConfig::CheckAnswer(std::string_view json) {
    const Result<Json> document = Json::Parse(json);
    if (!document) return Unreadable(document.Why());
    const Result<RemoteConfig> config = FromJson<RemoteConfig>(*document, {.ignoreNulls = true});
    if (!config) return Unreadable(config.Why());
    // Whatever a service reports as its trouble is an object too.
    if (!(*document)["client"].IsObject() && !(*document)["tests"].IsObject()) return Unreadable("it configures nothing");
    return {};
}

void RemoteConfig::Describe(JsonMembers& members) {
    members("client", Client);
    members("tests", Tests);
}

}
