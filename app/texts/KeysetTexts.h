// The texts of the catalog and of the shared popups.
#pragma once
#include "app/records/Language.h"
#include "engine/storage/Json.h"

namespace app {

// From now on common::LocalizationProvider answers from "tile-catalog" and, where that has no such key, "CommonPopups/keyset".
void SetUpKeysetTexts(Language language);
// The same with any keysets. The first that has a key answers.
void SetUpKeysetTexts(Language language, const std::vector<engine::Json>& keysets);

}
