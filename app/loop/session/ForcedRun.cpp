/*
 * Reads a link's text into a launch message, checks the addresses it names and hands it to the
 * catalog's handler. Whether a game was launched is not reported by the handler but read from the
 * session loop, by comparing its state before and after. If nothing moved, the rotation is
 * reported as completed once more, which now brings the catalog.
 */
#include "app/loop/session/ForcedRun.h"
#include "app/content/UrlProtocols.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Guarded.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Links are written by hand and by pages: some leave the message's id out, some leave spaces and quotes escaped.
std::optional<CatalogLaunchGameMessage> ReadLaunchMessage(const std::string& text) {
    // Only these two escapes are undone: {%22gameId%22:%20%22colouring%22} becomes {"gameId":
    // "colouring"}. Text that does not parse turns into null and fails the next check.
    const Json json = Json::Parse(Replace(Replace(text, "%20", " "), "%22", "\"")).Or({});
    if (!json.IsObject()) return std::nullopt;
    if (!json["m"].IsNull() && json["m"].AsText() != CatalogLaunchGameMessage::ID) return std::nullopt;

    const Result<CatalogLaunchGameMessage> message = FromJson<CatalogLaunchGameMessage>(json);
    if (!message || IsNullOrEmpty(message->gameId)) return std::nullopt;
    if (!message->gameParams.IsNull() && !message->gameParams.IsObject()) return std::nullopt;
    return *message;
}

bool IsOurAddress(const std::string& address) {
    const auto resolved =
        address.starts_with("/cache/") ? UrlProtocols::ResolveUrlByPath(address) : UrlProtocols::ResolveUrl(address);
    const auto url = Url::Parse(resolved.Or(""));
    return url && UrlProtocols::IsOnContentHost(*url);
}

// Games take addresses from their parameters too, at any depth.
bool NamesOnlyOurAddresses(const Json& value) {
    const std::string& text = value.AsText();
    // A text with either mark is judged as one whole address, even if it is a sentence.
    if (Contains(text, "//") || Contains(text, "/cache/")) return IsOurAddress(text);
    return std::ranges::all_of(value.Items(), NamesOnlyOurAddresses) &&
           std::ranges::all_of(value.Entries(), [](const auto& member) { return NamesOnlyOurAddresses(member.second); });
}

bool StaysOnOurHosts(const std::string& configUrl, const Json& gameParams) {
    return (configUrl.empty() || IsOurAddress(configUrl)) && NamesOnlyOurAddresses(gameParams);
}

bool StaysOnOurHosts(const CatalogLaunchGameMessage& message) {
    return StaysOnOurHosts(message.configUrl.value_or(""), message.gameParams) &&
           std::ranges::all_of(message.queue, [](const std::string& step) {
               // The step is parsed before the check, since its raw text can hold an address in
               // escaped form, such as https%3A%2F%2Fforeign.test%2Fa.
               const auto next = ResolverAction::FromString(step);
               return !next || StaysOnOurHosts(next->webGlGameConfigUrl, next->gameParams);
           });
}

}

bool ForcedRun::HandleForceRunGameCommand(const std::string& command, GameConnectionStatus status) const {
    // The link goes first: a game that fails at once comes back for the catalog, and would be launched over and over.
    appLoop.runningGameDeepLinkHandled();

    const mvu::Model waiting = sessionLoop.Model();
    const auto message = ReadLaunchMessage(command);
    if (!message)
        DebugTarv::LogWarningFormat(DebugTag::Critical,
                                    "[MessageController.HandleWebViewMessage] cannot deserialize! messageString: {0}",
                                    command.empty() ? "EMPTY_MESSAGE_STRING" : command);
    else if (!StaysOnOurHosts(*message))
        DebugTarv::LogWarning(DebugTag::Critical, "[ForcedRun] the link names a foreign address: " + command);
    else Guarded("HandleForceRunGameCommand", [&] { HandleLaunchGame(*message); });
    // Also true for a game that has already failed and led back to the catalog: the state is then
    // OnCatalog, no longer the one that waited.
    if (sessionLoop.Model() != waiting) return true;
    sessionLoop.msgs.rotatingForCatalogCompleted(status);
    return false;
}

}
