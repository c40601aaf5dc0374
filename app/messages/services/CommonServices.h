// The services that every view has.
#pragma once
#include "app/messages/services/ServiceBase.h"

namespace app {

struct AnalyticsService : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// Log, sounds, preferences, the token, links, permissions and the restart.
struct SystemService : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// A web game's progress, and the end of its sounds.
struct WebGlGameService : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// Launches and downloads games.
struct TileCatalogService : ServiceBase {
    // Hides the view, and tells the game-session loop before it returns. Throws, with nothing changed, for an unknown game.
    static void HandleLaunchGame(const CatalogLaunchGameMessage& launch, IViewItem* view = nullptr);
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// The handshake: "js_ready" gets "initialize", and "initialized" gets "set_visible".
struct LifecycleService : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

}
