// What a child may be interested in: the ids, their names, and the text in which a choice is stored.
#pragma once
#include <string>
#include <vector>

namespace app::ChildInterestsHelper {

using Ids = std::vector<std::string>;

inline const Ids ChildInterests{"Drawing",       "Dancing", "Animals",    "Music",    "Sport",
                                "Communication", "Walking", "FairyTales", "Creation", "Adventure"};

inline Ids DefaultInterests() {
    return {"Drawing"};
}

std::string GetLocalizedInterest(const std::string& id);
std::vector<std::string> GetLocalizationInterest(const Ids& ids);

std::string PrepareInterestsToPlayerPrefs(const Ids& ids);
// The known ones, each once.
Ids ExtractedInterestsFromPlayerPrefs(std::string_view text);

}
