#include "common/files/JsonUtilities.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

using namespace engine;

namespace common::JsonUtilities {

bool IsTokenNullOrEmpty(const Json* token) {
    return !token || token->IsNull() || *token == "";
}

void LogNotConverted(const std::type_info& type, std::string_view json, const std::source_location& where) {
    DebugTarv::LogErrorFormat(DebugTag::Critical, "Can't convert from json. Target type: {0}. StackTrace: {1}. json: {2}",
                              NameOf(type), LocationText(where), json);
}

void LogNotDeserialized(const std::type_info& type, const std::string& why, const std::source_location& where) {
    DebugTarv::LogErrorFormat(DebugTag::Critical,
                              "[JsonUtilities.DeserializeTo] Type {0} can't deserialize object. {1} StackTrace: {2}",
                              NameOf(type), why, LocationText(where));
}

Result<Json> FollowKeys(const Json& object, const std::vector<std::string>& keys) {
    Json at = keys.empty() ? Json() : object;
    for (const std::string& key : keys) {
        if (at.IsText()) at = Json::Parse(at.AsText()).Or({}); // an object may be packed into a text
        if (!at.IsObject()) return Failure{"no object holds " + key};
        const Json* member = at.FindExact(key);
        if (!member) return Json();
        at = *member;
    }
    return at;
}

}
