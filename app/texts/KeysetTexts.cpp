/*
 * Merges keysets into one, builds a localizer for the chosen language from it and hands that to
 * LocalizationProvider together with a function that logs errors. If the merged keyset is refused,
 * the reason is logged and Setup is not called.
 */
#include "app/texts/KeysetTexts.h"
#include "app/texts/BasicLocalizer.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "common/services/LocalizationProvider.h"
#include "engine/scene/Resources.h"

using namespace engine;
using namespace common;

namespace app {

// A text that nobody has translated yet is better shown in Russian than as its key.
static Json WithEnglish(Json item) {
    // The item came by value, so the addition does not reach the keyset it was taken from. An
    // English entry that is there stays, whatever it holds.
    Json* translations = item.Find("translations");
    if (translations && !translations->Find("en") && translations->Find("ru")) translations->Set("en", (*translations)["ru"]);
    return item;
}

// Earlier keysets win: a name already in the set drops the later item. Keyset::From refuses a name
// that comes twice, so keysets that share keys must pass through here first.
static Json Joined(const std::vector<Json>& keysets) {
    std::set<std::string> names;
    Json::List items;
    for (const Json& keyset : keysets)
        for (const Json& item : keyset["items"].Items())
            if (names.insert(item["name"].AsText()).second) items.push_back(WithEnglish(item));
    return Json::Members{{"items", items}};
}

void SetUpKeysetTexts(Language language) {
    Resources packaged({"app/resources", "common/resources"});
    std::vector<Json> keysets;
    // A keyset that does not load is left out, and the other still serves.
    for (const char* path : {"tile-catalog", "CommonPopups/keyset"})
        if (const auto file = packaged.Load<JsonFile>(path)) keysets.push_back(*file->json);
    SetUpKeysetTexts(language, keysets);
}

void SetUpKeysetTexts(Language language, const std::vector<Json>& keysets) {
    const auto logError = [](const std::string& error) { DebugTarv::LogError(DebugTag::Localization, error); };
    const auto localizer = BasicLocalizer::FromJobject(Joined(keysets), language == Language::Rus ? "ru" : "en");
    if (localizer) LocalizationProvider::Setup(*localizer, logError);
    else logError("[SetUpKeysetTexts] " + localizer.Why());
}

}
