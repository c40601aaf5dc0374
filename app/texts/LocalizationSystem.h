// Chooses the table that LocalizationUI answers from. It outlasts the app's restarts.
#pragma once
#include "app/records/Language.h"
#include "app/texts/TextConfig.h"

namespace app {

namespace LocalizationSystem {
// The cached table if there is one, whatever its language; else the packaged one. Throws if the app's package is broken.
void LoadExistingText(Language language);
void SetTextData(TextConfig data);
}

// The packaged tables, listed in app/resources/Localization/LocalTextDatabase.json.
namespace LocalTextDatabase {
std::optional<TextConfig> GetData(Language language);
}

namespace DeviceLanguageFetcher {
// Russian on a Russian desktop, English on all others.
Language FetchDeviceLanguage();
}

}
