// The status of every web game, kept current from all that downloads and unpacks. For the main thread.
#pragma once
#include "app/hosting/WebGlGameStatus.h"
#include "engine/flow/Event.h"
#include "engine/flow/SharedEvent.h"

namespace app {

class WebClientHelper;
struct GameConfig;
struct WebContent;

class WebGLGameStatuses : public engine::Owner {
public:
    using Text = const std::string&;

    WebGLGameStatuses(WebClientHelper& client, WebContent& webContent);

    engine::Event<Text, const WebGlGameStatus&> Changed;

    // The table is built when it is first needed, and again when another configuration has been loaded.
    void RequestStatusesOnStart();
    const GameStatuses& GetStatusesDict();
    std::string GetStatuses() { return engine::ToJsonText(GetStatusesDict()); }

    // The game waits for its download. False if it has no status.
    bool SendBeginDownload(Text gameId);
    // Something was installed, or not: its status is read from the disk again.
    void Settle(Text gameId);
    // The same after an attempt to bring the game up to date: if it failed, the installed version runs until the next start.
    void SettleUpdate(Text gameId);
    bool RunsAsInstalled(Text gameId) const { return notUpdated.contains(gameId); }

private:
    std::optional<WebGlGameStatus> FetchGameData(Text gameId) const;
    bool Change(Text gameId, std::optional<bool> downloading, double progress);
    void ChangeFromAnyThread(Text url, std::optional<bool> downloading, double progress);

    WebClientHelper& client;
    WebContent& webContent;
    std::shared_ptr<const GameConfig> builtFrom;
    GameStatuses statuses;
    std::set<std::string> notUpdated;
    const std::shared_ptr<WebGLGameStatuses*> self = std::make_shared<WebGLGameStatuses*>(this);
    std::vector<engine::SharedSubscription> downloads;
};

}
