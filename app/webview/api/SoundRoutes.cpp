// The running web game's own sound files.
#include "app/messages/PageHost.h"
#include "app/messages/WebGameFileAudioPlayer.h"
#include "app/webview/api/PageRoute.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

// None if no game runs, or if the path leaves its folder.
std::optional<std::filesystem::path> GetFullWGSoundPath(const Body& body) {
    const std::optional<std::string> game = PageHost::Current().games.RunningWebGame();
    // Two steps, so that the page's path is measured against the running game's folder, not
    // against the app's whole data folder.
    const auto folder = PageFileIn(ApplicationUtils::PersistentDataPath(), game.value_or(""));
    return folder ? PageFileIn(*folder, body.TextOrEmpty("path")) : std::nullopt;
}

Task<Response> PlayFileSound(Request request) {
    const Body body(request);
    const bool loop = body.Flag("loop");
    // Stays empty both when there is no such file and when the player gives no length, so one 400
    // below covers both.
    std::optional<float> length;
    if (const auto file = GetFullWGSoundPath(body)) length = co_await WebGameFileAudioPlayer::Instance().PlayFile(*file, loop);
    if (!length) co_return Respond400("Failed to play sound", "Failed to play sound, error from FileAudioPlayer");
    co_return RespondJson(Json(Json::Members{{"duration", *length}}).Compact());
}

Response StopFileSound(const Request& request) {
    // Without a file there is nothing to stop, and the page still gets an OK. A body that cannot
    // be read throws instead and is refused.
    if (const auto file = GetFullWGSoundPath(Body(request))) WebGameFileAudioPlayer::Instance().StopFile(*file);
    return RespondOk();
}

PageRoute::Refusal Failed(const std::string& reason) {
    // The reason is the same for each failure of a route, and the exception's text goes into the
    // body only. Nothing is logged here.
    return [reason](const Request&, const std::string& why) { return Respond400(reason, reason + ", Exception caught: " + why); };
}

}

PageRoutes SoundRoutes() {
    // Both routes keep the default three seconds, so a page gets a 408 if PlayFile takes longer to
    // give the length.
    return {
        {"/system/play-file-sound", PlayFileSound, Failed("Failed to play sound")},
        {"/system/stop-file-sound", StopFileSound, Failed("Failed to stop sound")},
    };
}

}
