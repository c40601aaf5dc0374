// The game's static configuration ("math"): its stages, their colours, and which ages play which.
// Where a rule names an object, that is its place among the earlier objects of the stage, from 1.
#pragma once
#include "kit/content/PackedLists.h"
#include "kit/content/StaticConfig.h"

namespace balance {

NAMED_ENUM(StageType, Shapes, Numbers);

struct FunnyMathStageConfigBase {
    static engine::JsonFamily<FunnyMathStageConfigBase> Family();
    virtual ~FunnyMathStageConfigBase() = default;
    virtual void Describe(engine::JsonMembers& members);

    int Stage = 0;
    float NegativeWeightsChance = 0; // that bubbles press down instead of lifting
};

struct FunnyMathStageConfigNumbers : FunnyMathStageConfigBase {
    struct ObjectConfig {
        void Describe(engine::JsonMembers& members);

        bool IsDot = false;
        std::vector<int> RandomValues;
        std::vector<int> ExcludeValues; // objects whose values it must not take
    };

    void Describe(engine::JsonMembers& members) override;

    bool IsSorter = false; // a platform wants copies of one number, not a sum
    int PlatformsCount = 1, PlatformMaxValue = 15;
    bool IsDotsInSign = false;
    std::vector<ObjectConfig> ObjectConfigs;
};

struct FunnyMathStageConfigShapes : FunnyMathStageConfigBase {
    // Repeat… and Exclude… name objects.
    struct ObjectConfig {
        void Describe(engine::JsonMembers& members);

        bool FullRandomShapes = false, FullRandomColors = false;
        int RepeatShape = -1, RepeatColor = -1, RepeatColorCode = -1, RepeatSize = -1;
        std::vector<int> ExcludeShapes, ExcludeColors, ExcludeBrightnesses, ExcludeSizes;
        std::vector<int> RandomShapesIds, RandomSizes;
        std::vector<kit::BrightnessCodePair> RandomColors;
    };

    void Describe(engine::JsonMembers& members) override;

    bool AttributesInSign = false; // the sign shows shape and colour apart
    std::vector<ObjectConfig> ObjectConfigs;
};

struct ColorInfo {
    void Describe(engine::JsonMembers& members);

    int Brightness = 0; // a shade within the family
    std::string Code, Hex;
};

struct FunnyMathGlobalSettingsConfig {
    void Describe(engine::JsonMembers& members);

    int MaxDotsInSign = 0, AllowErrorsCount = 0;
};

struct FunnyMathAgesConfig {
    struct LevelsCount {
        void Describe(engine::JsonMembers& members);

        common::AgeCategoryV2_0 AgeCategory{};
        int Count = 0; // levels in each stage
    };
    struct StageDiapason {
        void Describe(engine::JsonMembers& members);

        int StartStage = 0, EndStage = 0;
        common::AgeCategoryV2_0 TargetAgeCategory{}; // who starts here
        std::vector<LevelsCount> LevelsCounts;
    };

    void Describe(engine::JsonMembers& members);
    // The first that does; none if there is none.
    const StageDiapason* Holding(int stage) const;
    const StageDiapason* StartingAt(int stage) const;

    std::vector<StageDiapason> StageDiapasons;
};

struct FunnyMathConfig : kit::IStaticConfig {
    void Describe(engine::JsonMembers& members);
    // Both are 0 without stages.
    int GetFirstStage() const;
    int GetLastStage() const override;

    FunnyMathGlobalSettingsConfig GlobalSettingsConfig;
    std::vector<std::shared_ptr<FunnyMathStageConfigBase>> StagesConfigs;
    std::vector<ColorInfo> ColorInfos;
    FunnyMathAgesConfig AgesConfig;
};

}
