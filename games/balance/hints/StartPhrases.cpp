#include "games/balance/hints/StartPhrases.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace kit::GameUtils;

namespace balance {

// The configuration's stages must keep to these.
static constexpr int dotsFrom = 24, mixedFrom = 48, numbersFrom = 54;

void StartPhrases::ClipsWithWeight::Settings(SettingList& list) {
    list("Weight", Weight)("ClipInfos", ClipInfos);
}

void StartPhrases::Settings(SettingList& list) {
    list("StageSpecificWeight", StageSpecificWeight)("CommonPhrases", CommonPhrases);
    list("StageSpecificPhrasesShapes", StageSpecificPhrasesShapes)("StageSpecificPhrasesDots", StageSpecificPhrasesDots);
    list("StageSpecificPhrasesNumbers", StageSpecificPhrasesNumbers);
}

const std::vector<Phrase>& StartPhrases::GetStartPhrasesByStage(int stage) const {
    if (stage < dotsFrom) return StageSpecificPhrasesShapes;
    return stage < mixedFrom || (stage < numbersFrom && RandomBool()) ? StageSpecificPhrasesDots : StageSpecificPhrasesNumbers;
}

Phrase StartPhrases::GetRandomStartPhrase(int stage) const {
    int total = StageSpecificWeight;
    for (const ClipsWithWeight& group : CommonPhrases) total += group.Weight;
    int drawn = RandomInteger(0, std::max(total, 1));
    for (const ClipsWithWeight& group : CommonPhrases)
        if ((drawn -= group.Weight) < 0) return ArrayRandom(group.ClipInfos);
    return ArrayRandom(GetStartPhrasesByStage(stage));
}

}
