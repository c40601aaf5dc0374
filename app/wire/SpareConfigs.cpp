/*
 * Ties the spare configurations to their JSON form. Two things go beyond a plain list of keys: the
 * Family functions choose a class from a type member in the JSON, and the constructor's slots pass
 * through converters that pack whole lists into one text. GetLastStage is the one piece of logic
 * over the data that was read.
 */
#include "app/wire/SpareConfigs.h"

using namespace engine;

namespace app {

void SmilesMedusaCountConfig::Describe(JsonMembers& members) {
    members("AgeCategory", AgeCategory);
    members("MedusaCountMin", MedusaCountMin);
    members("MedusaCountMax", MedusaCountMax);
}

void SmilesStageConfig01::Describe(JsonMembers& members) {
    members("TryCountMin", TryCountMin);
    members("TryCountMax", TryCountMax);
    members("MedusaCountConfigs", MedusaCountConfigs);
}

void SmilesStageConfig02::Describe(JsonMembers& members) {
    members("HappyMedusaCountMin", HappyMedusaCountMin);
    members("HappyMedusaCountMax", HappyMedusaCountMax);
    members("MedusaCountConfigs", MedusaCountConfigs);
}

void SmilesStageConfig03::Describe(JsonMembers& members) {
    members("ShowDelay", ShowDelay);
    members("MedusaCountConfigs", MedusaCountConfigs);
}

// The GameType member of an object decides which class is made for it. A new kind needs its own
// line here, and two kinds must not share a class, since each line pairs one class with one value.
JsonFamily<SmileGameTypeConfigBase> SmileGameTypeConfigBase::Family() {
    using enum kit::SmilesGameTypeMask;
    return JsonFamily<SmileGameTypeConfigBase>("GameType")
        .Add<SmilesGameTypeTutorial>(Tutorial)
        .Add<SmileGameTypeConfig01>(Type01)
        .Add<SmileGameTypeConfig02>(Type02)
        .Add<SmileGameTypeConfig03>(Type03);
}

void SmilesConfig::Describe(JsonMembers& members) {
    members("GameTypeConfigs", GameTypeConfigs);
}

void ConstructorLevelConfig::AudioData::Describe(JsonMembers& members) {
    members("VoicesStart", VoicesStart);
    members("VoicesEnd", VoicesEnd);
}

void ConstructorLevelConfig::Describe(JsonMembers& members) {
    members("Stage", Stage);
    // Coordinates are stored as one text and not as a JSON array: "1.5;2|3;4" holds two points,
    // split by a bar, with their numbers split by a semicolon. Reader and writer must agree on
    // this form.
    members("SlotCoords", SlotCoords, kit::SlotCoordsConverter::Read, kit::SlotCoordsConverter::Write);
    // Links are packed in the same manner, for example "0-1"; an empty text is accepted too.
    members("SlotLinks", SlotLinks, kit::SlotLinksConverter::Read, kit::SlotLinksConverter::Write);
    members("Audio", Audio);
}

int ConstructorConfig::GetLastStage() const {
    // Takes the greatest Stage number and not that of the last element, as the list need not be
    // sorted: stages 4 and 2 give 4. The check for an empty list must come first, because
    // std::ranges::max is undefined on an empty range.
    return Stages.empty() ? 0 : std::ranges::max(Stages, {}, &ConstructorLevelConfig::Stage).Stage;
}

void ConstructorConfig::Describe(JsonMembers& members) {
    members("AgeCategoryStartLevels", AgeCategoryStartLevels);
    members("Stages", Stages);
    members("VoicesMiddle", VoicesMiddle);
    members("VoicesTutorial", VoicesTutorial);
    members("SfxUnpin", SfxUnpin);
    members("SfxPin", SfxPin);
    members("Music", Music);
}

// Works like the family of the smiles game, but the deciding member is called Type.
JsonFamily<Condition> Condition::Family() {
    return JsonFamily<Condition>("Type")
        .Add<ConditionOldUser>(ConditionType::OldUser)
        .Add<ConditionStagesCompleted>(ConditionType::StagesCompleted)
        .Add<ConditionDayNumberReached>(ConditionType::DayNumberReached);
}

void MinStageOfContent::Describe(JsonMembers& members) {
    // Kept as the name of the enumerator, such as "Math", and not as its number.
    members("ContentType", ContentType).ByName();
    members("MinStage", MinStage);
}

void VideoConfig::Describe(JsonMembers& members) {
    members("Condition", Condition);
    members("Id", Id);
    members("VimeoId", VimeoId);
    members("Name", Name);
}

void VideosByAgeConfig::Describe(JsonMembers& members) {
    // Kept by name, such as "Age_4_5"; the age category of the medusa counts has no ByName.
    members("AgeCategory", AgeCategory).ByName();
    members("Videos", Videos);
}

void EducationVideosConfig::Describe(JsonMembers& members) {
    members("VideosByAge", VideosByAge);
}

}
