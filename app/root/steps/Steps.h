// One file a subject: the executors of its commands, and below them the function that connects it to the rest of the app.
#pragma once
#include "app/root/AppManager.h"

namespace app {

void ConnectAnalytics(AppManager& app);
void ConnectDevice(AppManager& app);
void ConnectConfig(AppManager& app);
void ConnectStoredData(AppManager& app);
void ConnectBackend(AppManager& app);
void ConnectSound(AppManager& app);
void ConnectLinks(AppManager& app);
void ConnectPush(AppManager& app);
void ConnectScreens(AppManager& app);
void ConnectAccounts(AppManager& app);
void ConnectReminders(AppManager& app);
void ConnectOnboarding(AppManager& app);
void ConnectWeb(AppManager& app);
void ConnectContent(AppManager& app);
void ConnectHosting(AppManager& app);
void ConnectCatalog(AppManager& app);
void ConnectRestart(AppManager& app);

inline void ConnectSteps(AppManager& app) {
    for (const auto connect : {ConnectAnalytics, ConnectDevice, ConnectConfig, ConnectStoredData, ConnectBackend, ConnectSound,
                               ConnectLinks, ConnectPush, ConnectScreens, ConnectAccounts, ConnectReminders, ConnectOnboarding,
                               ConnectWeb, ConnectContent, ConnectHosting, ConnectCatalog, ConnectRestart})
        connect(app);
}

// Executors that no state of the loop issues, so there is no message to answer with. Whoever needs one calls it.
// This one at each start of the scenario, once the runs are counted.
void SetupNotifications(AppManager& app);
void ForceGoToOnboarding(AppManager& app);
// Also a command. Those of whoever is signed in.
void InitDifficultyOfAllGames(AppManager& app);
// Nothing can go on by itself: a window says so, and its button starts anew, with what last led to the catalog.
void OfferRestart(AppManager& app);
// False if the wait was cancelled; the unpacking goes on.
engine::Task<bool> HandleLocalAssetsAndAwait(AppManager& app, std::vector<AssetInfo> assetInfos, engine::Cancellation cts);

}
