/*
 * Names the JSON members of three unrelated answers: quest versions, translations and asset
 * addresses. Translations nest two maps, from a key set's name to its record and from a text's key
 * to the text.
 */
#include "app/wire/views/ServiceViews.h"

using namespace engine;

namespace app::views {

void EmrysQuestVersionsInfo::Describe(JsonMembers& members) {
    members("questId", QuestId);
    members("buildInVersion", BuildInVersion);
    members("minVersion", MinVersion);
    members("latestVersion", LatestVersion);
}

void EmrysQuestInfoResponse::Describe(JsonMembers& members) {
    members("versions", Versions);
}

void KeySetDto::Describe(JsonMembers& members) {
    members("translations", Translations);
}

void TranslationDto::Describe(JsonMembers& members) {
    members("keysets", Keysets);
}

void AssetScannerResponse::Describe(JsonMembers& members) {
    members("urls", Urls);
}

}
