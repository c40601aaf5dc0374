/*
 * Finds the table for the app's own screens and passes it to LocalizationUI, which keeps it. A
 * cached download goes before the packaged table, and the language matters just for the packaged
 * one.
 */
#include "app/texts/LocalizationSystem.h"
#include "app/texts/CachedTextData.h"
#include "app/texts/LocalizationUI.h"
#include "engine/scene/Resources.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app {

void LocalizationSystem::LoadExistingText(Language language) {
    const std::optional<TextConfig> cached = CachedTextData::Instance().GetData();
    LocalizationUI::SetData(cached ? cached : LocalTextDatabase::GetData(language));
}

void LocalizationSystem::SetTextData(TextConfig data) {
    LocalizationUI::SetData(std::move(data));
}

std::optional<TextConfig> LocalTextDatabase::GetData(Language language) {
    Resources packaged({"app/resources"});
    const auto database = packaged.Load<JsonFile>("Localization/LocalTextDatabase");
    if (!database) throw std::runtime_error("Localization/LocalTextDatabase is missing");
    for (const Json& item : (*database->json)["_items"].Items())
        if (item["Language"].AsText() == NameOf(language))
            return ReadTextConfig(packaged.Text(item["TextAsset"].AsText()).value_or(""));
    // No entry names this language. LoadExistingText passes the none on, and LocalizationUI then
    // answers from an empty table.
    return std::nullopt;
}

Language DeviceLanguageFetcher::FetchDeviceLanguage() {
    // The first variable that is set and not empty decides, and later ones are not asked:
    // LANGUAGE=de with LANG=ru_RU.UTF-8 gives English.
    for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value)
            return std::string_view(value).starts_with("ru") ? Language::Rus : Language::Eng;
    return Language::Eng;
}

}
