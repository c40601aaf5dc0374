/*
 * Picks one of two texts by language, and names both fields for JSON and for the settings list.
 */
#include "app/records/TwoLocalsData.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Settings.h"
#include "engine/storage/JsonRecord.h"

using namespace common;

namespace app {

const std::string& TwoLocalsData::GetLocalizedItem(Language language) const {
    if (language == Language::Rus) return Rus;
    // Language{} has the value 0 and lands here. The result refers to this record's own string, so
    // it must not outlive the record.
    if (language != Language::Eng)
        DebugTarv::LogWarningFormat(DebugTag::Client, "[TwoLocalsData.GetLocalizedItem] not handled Language: {0}", language);
    return Eng;
}

void TwoLocalsData::Describe(engine::JsonMembers& members) {
    members("Eng", Eng);
    members("Rus", Rus);
}

void TwoLocalsData::Settings(engine::SettingList& list) {
    list("Eng", Eng)("Rus", Rus);
}

}
