#include "games/island/Analytics.h"
#include "games/shared/visit/Lasting.h"
#include "kit/GameProtocol.h"

using namespace engine;

namespace island {

Analytics& Analytics::Current() {
    return shared::Lasting<Analytics>();
}

void Analytics::LevelTap(int choiceCount, bool canBuild) {
    level = choiceCount;
    if (canBuild) status = "Active";
    SendEvent("LevelTap");
}

void Analytics::Victory() {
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
    screen = "GameMetaScreen";
    SendEvent("GameMetaScreenStart");
}

void Analytics::SendEvent(const std::string& name, const std::string& endType) const {
    Json properties;
    if (checkPoint != 0) properties.Set("CheckPoint", checkPoint);
    properties.Set("Level", level);
    properties.Set("GamePlayTime", 0); // the island has no rounds to time
    properties.Set("TotalGamePlayTime", 0);
    properties.Set("Status", status);
    properties.Set("Screen", screen);
    if (!endType.empty()) properties.Set("GameEndType", endType);
    kit::GameProtocol::SetGameAnalyticsProperties(properties, false);
    kit::GameProtocol::SendAnalyticsEvent(name, properties);
}

}
