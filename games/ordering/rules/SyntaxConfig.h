// The game's static configuration ("syntax"): levels of five kinds, which of their stars fly out, colours and sizes.
// An "object id" is a star's place in its level, from 1.
#pragma once
#include "kit/content/StaticConfig.h"

namespace ordering {

NAMED_ENUM(FlowingType, Complicated, Regular, Simple);
NAMED_ENUM(LevelType, Examples, Inequalities, Numbers, Points, Sizes);

struct SyntaxFlowingConfigBase {
    static engine::JsonFamily<SyntaxFlowingConfigBase> Family();
    virtual ~SyntaxFlowingConfigBase() = default;
    virtual void Describe(engine::JsonMembers&) {}
};

// The stars that were swapped between dots and numerals fly out, or the others.
struct SyntaxFlowingConfigComplicated : SyntaxFlowingConfigBase {
    void Describe(engine::JsonMembers& members) override;

    bool FlowingIsSwapped = false;
};

// Stars by chance: any, or every other one, or a run of neighbours and some apart.
struct SyntaxFlowingConfigRegular : SyntaxFlowingConfigBase {
    void Describe(engine::JsonMembers& members) override;

    bool NearestRandom = false;
    int RandomFlowingStarCountMax = 0, NearestFlowingStarCount = 0;
};

struct SyntaxFlowingConfigSimple : SyntaxFlowingConfigBase {
    void Describe(engine::JsonMembers& members) override;

    std::vector<int> FlowingObjectIds;
};

struct SyntaxStarConfigSizes {
    void Describe(engine::JsonMembers& members);

    int Size = 0; // 0: one of the list
    std::vector<int> RandomSizeIds;
    int GreaterObjectId = 0;
};

// A star's amount is that of an earlier one plus Term2; or else one of its list; or else its Size.
struct SyntaxStarConfigCounted {
    void Describe(engine::JsonMembers& members, std::string_view listName);

    int Size = 0, ObjectIdTerm1 = 0, Term2 = 0;
    std::vector<int> RandomAmounts;
};

struct SyntaxStarConfigPoints : SyntaxStarConfigCounted {
    void Describe(engine::JsonMembers& members) { SyntaxStarConfigCounted::Describe(members, "RandomPointIds"); }
};

struct SyntaxStarConfigNumbers : SyntaxStarConfigCounted {
    void Describe(engine::JsonMembers& members) { SyntaxStarConfigCounted::Describe(members, "RandomNumbers"); }
};

struct SyntaxStarConfigInequalities {
    void Describe(engine::JsonMembers& members);

    int Size = 0;
    std::string Text; // a sign; empty for a term
};

struct SyntaxStarConfigExamples : SyntaxStarConfigInequalities {
    void Describe(engine::JsonMembers& members);

    bool IsResult = false;
};

struct SyntaxLevelConfigBase {
    static engine::JsonFamily<SyntaxLevelConfigBase> Family();
    virtual ~SyntaxLevelConfigBase() = default;
    virtual void Describe(engine::JsonMembers& members);

    int Stage = 0;
    std::shared_ptr<SyntaxFlowingConfigBase> FlowingConfig;
};

struct SyntaxLevelConfigSizes : SyntaxLevelConfigBase {
    void Describe(engine::JsonMembers& members) override;

    std::vector<SyntaxStarConfigSizes> StarConfigs;
};

// Some of its stars may be swapped between dots and numerals; they are chosen like regular flowing stars.
struct SyntaxLevelConfigCounted : SyntaxLevelConfigBase {
    void Describe(engine::JsonMembers& members) override;

    bool NearestRandom = false;
    int RandomSwapStarCountMax = 0, NearestSwapStarCount = 0;
};

struct SyntaxLevelConfigPoints : SyntaxLevelConfigCounted {
    void Describe(engine::JsonMembers& members) override;

    bool SwapToNumbers = false;
    std::vector<SyntaxStarConfigPoints> StarConfigs;
};

struct SyntaxLevelConfigNumbers : SyntaxLevelConfigCounted {
    void Describe(engine::JsonMembers& members) override;

    bool SwapToPoints = false;
    std::vector<SyntaxStarConfigNumbers> StarConfigs;
};

struct SyntaxLevelConfigExamples : SyntaxLevelConfigBase {
    void Describe(engine::JsonMembers& members) override;

    std::vector<SyntaxStarConfigExamples> StarConfigs;
    int MaxPointCount = 0, MaxFigure = 0; // terms stay below them; MaxFigure -1 shows no numerals
    std::vector<int> ObjectIdsForSum;
    bool LessEqual = false; // a sum below FigureForEquality; otherwise a difference of that at least
    int FigureForEquality = 0;
};

struct SyntaxLevelConfigInequalities : SyntaxLevelConfigBase {
    void Describe(engine::JsonMembers& members) override;

    int MaxRandomPointCount = 0, MaxRandomNumberCount = 0, MaxRandomSizeCount = 0;
    bool Less = false;
    std::vector<SyntaxStarConfigInequalities> StarConfigs;
};

struct SyntaxColorData {
    void Describe(engine::JsonMembers& members);

    std::string StartColorHex, EndColorHex, TextColorHex;
};

struct SyntaxConfig : kit::IStaticConfig {
    void Describe(engine::JsonMembers& members);
    // 0 without levels.
    int GetLastStage() const override;

    std::vector<SyntaxColorData> ColorDatas;
    std::vector<std::vector<int>> AccordancePointToSizes;  // from one dot
    std::vector<std::vector<int>> AccordanceNumberToSizes; // from the number 0
    std::vector<std::shared_ptr<SyntaxLevelConfigBase>> Levels;
    int ErrorHandlingLevelMistakeCountMax = 0;
    std::vector<kit::AgeCategoryStartLevel> AgeCategoryStartLevels; // these count from 1
};

}
