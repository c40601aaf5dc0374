/*
 * Takes links and shortcut extras, flattens them into a map of keys and values and passes that to
 * the app loop. An arrival is stored first; HandleDeepLink takes it later, or at once while
 * subscribed, and a stored link goes before a shortcut's extra. On the way, events tell listeners
 * of the link, the shortcut's game and a store event.
 */
#include "app/links/DeepLinkManager.h"
#include "app/links/AndroidShortcutManager.h"
#include "app/loop/AppUpdater.h"
#include "common/log/DebugTarv.h"
#include "engine/network/Url.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr char unknownName[] = "unknown_name";
constexpr const char* runGame = GlobalModel::RUN_GAME_KEY;

using Pairs = std::vector<std::pair<std::string, std::string>>;

// Pages escape what they put into a link, and some do it twice.
std::string DecodeTwice(std::string_view text) {
    // So %257B becomes %7B and then an opening brace.
    return PercentDecode(PercentDecode(text));
}

// Keys match without regard to case, and the values of a repeated one are joined.
Pairs GetQueryStringData(const std::string& decoded, bool isShortcut) {
    const std::vector<std::string> pieces = Split(decoded, "?");
    Pairs pairs;
    for (const auto& pair : ParseQuery(isShortcut || pieces.size() < 2 ? decoded : pieces[1])) {
        // The first spelling of a key stays: a=1&A=2 gives a with "1,2". A vector keeps the order
        // of the pairs, in which shortcuts are then reported.
        const auto same = std::ranges::find_if(pairs, [&](const auto& one) { return EqualsIgnoringCase(one.first, pair.first); });
        if (same == pairs.end()) pairs.push_back(pair);
        else same->second += "," + pair.second;
    }
    return pairs;
}

// A missing key still gives a value to report: without a type it is "unknown_type".
std::string GetValue(const TextMap& data, const std::string& key) {
    if (data.contains(key)) return data.at(key);
    DebugTarv::LogError(DebugTag::Client, "[DeepLinkManager.GetValue] deepLinkData is not contains item with key = " + key);
    return "unknown_" + key;
}

std::string NoGameName(LogSeverity severity, const std::string& why) {
    DebugTarv::Write(severity, DebugTag::Client, "[DeepLinkManager.GetGameNameFromPayload] " + why);
    return unknownName;
}

}

void DeepLinkManager::LinkArrived(std::string url) {
    launchUrl = std::move(url);
    if (subscribed) HandleWhileRunning();
}

void DeepLinkManager::ShortcutUsed(std::string extra) {
    // HandleDeepLink prefers a stored link, so an older one must go or it would hide this
    // shortcut.
    launchUrl.clear();
    shortcuts.SetExtra(std::move(extra));
    if (subscribed) HandleWhileRunning();
}

void DeepLinkManager::HandleWhileRunning() {
    // This comes first because the check below reads the new data from the model.
    HandleDeepLink();
    if (loop.GlobalModel().DeepLinkData.contains(runGame)) loop.msgs.restart();
}

void DeepLinkManager::HandleDeepLink() {
    // Emptied before any event is raised. A second call finds no link, falls back to the extra,
    // gets NO_EXTRA and changes nothing.
    const std::string url = std::exchange(launchUrl, {});
    if (IsBlank(url)) return ProcessDeepLinkData(shortcuts.GetExtra(), true);
    OnProcessDeeplinkAbsoluteUrl.Raise(url);
    ProcessDeepLinkData(url, false);
}

void DeepLinkManager::ProcessDeepLinkData(const std::string& text, bool isShortcut) {
    if (IsBlank(text))
        return DebugTarv::LogError(DebugTag::Client, "[DeepLinkManager.ProcessDeepLinkData] absoluteUrl is null or empty string");
    // The model keeps its data here, whereas a link without any pairs goes on and replaces it with
    // an empty map.
    if (text == AndroidShortcutManager::NO_EXTRA) return;
    TextMap data;
    for (const auto& [key, value] : GetQueryStringData(DecodeTwice(text), isShortcut)) {
        // Drops "empty=", "=5" and a lone word without a value.
        if (IsBlank(key) || IsBlank(value)) continue;
        data.emplace(key, value);
        if (isShortcut) ReportShortcut(key, value);
    }
    ReportStoreEvent(data);
    loop.msgs.updateDeepLinkData(data);
}

void DeepLinkManager::ReportShortcut(const std::string& key, const std::string& value) const {
    if (key == runGame) return OnProcessShortcutExtraData.Raise("RunGame", GetGameNameFromPayload(value));
    DebugTarv::Log(DebugTag::Client, "[DeepLinkManager.ExtractActionAndName] unhandled key: " + key);
    OnProcessShortcutExtraData.Raise("unknown_action", unknownName);
}

void DeepLinkManager::ReportStoreEvent(const TextMap& data) const {
    // A store event needs source=event. Its type and name may be missing, and are then reported as
    // unknown.
    if (!data.contains(SOURCE_KEY) || data.at(SOURCE_KEY) != EVENT_VALUE_KEY) return;
    OnStoreEventLaunch.Raise(GetValue(data, TYPE_KEY), GetValue(data, NAME_KEY), loop.GlobalModel().FirstLaunch);
}

std::string DeepLinkManager::GetGameNameFromPayload(const std::string& data) {
    if (IsBlank(data)) return NoGameName(LogSeverity::Warning, "data is null or empty string");
    // {"gameId":"maze"} gives "maze". Broken JSON, a missing id and a blank one are logged and
    // give the unknown name.
    const Result<Json> payload = Json::Parse(data);
    if (!payload) return NoGameName(LogSeverity::Info, "JsonReaderException with message: " + payload.Why());
    const Json* gameId = payload->FindExact("gameId");
    if (!gameId) return NoGameName(LogSeverity::Info, "jTokenGameId \"gameId\" is null! from " + data);
    if (IsBlank(gameId->Plain())) return NoGameName(LogSeverity::Info, "gameId is null or empty string. from " + data);
    return gameId->Plain();
}

std::string DeepLinkManager::TryGetEssenceName(const std::string& data) {
    if (!IsHandledData(data)) return unknownName;
    const std::string decoded = DecodeTwice(data);
    // Split at the first equals sign only, so that one inside the payload, such as a configUrl of
    // a?v=1, stays whole.
    const std::size_t equals = decoded.find('=');
    if (equals == decoded.npos)
        DebugTarv::LogWarning(DebugTag::Client,
                              "[DeepLinkManager.TryGetEssenceName] keyValuePair.Length < 2. from data: " + data);
    else if (decoded.substr(0, equals) == runGame) return GetGameNameFromPayload(decoded.substr(equals + 1));
    return unknownName;
}

// A plain substring test on the text as it came. It also holds for "my_run_game", which is why
// TryGetEssenceName compares the whole key afterwards.
bool DeepLinkManager::IsHandledData(std::string_view data) {
    return Contains(data, runGame);
}

}
