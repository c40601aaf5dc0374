// The funnel of events that every game reports. A game derives its module from Analytics<its own properties>.
#pragma once
#include "engine/storage/JsonRecord.h"
#include "kit/AnalyticsClient.h"
#include "kit/IntegrationModules.h"
#include <set>

namespace kit {

enum class AnalyticsLevelStatus { LevelStatusBlocked, LevelStatusActive };

// Play time in whole, real seconds.
class AnalyticsTime {
public:
    std::int64_t GamePlayTime() const;
    std::int64_t TotalGamePlayTime() const { return banked + GamePlayTime(); }
    void StartNewGameLoopClock();
    void StopAndSaveTotalGameplayTime();

private:
    std::int64_t banked = 0;
    std::optional<double> loopBegan;
};

class IAnalytics : public IClientInjectable<IGameAnalyticsClient> {
public:
    void InjectClient(std::shared_ptr<IGameAnalyticsClient> client) override;

    void MetaScreenLoaded();
    void LevelTap(AnalyticsLevelStatus levelStatus);
    void GameStart(bool send);
    // A game's own checkpoints lie between 100 and 500. With `once`, each is sent once after a GameStart.
    void Achieved(int checkpoint, bool once);
    void ExitButtonTap();
    void Exit();
    void GameFinished(const std::string& gameEndType, engine::Json properties = {});
    void Victory();

    // Sends fresh times and all the game's properties first.
    void SendEvent(const std::string& eventName, const engine::Json& properties = {});
    void UpdateTime();
    engine::Json GetProperty(const std::string& name) const { return client->GetProperty(name); }

protected:
    std::shared_ptr<IGameAnalyticsClient> client;
    AnalyticsTime time;

private:
    virtual engine::Json SerializedProperties() const = 0;
    std::optional<std::set<int>> achievedCheckpoints;
};

template <class T> class Analytics : public IAnalytics {
public:
    T Properties{};

private:
    engine::Json SerializedProperties() const override { return engine::ToJson(Properties); }
};

}
