// The services that only some views have. Those of web games claim every message, so nothing of theirs is logged as unhandled.
#pragma once
#include "app/messages/services/ServiceBase.h"
#include "engine/flow/Event.h"

namespace app {

// The page is set up: the game is loaded.
struct WebGlGameServiceSpecial : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// A web game that the catalog started is left, won or lost.
struct TileCatalogWebGlGameServiceSpecial : ServiceBase {
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

// For a catalog that is a page.
struct TileCatalogServiceSpecial : ServiceBase {
    static inline engine::Event<> OnTileCatalogInitialized;
    bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) override;
};

}
