#include "games/memory/GameMenu.h"
#include "engine/canvas/Button.h"
#include "engine/scene/Settings.h"
#include "games/memory/GameLoop.h"

using namespace engine;

namespace memory {

void GameMenu::Settings(SettingList& list) {
    list("nextLevel", nextLevel);
    list("prevLevel", prevLevel);
    list("restartLevel", restartLevel);
    list("game", game);
}

void GameMenu::Started() {
    nextLevel->clicked.Subscribe(*game, &GameLoop::forceNextLevel);
    prevLevel->clicked.Subscribe(*game, &GameLoop::forcePrevLevel);
    restartLevel->clicked.Subscribe(*game, &GameLoop::forceRestartLevel);
}

}
