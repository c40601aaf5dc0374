// Answers of endpoints that no command of ours asks: the voice assistant's quests, translations, and lists of assets.
#pragma once
#include "app/wire/views/ApiView.h"
#include <map>

namespace app::views {

struct EmrysQuestVersionsInfo : ApiView {
    MaybeText QuestId, BuildInVersion, MinVersion, LatestVersion;
    void Describe(engine::JsonMembers& members) override;
};

struct EmrysQuestInfoResponse : ApiView {
    MaybeList<EmrysQuestVersionsInfo> Versions;
    void Describe(engine::JsonMembers& members) override;
};

struct KeySetDto : ApiView {
    std::optional<std::map<std::string, std::string>> Translations; // by the text's key
    void Describe(engine::JsonMembers& members) override;
};

struct TranslationDto : ApiView {
    std::optional<std::map<std::string, KeySetDto>> Keysets; // by their names
    void Describe(engine::JsonMembers& members) override;
};

struct AssetScannerResponse : ApiView {
    MaybeList<std::string> Urls;
    void Describe(engine::JsonMembers& members) override;
};

}
