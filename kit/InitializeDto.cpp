/*
 * Ties the start record and the gift record to the keys of their JSON, and answers questions about
 * the game's parameters. Each Describe pairs a key with the member that it fills. The parameters
 * stay raw Json until they are asked for, so a value of the wrong kind shows up as an exception in
 * the getter and not while the record is read.
 */
#include "kit/InitializeDto.h"
#include "common/Exception.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace kit {

// FromJson hands a failure back as a value; here it becomes an exception that names the parameter.
template <class T> static T Converted(const Json& value, const std::string& name) {
    const auto read = FromJson<T>(value);
    if (!read) throw common::Exception("InvalidCastException", "The game parameter " + name + ": " + read.Why());
    return *read;
}

// The first entry that has the key decides: [{}, {"success": false}, {"success": true}] gives
// false. The result points into gameParams and is good only as long as that is unchanged.
static const Json* FirstSuccess(const Json& gameParams) {
    const Json* params = gameParams.FindExact("params");
    if (!params) return nullptr;
    // The whole list is checked before the search, so a wrong entry throws even if it stands
    // behind a good one.
    if (!params->IsList() || !std::ranges::all_of(params->Items(), &Json::IsObject))
        throw common::Exception("InvalidCastException", "The game parameter params: expected a list of objects");
    for (const Json& one : params->Items())
        if (const Json* success = one.FindExact("success")) return success;
    return nullptr;
}

int InitializeDto::WebGameInfo::GetGameMapLevel() const {
    const Json* level = gameParams.FindExact(GameMapLevel);
    // A level of -1 in the record and a missing level look the same to the caller.
    return level ? Converted<int>(*level, GameMapLevel) : -1;
}

// False also when there is no such parameter; ContainsSuccessParam tells the two apart.
bool InitializeDto::WebGameInfo::GetGameSuccess() const {
    const Json* success = FirstSuccess(gameParams);
    return success && Converted<bool>(*success, "success");
}

// Looks for the key alone: a success of the wrong kind gives true here and throws in
// GetGameSuccess.
bool InitializeDto::WebGameInfo::ContainsSuccessParam() const {
    return FirstSuccess(gameParams);
}

void InitializeDto::WebGameInfo::Describe(JsonMembers& members) {
    members("id", id);
    members("version", version);
    members("game_content_event_name", game_content_event_name);
    members("gameParams", gameParams);
}

std::string InitializeDto::SoundSettings::ToString() const {
    return Format("FXLevel = {0}; VoiceLevel = {1}; MusicLevel = {2}; AmbientLevel = {3}", FXLevel, VoiceLevel, MusicLevel,
                  AmbientLevel);
}

void InitializeDto::SoundSettings::Describe(JsonMembers& members) {
    members("FXLevel", FXLevel);
    members("VoiceLevel", VoiceLevel);
    members("MusicLevel", MusicLevel);
    members("AmbientLevel", AmbientLevel);
}

void InitializeDto::RemoteConfig::Describe(JsonMembers& members) {
    members("protocols", protocols);
    // Both keys lead to the one map, so readers need not know which of them the host used.
    members("audioUrls", audioUrls);
    members("audio_config", audioUrls); // the app hands on its remote configuration as it came
}

void InitializeDto::Describe(JsonMembers& members) {
    members("parentId", parentId);
    members("activityBlockerEnabled", activityBlockerEnabled);
    members("authTokenChild", authTokenChild);
    members("authTokenParent", authTokenParent);
    members("language", language);
    members("os", os);
    members("timer", timer);
    members("childName", childName);
    members("childAge", childAge);
    members("configUrl", configUrl);
    members("clientVersion", clientVersion);
    members("soundSettings", soundSettings);
    members("dev", dev);
    members("webgame", webgame);
    members("displayLanguage", displayLanguage);
    members("childId", childId);
    members("remoteConfig", remoteConfig);
}

void MetaInfo::Describe(JsonMembers& members) {
    members("availableGift", availableGift);
    members("collectedGifts", collectedGifts);
}

}
