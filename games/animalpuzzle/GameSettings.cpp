#include "games/animalpuzzle/GameSettings.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace animalpuzzle {

void Animal::Settings(SettingList& list) {
    list("picture", picture)("face", face);
}

void LevelSettings::Settings(SettingList& list) {
    list("columns", columns)("rows", rows)("skins", skins)("amount", amount);
}

void GameSettings::Settings(SettingList& list) {
    list("levels", levels)("ELASTIC_DURATION", ELASTIC_DURATION);
}

const LevelSettings& GameSettings::getLevel(int idx) const {
    return idx < std::ssize(levels) ? levels[idx] : Random(levels);
}

void Levels::Settings(SettingList& list) {
    list("animals", animals)("settingsEasy", settingsEasy)("settingsMedium", settingsMedium)("settingsHard", settingsHard);
}

Animal Levels::AnimalOf(const std::string& skin) const {
    const auto at = animals.find(skin);
    if (at == animals.end()) throw std::out_of_range("Levels.json has no animal '" + skin + "'");
    return {at->second.picture, at->second.face, skin};
}

const GameSettings& Levels::For(std::optional<int> mapLevel, std::string_view childAge) const {
    if (mapLevel ? mapLevel == 1 : childAge == "Age_0_3" || childAge == "Age_3_4") return settingsEasy;
    if (mapLevel ? mapLevel == 2 : childAge == "Age_4_5") return settingsMedium;
    return settingsHard;
}

}
