/*
 * Binds the members of the configuration to their JSON keys, and answers which stages and age
 * ranges it holds. Family picks the type of a stage by its StageType, and both derived types call
 * the base Describe first, so that Stage and NegativeWeightsChance are bound for either. The first
 * and last stage are worked out anew on each call, and so follow changes to StagesConfigs.
 */
#include "games/balance/rules/FunnyMathConfig.h"
#include <set>

using namespace engine;

namespace balance {

namespace {

// The set sorts the numbers and drops repeated ones: 7, 3, 3 becomes 3, 7. Null entries are passed
// over, and without stages a single 0 is put in, so that both ends can be read.
std::set<int> StagesOf(const FunnyMathConfig& config) {
    std::set<int> stages;
    for (const auto& stage : config.StagesConfigs)
        if (stage) stages.insert(stage->Stage);
    return stages.empty() ? std::set{0} : stages;
}

}

// A further kind of stage has to be added here before it can be chosen by its StageType.
JsonFamily<FunnyMathStageConfigBase> FunnyMathStageConfigBase::Family() {
    return JsonFamily<FunnyMathStageConfigBase>("StageType")
        .Add<FunnyMathStageConfigShapes>(StageType::Shapes)
        .Add<FunnyMathStageConfigNumbers>(StageType::Numbers);
}

void FunnyMathStageConfigBase::Describe(JsonMembers& members) {
    members("Stage", Stage);
    members("NegativeWeightsChance", NegativeWeightsChance);
}

void FunnyMathStageConfigNumbers::ObjectConfig::Describe(JsonMembers& members) {
    members("IsDot", IsDot);
    members("RandomValues", RandomValues);
    members("ExcludeValues", ExcludeValues);
}

void FunnyMathStageConfigNumbers::Describe(JsonMembers& members) {
    FunnyMathStageConfigBase::Describe(members);
    members("IsSorter", IsSorter);
    // These defaults repeat the initial values in the struct, so the two should be changed
    // together.
    members("PlatformsCount", PlatformsCount).Default(1);
    members("PlatformMaxValue", PlatformMaxValue).Default(15);
    members("IsDotsInSign", IsDotsInSign);
    members("ObjectConfigs", ObjectConfigs);
}

void FunnyMathStageConfigShapes::ObjectConfig::Describe(JsonMembers& members) {
    members("FullRandomShapes", FullRandomShapes);
    // Places count from 1, so -1 names no object and the rule does not apply. The same holds for
    // the other Repeat members.
    members("RepeatShape", RepeatShape).Default(-1);
    members("ExcludeShapes", ExcludeShapes);
    members("RandomShapesIds", RandomShapesIds);
    members("FullRandomColors", FullRandomColors);
    members("RepeatColor", RepeatColor).Default(-1);
    members("ExcludeColors", ExcludeColors);
    members("RandomColors", RandomColors, kit::ColorListConverter::Read, kit::ColorListConverter::Write);
    members("RepeatColorCode", RepeatColorCode).Default(-1);
    members("ExcludeBrightnesses", ExcludeBrightnesses);
    members("RepeatSize", RepeatSize).Default(-1);
    members("ExcludeSizes", ExcludeSizes);
    members("RandomSizes", RandomSizes);
}

void FunnyMathStageConfigShapes::Describe(JsonMembers& members) {
    FunnyMathStageConfigBase::Describe(members);
    members("AttributesInSign", AttributesInSign);
    members("ObjectConfigs", ObjectConfigs);
}

void ColorInfo::Describe(JsonMembers& members) {
    members("Brightness", Brightness);
    members("Code", Code);
    members("Hex", Hex);
}

void FunnyMathGlobalSettingsConfig::Describe(JsonMembers& members) {
    members("MaxDotsInSign", MaxDotsInSign);
    members("AllowErrorsCount", AllowErrorsCount);
}

void FunnyMathAgesConfig::LevelsCount::Describe(JsonMembers& members) {
    members("AgeCategory", AgeCategory).ByName();
    members("Count", Count);
}

void FunnyMathAgesConfig::StageDiapason::Describe(JsonMembers& members) {
    members("StartStage", StartStage);
    members("EndStage", EndStage);
    members("TargetAgeCategory", TargetAgeCategory).ByName();
    members("LevelsCounts", LevelsCounts);
}

void FunnyMathAgesConfig::Describe(JsonMembers& members) {
    members("StageDiapasons", StageDiapasons);
}

// Both ends belong to a range, and where ranges overlap, the earlier in the list wins. With 1 to
// 10 and 11 to 20, stage 10 gives the first. The pointer leads into StageDiapasons and holds only
// until that list changes.
const FunnyMathAgesConfig::StageDiapason* FunnyMathAgesConfig::Holding(int stage) const {
    for (const StageDiapason& range : StageDiapasons)
        if (range.StartStage <= stage && stage <= range.EndStage) return &range;
    return nullptr;
}

// Only an exact start counts: with the ranges 1 to 10 and 11 to 20, stage 11 finds the second and
// stage 12 finds none.
const FunnyMathAgesConfig::StageDiapason* FunnyMathAgesConfig::StartingAt(int stage) const {
    const auto found = std::ranges::find(StageDiapasons, stage, &StageDiapason::StartStage);
    return found == StageDiapasons.end() ? nullptr : &*found;
}

void FunnyMathConfig::Describe(JsonMembers& members) {
    members("GlobalSettingsConfig", GlobalSettingsConfig);
    members("StagesConfigs", StagesConfigs);
    members("ColorInfos", ColorInfos);
    members("AgesConfig", AgesConfig);
}

int FunnyMathConfig::GetFirstStage() const {
    // The number is copied out before the temporary set is destroyed.
    return *StagesOf(*this).begin();
}

int FunnyMathConfig::GetLastStage() const {
    return *StagesOf(*this).rbegin();
}

}
