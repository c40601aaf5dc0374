// All that starts games, installs them and keeps their progress (see docs/hosting.md). The app builds one.
#pragma once
#include "app/hosting/AddressablesManager.h"
#include "app/hosting/DownloaderWebGlGame.h"
#include "app/hosting/GameIteratorManager.h"
#include "app/hosting/WebGLGameStatuses.h"
#include "app/hosting/WebGlGameDataSaver.h"
#include "app/hosting/webgames/WebGlGameJsText.h"
#include "kit/Game.h"

namespace engine {
class Components;
}

namespace common {
class ISoundPlayer;
}

namespace app {

class GameIterator;
struct PageHost;

class GameHosting : public engine::Owner {
public:
    GameHosting(std::vector<kit::Game> games, ContentStore& content, WebContent& webContent, ConnectionStatusManager& connection,
                GameIterator& loop);

    // Answers what pages ask about games.
    void Serve(PageHost& pages);
    // None if the program has no such game.
    const kit::Game* FindGame(std::string_view id) const;

    const std::vector<kit::Game> games; // the built-in and the in-app ones
    ContentStore& content;
    ConnectionStatusManager& connection;
    // For the popup that a game asks for; each may stay empty.
    std::shared_ptr<common::ISoundPlayer> popupSounds;
    std::shared_ptr<common::IAnalyticsDelegate> popupAnalytics;

    WebGlGameDataSaver saver;
    WebGLGameStatuses statuses;
    DownloaderWebGlGame downloader;
    WebGlGameJsText wrapper;
    AddressablesManager addressables;
    GameIteratorManager session;
};

void AddHostingComponents(engine::Components& components);

}
