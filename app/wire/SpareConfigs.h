// Static configurations that the back end may send, and that no game of this app reads.
#pragma once
#include "kit/content/MiniGameProgress.h"
#include "kit/content/PackedLists.h"
#include "kit/content/StaticConfig.h"

namespace app {

// The smiles game.

struct SmilesMedusaCountConfig {
    common::AgeCategoryV2_0 AgeCategory{};
    int MedusaCountMin = 0, MedusaCountMax = 0;
    void Describe(engine::JsonMembers& members);
};

// The bounds for tries belong to the whole stage, while the medusa counts are listed by age
// category.
struct SmilesStageConfig01 {
    int TryCountMin = 0, TryCountMax = 0;
    std::vector<SmilesMedusaCountConfig> MedusaCountConfigs;
    void Describe(engine::JsonMembers& members);
};

struct SmilesStageConfig02 {
    int HappyMedusaCountMin = 0, HappyMedusaCountMax = 0;
    std::vector<SmilesMedusaCountConfig> MedusaCountConfigs;
    void Describe(engine::JsonMembers& members);
};

struct SmilesStageConfig03 {
    float ShowDelay = 0;
    std::vector<SmilesMedusaCountConfig> MedusaCountConfigs;
    void Describe(engine::JsonMembers& members);
};

// Common face of the kinds of smiles game, so that one list can hold stages of different types.
// Describe is pure, so a kind has to list its own members; the GameType member comes from Family
// and not from there.
struct SmileGameTypeConfigBase {
    static engine::JsonFamily<SmileGameTypeConfigBase> Family();
    virtual ~SmileGameTypeConfigBase() = default;
    virtual int GetStageCount() const = 0;
    virtual void Describe(engine::JsonMembers& members) = 0;
};

// The mask parameter has no name and no use in the body, but it keeps the types apart. Tutorial
// and Type01 both have stages of SmilesStageConfig01, so without it they would be one and the same
// class, and Family could not pair each with its own value.
template <kit::SmilesGameTypeMask, class Stage> struct SmileGameTypeConfig : SmileGameTypeConfigBase {
    int GetStageCount() const override { return int(StageConfigs.size()); }

    std::vector<Stage> StageConfigs;
    void Describe(engine::JsonMembers& members) override { members("StageConfigs", StageConfigs); }
};

using SmilesGameTypeTutorial = SmileGameTypeConfig<kit::SmilesGameTypeMask::Tutorial, SmilesStageConfig01>;
using SmileGameTypeConfig01 = SmileGameTypeConfig<kit::SmilesGameTypeMask::Type01, SmilesStageConfig01>;
using SmileGameTypeConfig02 = SmileGameTypeConfig<kit::SmilesGameTypeMask::Type02, SmilesStageConfig02>;
using SmileGameTypeConfig03 = SmileGameTypeConfig<kit::SmilesGameTypeMask::Type03, SmilesStageConfig03>;

// Its stages lie with its kinds of game, so it has no last one.
struct SmilesConfig {
    // Pointers, because the elements are of different classes behind one base. Copying a
    // SmilesConfig copies the pointers, so both copies share the same game types.
    std::vector<std::shared_ptr<SmileGameTypeConfigBase>> GameTypeConfigs;
    void Describe(engine::JsonMembers& members);
};

// The constructor. The game of that name brings levels of its own.

struct ConstructorLevelConfig {
    struct AudioData {
        std::vector<std::string> VoicesStart, VoicesEnd;
        void Describe(engine::JsonMembers& members);
    };

    // The stage's number, which is independent of its place in the list; GetLastStage compares
    // these numbers.
    int Stage = 0;
    // Held as a list in memory but written as a single packed text, as is SlotLinks.
    std::vector<engine::Vector> SlotCoords;
    std::vector<kit::LinkData> SlotLinks;
    // A level may come without sounds of its own; test this before reading the voices.
    std::optional<AudioData> Audio;
    void Describe(engine::JsonMembers& members);
};

// Offers its highest stage through the IStaticConfig interface, which SmilesConfig does not
// implement.
struct ConstructorConfig : kit::IStaticConfig {
    int GetLastStage() const override;

    std::vector<kit::AgeCategoryStartLevel> AgeCategoryStartLevels;
    std::vector<ConstructorLevelConfig> Stages;
    std::vector<std::string> VoicesMiddle, VoicesTutorial;
    std::optional<std::string> SfxUnpin, SfxPin, Music;
    void Describe(engine::JsonMembers& members);
};

using Constructor2Config = ConstructorConfig;

// Videos that teach, each with the condition under which it is shown.

NAMED_ENUM(ConditionType, OldUser, StagesCompleted, DayNumberReached);

// The base of the conditions, told apart by their class. Describe has an empty body rather than
// being pure, so a condition without data need not override it.
struct Condition {
    static engine::JsonFamily<Condition> Family();
    virtual ~Condition() = default;
    virtual void Describe(engine::JsonMembers&) {}
};

// Has no data: its JSON is just the type, as in { "Type": "OldUser" }.
struct ConditionOldUser : Condition {};

// Pairs one kind of content with a stage number; ConditionStagesCompleted holds a list of such
// pairs.
struct MinStageOfContent {
    kit::ContentType ContentType{};
    int MinStage = 0;
    void Describe(engine::JsonMembers& members);
};

struct ConditionStagesCompleted : Condition {
    std::vector<MinStageOfContent> Stages;
    void Describe(engine::JsonMembers& members) override { members("Stages", Stages); }
};

// Written with its number beside the type, for example { "Type": "DayNumberReached", "DayNumber":
// 3 }.
struct ConditionDayNumberReached : Condition {
    int DayNumber = 0;
    void Describe(engine::JsonMembers& members) override { members("DayNumber", DayNumber); }
};

struct VideoConfig {
    // Null until one is set, so check it before use. The app:: prefix is needed as the member
    // hides the type's name, and copies of a VideoConfig share the condition.
    std::shared_ptr<app::Condition> Condition;
    int Id = 0, VimeoId = 0;
    std::optional<std::string> Name;
    void Describe(engine::JsonMembers& members);
};

// Groups videos under one age category. Nothing here keeps a category from appearing twice in
// VideosByAge.
struct VideosByAgeConfig {
    common::AgeCategoryV2_0 AgeCategory{};
    std::vector<VideoConfig> Videos;
    void Describe(engine::JsonMembers& members);
};

struct EducationVideosConfig {
    std::vector<VideosByAgeConfig> VideosByAge;
    void Describe(engine::JsonMembers& members);
};

}
