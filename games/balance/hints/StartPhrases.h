// What is said when a level begins: a phrase for the kind of stage, or one that fits any.
#pragma once
#include "games/shared/lessons/Phrase.h"

namespace engine {
class SettingList;
}

namespace balance {

using shared::Phrase;

struct StartPhrases {
    struct ClipsWithWeight {
        void Settings(engine::SettingList& list);

        int Weight = 0;
        std::vector<Phrase> ClipInfos;
    };

    void Settings(engine::SettingList& list);
    // Empty if the group that is drawn holds none.
    Phrase GetRandomStartPhrase(int stage) const;

    int StageSpecificWeight = 1;
    std::vector<Phrase> StageSpecificPhrasesShapes, StageSpecificPhrasesDots, StageSpecificPhrasesNumbers;
    std::vector<ClipsWithWeight> CommonPhrases;

private:
    const std::vector<Phrase>& GetStartPhrasesByStage(int stage) const;
};

}
