/*
 * Translates messages of web games and of a catalog page into calls on the session loop or into an
 * event.
 */
#include "app/messages/services/SpecialServices.h"
#include "app/messages/Loops.h"

namespace app {

bool WebGlGameServiceSpecial::HandleWebViewMsg(IViewItem&, const MessageBase& message, const Reply&) {
    if (message.Is<LcInitializedMessage>()) Loops::Session().gameLoaded();
    return true;
}

bool TileCatalogWebGlGameServiceSpecial::HandleWebViewMsg(IViewItem&, const MessageBase& message, const Reply&) {
    const auto* end = message.As<GameEndIncomingMessage>();
    // Leaving counts as the back button, without a result. A game end without a win counts as
    // lost.
    if (message.Is<ExitGameIncomingMessage>()) Loops::Session().backButtonPressed();
    else if (end && end->isWin) Loops::Session().gameWon();
    else if (end) Loops::Session().gameLost();
    return true;
}

bool TileCatalogServiceSpecial::HandleWebViewMsg(IViewItem&, const MessageBase& message, const Reply&) {
    // Other messages are left unclaimed, unlike in the two services above.
    if (!message.Is<LcInitializedMessage>()) return false;
    OnTileCatalogInitialized.Raise();
    return true;
}

}
