// Where the catalog and the migration of stored credentials report to the analytics listener. Any thread may raise.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/SharedEvent.h"

namespace app {

namespace CatalogAnalyticsEvents {

inline engine::SharedEvent<> TileCatalogShown;
// The game's id, whether it is active, its parameters as a text, and the gamer.
inline engine::SharedEvent<const std::string&, bool, const std::string&, const std::string&> MinigameTapped;

inline void RaiseTileCatalogShownEvent() {
    TileCatalogShown.Raise();
}
void RaiseMinigameTapped(const std::string& type, const common::EventParameters& gameParams);
std::string GetGamerValue(const common::EventParameters& gameParams);

}

namespace KeyChainMigrationAnalytics {

inline engine::SharedEvent<const std::string&, const common::EventParameters&> LogEvent;

inline void Send(const std::string& msg) {
    LogEvent.Raise("KeyChainMigration", {{"Msg", msg}});
}

}

}
