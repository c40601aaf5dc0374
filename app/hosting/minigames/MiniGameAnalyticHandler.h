// The analytics events of one run of an in-app game, and of its win screen.
#pragma once
#include "app/records/MiniGameType.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"
#include "engine/flow/Ref.h"

namespace kit {
class MiniGameBase;
}

namespace app {

class MiniGameAnalyticHandler : public engine::Owner {
public:
    // With the event's name and its parameters.
    static inline engine::Event<const std::string&, const common::EventParameters&> SendContentGameAction, SendVictoryEvent;

    MiniGameAnalyticHandler(engine::Ref<kit::MiniGameBase> game, MiniGameType type);

    void Start() const { RaiseContentGameEvent("Start"); }
    void Stop() const { RaiseContentGameEvent("Finished"); }
    // The child has pressed back.
    void Skipped() const { victoryShown ? RaiseVictoryEvent("Exit") : RaiseContentGameEvent("Exit"); }

private:
    void RaiseContentGameEvent(const char* action) const;
    void RaiseVictoryEvent(const char* action) const;
    void ReportOnce(engine::Event<>& event, const char* action);

    engine::Ref<kit::MiniGameBase> game;
    MiniGameType type;
    bool victoryShown = false;
};

}
