// The child as an in-app game meets it under the test host: as in the app, but told by the start record.
// Besides "childAge" and "language" these game parameters count:
//
//     stage=N, level=N      begin there, past the tutorial; levels count from 1
//     tutorialDay=true      the reading game's first day
//     account=false         no key is given
//     sessionSeconds=N      in place of the usual two minutes
#pragma once
#include "kit/minigame/IProgressProvider.h"

namespace kit {

// Null if the app has none packaged. The language is "rus" or "eng".
engine::Json PackagedConfig(ContentType kind, const std::string& language);

// The configuration is the one that the app has packaged, unless one is given. `progress` is JSON, or empty.
std::shared_ptr<IProgressProvider> MakeTestProvider(const std::string& gameId, const engine::Json& record,
                                                    const std::optional<engine::Json>& config, const std::string& progress);

}
