/*
 * Gathers the app's state into the JSON records that pages and built-in games start from, and
 * builds the query string of a page's address. The full record joins what the view knows of itself
 * with AboutTheApp and AboutTheDevice; the one for everybody is AboutTheApp alone, and a built-in
 * game gets a small record of its own. Nothing is kept between calls: the state is read anew each
 * time, largely through Loops, which gives empty values while there is no app loop.
 */
#include "app/messages/InitializeRecord.h"
#include "app/device/ApplicationHelper.h"
#include "app/device/UdidProvider.h"
#include "app/messages/Loops.h"
#include "app/records/ISO639_1.h"
#include "app/reminders/PermissionController.h"
#include "app/sound/AudioSystem.h"
#include "app/wire/MiroskForChildrenData.h"
#include "app/wire/OsType.h"
#include "common/files/JsonUtilities.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/settings/AdminData.h"
#include "engine/network/Url.h"
#include <sys/utsname.h>

using namespace engine;
using namespace common;

namespace app {

namespace {

std::string DeviceModel() {
    // Zeroed, so that the result is an empty text if uname fails. On iOS the machine is a model
    // code such as "iPhone14,5", on Android the processor's architecture such as "aarch64".
    utsname system{};
    uname(&system);
    return system.machine;
}

Json SoundSettings() {
    using enum AudioChannelType;
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    Json levels;
    for (const AudioChannelType channel : {FX, Voice, Music, Ambient}) {
        // Without an audio system, or without a setting for this channel, the level is the
        // slider's value for 0 decibels, so all four members are there in any case.
        const auto setting = audio ? audio->GetSetting(channel) : std::nullopt;
        levels.Set(NameOf(channel) + "Level", CindralMixerWrapper::DecibelToSliderValue(setting ? setting->decibels : 0));
    }
    return levels;
}

// The flag changes two members only: without the child, "childAge" is the name of None and
// "childId" is -1. The email and "mirosk" are in the record either way.
Json::Members AboutTheApp(bool withTheChild) {
    IGlobalModel& global = Loops::Global();
    // Held for the whole method, so that all the members below come from the same configuration
    // and it stays alive meanwhile.
    const SharedRemoteConfig config = Loops::Config();
    return {
        {"parentId", -1},
        {"activityBlockerEnabled", config->Client.ActivityBlockerButtonEnabled},
        {"language", NameOf(global.Language())},
        {"timer", nullptr},
        {"childName", "Child"},
        {"childAge", NameOf(withTheChild ? global.User.Personal.AgeCategory() : AgeCategoryV2_0::None)},
        {"clientVersion", ApplicationUtils::Version()},
        {"remoteConfig", config->RawClientCfg},
        {"childId", withTheChild ? global.CurrentVentrel.Uid : -1},
        {"udid", UdidProvider::UDID()},
        {"displayLanguage", ISO639_1::LanguageToISOCode(global.Language())},
        {"email", global.User.Auth.Email},
        {"os", NameOf(ApplicationHelper::GetOsType())},
        {"mirosk", ToJson(MiroskForChildrenData::CreateFromUserResponse(global.User, global.CurrentVentrel.Token))},
        {"deviceModel", DeviceModel()},
        {"webgame", ToJson(global.WebGameInfo)},
        {"serverCountry", ""},
    };
}

Json::Members AboutTheDevice() {
    const ApplicationHelper::OsInfo& system = ApplicationHelper::GetMobileOsInfo();
    // Null until there is a controller; "permissionInfo" is then an empty object instead of a
    // missing member.
    const PermissionController* permissions = PermissionController::Instance;
    return {
        {"region", Loops::Global().User.Account.CurrentLocation},
        {"osVersion", system.version},
        {"osInfo", Json::Members{{"os", system.os}, {"version", system.version}}},
        {"systemMemorySize", ApplicationHelper::SystemMemorySizeMb()},
        {"soundSettings", SoundSettings()},
        {"dev", AdminData::IS_DEV},
        {"permissionInfo", permissions ? ToJson(permissions->States.GetPermissionStatesInfo()) : Json::Members()},
        {"freeMemorySpaceMb", Memory::ConvertBytesToMegabytes(Memory::AvailableSpaceInBytes())},
        {"deepLinkData", ToJson(Loops::Global().DeepLinkData)},
    };
}

}

LcInitializeMessage InitializeRecord::For(const IViewItem& view) {
    Json::Members record{{"wvUrl", view.Url()},
                         {"wvPort", view.Port()},
                         {"configUrl", view.GetConfigUrl()},
                         {"defaultConfigUrl", view.GetDefaultConfigUrl()}};
    // The parts are appended without a look for duplicates, so a name used in one of the three
    // must not be used again in another.
    for (const Json::Members& more : {AboutTheApp(view.KnowsTheChild()), AboutTheDevice()})
        record.insert(record.end(), more.begin(), more.end());
    return LcInitializeMessage(std::move(record));
}

LcReinitializeMessage InitializeRecord::ForEverybody() {
    // Every receiver gets the same record, so the child is left out, whatever a single view may
    // know. The Initialize in braces fills the base of Reinitialize, which has no field of its
    // own.
    return LcReinitializeMessage(message_fields::Initialize{AboutTheApp(false)});
}

Json InitializeRecord::ForInAppGame(const std::string& id) {
    return Json::Members{{"webgame", Json::Members{{"id", id}}},
                         {"language", NameOf(Loops::Global().Language())},
                         {"soundSettings", SoundSettings()}};
}

std::string WebViewQueryStringHelper::UpdateUrlQueryString(const std::string& url, const std::string& path,
                                                           const std::string& optionalQuery) {
    if (url.empty()) {
        DebugTarv::LogWarning(DebugTag::Client, "[WebViewBase.AddParametersInQueryString] qs is null or empty");
        return url;
    }
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    Json values = Json::Members{{"dlang", ISO639_1::LanguageToISOCode(Loops::Global().Language())}, {"store", "Native"}};
    // A copy, not a reference: without a configuration, Config() returns a new empty one that is
    // gone at the end of this statement, and the pointers found below would point into it.
    const Json configured = Loops::Config()->Client.WebViewQueryStringConfig;
    // Goes from the general to the particular: the two values above, then "shared", then the
    // section named by the path. A section that is absent, or that cannot be read as pairs of
    // texts, adds nothing.
    for (const std::string& section : {std::string("shared"), path})
        if (const Json* pairs = configured.FindExact(section))
            for (const auto& [name, value] : JsonUtilities::DeserializeTo<Pairs>(pairs->Compact()).value_or(Pairs()))
                values.Set(name, value);

    std::vector<std::string> pieces;
    // Only the values are escaped; a name goes in as the configuration has it. Blanks are kept by
    // the encoding and then become plus signs, so "a b" is sent as "a+b".
    for (const auto& [name, value] : values.Entries())
        pieces.push_back(name + "=" + Replace(PercentEncode(value.AsText(), " "), " ", "+"));
    // Added as it stands and last, so the caller must have escaped it already.
    if (!IsBlank(optionalQuery)) pieces.push_back(optionalQuery);
    // With the pieces "a=1" and "b=2", "page.html" becomes "page.html?a=1&b=2" and "page.html?x=1"
    // becomes "page.html?x=1&a=1&b=2".
    return url + (Contains(url, "?") ? "&" : "?") + Join(pieces, "&");
}

}
