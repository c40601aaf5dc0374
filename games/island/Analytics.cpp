#include "games/island/Analytics.h"
#include "games/shared/visit/Lasting.h"
#include "kit/GameProtocol.h"

using namespace engine;

namespace island {

Analytics& Analytics::Current() {
    return shared::Lasting<Analytics>();
}

void Analytics::StartGame(int number) {
    level = number;
    screen = "Game";
    checkPoint = 100;
    gameplayTime = 0;
    canCount = true;
    SendEvent("GameStart");
}

void Analytics::CountTime(float seconds) {
    if (!canCount) return;
    gameplayTime += seconds;
    totalGameplayTime += seconds;
}

void Analytics::LevelTap(int choiceCount, bool canBuild) {
    level = choiceCount;
    if (canBuild) status = "Active";
    SendEvent("LevelTap");
}

void Analytics::Victory() {
    canCount = false;
    screen = "Victory";
    checkPoint = 600;
    SendEvent("Victory");
    screen = "Game";
}

void Analytics::EndGame() {
    checkPoint = 500;
    status = "Finish";
    SendEvent("GameEnd", "Finished");
}

void Analytics::MetaEnter() {
    canCount = false;
    screen = "GameMetaScreen";
    SendEvent("GameMetaScreenStart");
}

void Analytics::SendEvent(const std::string& name, const std::string& endType) const {
    Json properties;
    if (checkPoint != 0) properties.Set("CheckPoint", checkPoint);
    properties.Set("Level", level);
    properties.Set("GamePlayTime", int(gameplayTime));
    properties.Set("TotalGamePlayTime", int(totalGameplayTime));
    properties.Set("Status", status);
    properties.Set("Screen", screen);
    if (!endType.empty()) properties.Set("GameEndType", endType);
    kit::GameProtocol::SetGameAnalyticsProperties(properties, false);
    kit::GameProtocol::SendAnalyticsEvent(name, properties);
}

}
