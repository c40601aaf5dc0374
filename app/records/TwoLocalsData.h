// A text in both languages of the app. In a file: { "Eng": "…", "Rus": "…" }.
#pragma once
#include "app/records/Language.h"

namespace engine {
class JsonMembers;
class SettingList;
}

namespace app {

struct TwoLocalsData {
    // English, and a warning, for what is no language.
    const std::string& GetLocalizedItem(Language language) const;

    std::string Eng, Rus;
    void Describe(engine::JsonMembers& members);
    void Settings(engine::SettingList& list);
};

}
