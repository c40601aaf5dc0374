/*
 * Turns interest ids into localized names, and into stored text and back.
 */
#include "app/ui/forms/ChildInterestsHelper.h"
#include "app/texts/LocalizationUI.h"
#include "engine/base/Strings.h"

namespace app::ChildInterestsHelper {

std::string GetLocalizedInterest(const std::string& id) {
    return LocalizationUI::GetText("ChildInterest_" + id);
}

std::vector<std::string> GetLocalizationInterest(const Ids& ids) {
    std::vector<std::string> names;
    for (const std::string& id : ids) names.push_back(GetLocalizedInterest(id));
    return names;
}

std::string PrepareInterestsToPlayerPrefs(const Ids& ids) {
    // Ids are stored rather than names, so the text does not depend on the language.
    return engine::Join(ids, "/");
}

Ids ExtractedInterestsFromPlayerPrefs(std::string_view text) {
    Ids ids;
    // Empty pieces fail the first test, as no known id is empty: "Music//Cooking/Music" gives
    // Music alone.
    for (const std::string& id : engine::Split(text, "/"))
        if (std::ranges::count(ChildInterests, id) && !std::ranges::count(ids, id)) ids.push_back(id);
    return ids;
}

}
