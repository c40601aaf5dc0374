// Opens the game that a deep link names, in place of the catalog. If the link leads to no game, the catalog is shown after all.
// Anybody can write a link, so one that names an address outside the app's content hosts leads to no game.
#pragma once
#include "app/loop/Msg.h"
#include "app/loop/session/CatalogLaunchGameMessage.h"
#include "app/loop/session/GameIterator.h"

namespace app {

struct ForcedRun {
    // `status` is for the catalog, should it come to that: then this gives false.
    bool HandleForceRunGameCommand(const std::string& command, GameConnectionStatus status) const;

    const Msgs& appLoop;
    GameIterator& sessionLoop;
    // The catalog's handler: before it returns, it has told the game-session loop which game is chosen, if it knows the id.
    std::function<void(const CatalogLaunchGameMessage&)> HandleLaunchGame;
};

}
