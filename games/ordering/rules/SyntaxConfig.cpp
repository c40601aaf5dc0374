/*
 * Ties the JSON form of the configuration to the structs that hold it. SyntaxConfig::Describe is
 * the root: from it the levels and colours are reached, and a level's own Describe goes on to its
 * stars and its FlowingConfig. Where a field points to a base, that base's Family picks the
 * concrete struct by a type member. A struct that extends another calls its Describe first, so
 * shared members are named in one place. The quoted names are the data format: renaming one breaks
 * existing data, renaming a field does not.
 */
#include "games/ordering/rules/SyntaxConfig.h"

using namespace engine;

namespace ordering {

// The value of "FlowingType" decides which struct is made, so a new kind needs both its enum value
// and an entry here.
JsonFamily<SyntaxFlowingConfigBase> SyntaxFlowingConfigBase::Family() {
    return JsonFamily<SyntaxFlowingConfigBase>("FlowingType")
        .Add<SyntaxFlowingConfigComplicated>(FlowingType::Complicated)
        .Add<SyntaxFlowingConfigRegular>(FlowingType::Regular)
        .Add<SyntaxFlowingConfigSimple>(FlowingType::Simple);
}

JsonFamily<SyntaxLevelConfigBase> SyntaxLevelConfigBase::Family() {
    return JsonFamily<SyntaxLevelConfigBase>("LevelType")
        .Add<SyntaxLevelConfigExamples>(LevelType::Examples)
        .Add<SyntaxLevelConfigInequalities>(LevelType::Inequalities)
        .Add<SyntaxLevelConfigNumbers>(LevelType::Numbers)
        .Add<SyntaxLevelConfigPoints>(LevelType::Points)
        .Add<SyntaxLevelConfigSizes>(LevelType::Sizes);
}

void SyntaxFlowingConfigComplicated::Describe(JsonMembers& members) {
    members("FlowingIsSwapped", FlowingIsSwapped);
}

void SyntaxFlowingConfigRegular::Describe(JsonMembers& members) {
    members("NearestRandom", NearestRandom);
    // A missing count becomes -1, while an object built in code keeps the field's initial 0, so
    // readers of this struct can meet either.
    members("RandomFlowingStarCountMax", RandomFlowingStarCountMax).Default(-1);
    members("NearestFlowingStarCount", NearestFlowingStarCount).Default(-1);
}

void SyntaxFlowingConfigSimple::Describe(JsonMembers& members) {
    members("FlowingObjectIds", FlowingObjectIds);
}

void SyntaxStarConfigSizes::Describe(JsonMembers& members) {
    members("Size", Size);
    // An empty list is the default and is left out when written.
    members("RandomSizeIds", RandomSizeIds).Default({}).OmitDefault();
    members("GreaterObjectId", GreaterObjectId);
}

void SyntaxStarConfigCounted::Describe(JsonMembers& members, std::string_view listName) {
    members("Size", Size);
    // The caller names the list: points pass RandomPointIds and numbers RandomNumbers, yet both
    // fill this one field.
    members(listName, RandomAmounts).Default({}).OmitDefault();
    members("ObjectIdTerm1", ObjectIdTerm1).Default(1);
    members("Term2", Term2);
}

void SyntaxStarConfigInequalities::Describe(JsonMembers& members) {
    members("Size", Size);
    members("Text", Text).Default("");
}

void SyntaxStarConfigExamples::Describe(JsonMembers& members) {
    // This Describe is not virtual, so the base's has to be called by name; without the call, Size
    // and Text would be lost.
    SyntaxStarConfigInequalities::Describe(members);
    members("IsResult", IsResult);
}

void SyntaxLevelConfigBase::Describe(JsonMembers& members) {
    members("Stage", Stage);
    members("FlowingConfig", FlowingConfig);
}

void SyntaxLevelConfigSizes::Describe(JsonMembers& members) {
    SyntaxLevelConfigBase::Describe(members);
    members("StarConfigs", StarConfigs);
}

void SyntaxLevelConfigCounted::Describe(JsonMembers& members) {
    SyntaxLevelConfigBase::Describe(members);
    members("NearestRandom", NearestRandom);
    members("RandomSwapStarCountMax", RandomSwapStarCountMax).Default(-1);
    members("NearestSwapStarCount", NearestSwapStarCount).Default(-1);
}

void SyntaxLevelConfigPoints::Describe(JsonMembers& members) {
    SyntaxLevelConfigCounted::Describe(members);
    members("SwapToNumbers", SwapToNumbers);
    members("StarConfigs", StarConfigs);
}

void SyntaxLevelConfigNumbers::Describe(JsonMembers& members) {
    SyntaxLevelConfigCounted::Describe(members);
    members("SwapToPoints", SwapToPoints);
    members("StarConfigs", StarConfigs);
}

void SyntaxLevelConfigExamples::Describe(JsonMembers& members) {
    SyntaxLevelConfigBase::Describe(members);
    members("StarConfigs", StarConfigs);
    members("MaxPointCount", MaxPointCount);
    // Missing means -1, so a level shows numerals only if its data gives a limit.
    members("MaxFigure", MaxFigure).Default(-1);
    members("ObjectIdsForSum", ObjectIdsForSum);
    members("LessEqual", LessEqual);
    members("FigureForEquality", FigureForEquality);
}

void SyntaxLevelConfigInequalities::Describe(JsonMembers& members) {
    SyntaxLevelConfigBase::Describe(members);
    members("MaxRandomPointCount", MaxRandomPointCount);
    members("MaxRandomNumberCount", MaxRandomNumberCount);
    members("MaxRandomSizeCount", MaxRandomSizeCount);
    members("Less", Less);
    members("StarConfigs", StarConfigs);
}

void SyntaxColorData::Describe(JsonMembers& members) {
    members("StartColorHex", StartColorHex);
    members("EndColorHex", EndColorHex);
    members("TextColorHex", TextColorHex);
}

void SyntaxConfig::Describe(JsonMembers& members) {
    members("ColorDatas", ColorDatas);
    members("AccordancePointToSizes", AccordancePointToSizes);
    members("AccordanceNumberToSizes", AccordanceNumberToSizes);
    members("Levels", Levels);
    members("ErrorHandlingLevelMistakeCountMax", ErrorHandlingLevelMistakeCountMax);
    members("AgeCategoryStartLevels", AgeCategoryStartLevels);
}

// Takes the highest Stage wherever it stands in the list and skips null levels: stages 3, 7 and 5
// give 7. Starting from 0, the result does not go below that even if the stages are negative.
int SyntaxConfig::GetLastStage() const {
    int last = 0;
    for (const auto& level : Levels)
        if (level) last = std::max(last, level->Stage);
    return last;
}

}
