// Installs and updates web games: those that the catalog asks for one after another, one that is launched at once.
#pragma once
#include "app/webcontent/VersionNumber.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include <deque>

namespace app {

class WebGLGameStatuses;
struct WebContent;

class DownloaderWebGlGame : public engine::Owner {
public:
    DownloaderWebGlGame(WebContent& webContent, WebGLGameStatuses& statuses) : webContent(webContent), statuses(statuses) {}

    engine::Event<> DownloadFailed; // one that was asked for by DownloadIfNotCached

    // Does nothing for a game that waits or is being downloaded already.
    void DownloadIfNotCached(const std::string& gameId);
    // The version to run, once it is there; none if none can be had. Offline, the installed one runs as it is.
    engine::Task<std::optional<VersionNumber>> PrepareGameBundleForLaunch(const std::string& gameId, bool offline = false);

private:
    engine::Task<> RunQueue();
    engine::Task<std::optional<VersionNumber>> Install(std::string gameId);

    WebContent& webContent;
    WebGLGameStatuses& statuses;
    std::deque<std::string> queue; // the first is under way
};

}
