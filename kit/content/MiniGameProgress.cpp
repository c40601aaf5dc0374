/*
 * Ties the progress records of the in-app games to JSON and to log text. Family is the one table
 * that pairs the name of a content type with a record type: a stored record is read through it
 * from name to type, and ContentType goes through it the other way. Describe binds fields to
 * member names, and each progress record that has its own calls the base's first, for the three
 * common numbers. A new kind therefore needs an entry in the table, and a Describe if it adds
 * fields.
 */
#include "kit/content/MiniGameProgress.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace kit {

// Within this class the plain name ContentType means the method, so the enum has to be written as
// kit::ContentType. Constructor2Progress and Cats2Progress add no fields, yet they have entries of
// their own, which keeps their records apart from those of Constructor and Cats.
JsonFamily<MiniGameProgress> MiniGameProgress::Family() {
    using enum kit::ContentType;
    return JsonFamily<MiniGameProgress>("ContentType")
        .Add<FunnyMathProgress>(Math)
        .Add<ReadingProgress>(Reading)
        .Add<SmilesProgress>(Smile)
        .Add<SyntaxProgress>(Syntax)
        .Add<ConstructorProgress>(Constructor)
        .Add<CatsProgress>(Cats)
        .Add<Cats2Progress>(Cats2)
        .Add<Constructor2Progress>(Constructor2)
        .Add<EducationProgress>(EducationVideo);
}

// Asks the family to mark an empty record for the dynamic type of this object, then turns the name
// in that mark back into the enum: a CatsProgress gives "Cats" and so Cats. The type must have an
// entry in Family. Not for use in a base constructor or destructor, where typeid doesn't see the
// derived type.
ContentType MiniGameProgress::ContentType() const {
    const Json mark = Family().Marked(Json::Members{}, typeid(*this));
    return FromName<kit::ContentType>(mark["ContentType"].AsText()).value();
}

// The texts are the stored names, so changing one cuts the field off from progress that was saved
// earlier.
void MiniGameProgress::Describe(JsonMembers& members) {
    members("SessionCount", SessionCount);
    members("FirstStage", FirstStage);
    members("CurrentStage", CurrentStage);
}

void FunnyMathProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("TutorialLevelCompleted", TutorialLevelCompleted);
    members("CurrentLevel", CurrentLevel);
}

std::string FunnyMathProgress::ToString() const {
    return Format(
        "FunnyMathProgress. TutorialLevelCompleted={0}, FirstStage={1}, CurrentStage={2}, CurrentLevel={3}, SessionCount={4}",
        TutorialLevelCompleted, FirstStage, CurrentStage, CurrentLevel, SessionCount);
}

// An item in the list of ReadingProgress and no progress itself, so there are no base members to
// add.
void ReadingComplicationTutorialInfo::Describe(JsonMembers& members) {
    members("ComplicationType", ComplicationType);
    members("BubbleContentType", BubbleContentType);
}

void ReadingProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("LastLevelIndex", LastLevelIndex);
    members("WrongGlyphName", WrongGlyphName);
    members("WrongGlyphId", WrongGlyphId);
    members("AdditionalLevelIds", AdditionalLevelIds);
    members("TutorialLevelCompleted", TutorialLevelCompleted);
    members("TutorialCompletedShapeIds", TutorialCompletedShapeIds);
    members("ComplicationTutorialInfos", ComplicationTutorialInfos);
}

std::string ReadingProgress::ToString() const {
    // Ids 3 and 5 give "3, 5, ", with a separator after the last one too; a list without ids gives
    // "empty".
    std::string levels = AdditionalLevelIds.empty() ? "empty" : "";
    for (const int id : AdditionalLevelIds) levels += Format("{0}, ", id);
    // The shape ids are written out as JSON, but the tutorial infos only as their number.
    return Format(
        "ReadingProgress. LastLevelIndex={0}, WrongGlyphName={1}, WrongGlyphId={2}, AdditionalLevelIds={3}, "
        "TutorialLevelCompleted={4}, TutorialCompletedShapeIds={5}, ComplicationTutorialInfos.Count={6}, SessionCount={7}",
        LastLevelIndex, WrongGlyphName, WrongGlyphId, levels, TutorialLevelCompleted, ToJsonText(TutorialCompletedShapeIds),
        ComplicationTutorialInfos.size(), SessionCount);
}

void SmilesProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("GameTypeMask", GameTypeMask);
    members("TutorialLevelCompleted", TutorialLevelCompleted);
}

std::string SmilesProgress::ToString() const {
    return Format("SmilesProgress. GameTypeMask={0}, SessionCount={1}", GameTypeMask, SessionCount);
}

void SyntaxProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("LastLevelIndex", LastLevelIndex);
    members("FirstStageCompleted", FirstStageCompleted);
    members("FirstLevelTutorialCompleted", FirstLevelTutorialCompleted);
}

std::string SyntaxProgress::ToString() const {
    return Format(
        "SyntaxProgress. LastLevelIndex={0}, FirstStageCompleted={1}, FirstLevelTutorialCompleted={2}, SessionCount={3}",
        LastLevelIndex, FirstStageCompleted, FirstLevelTutorialCompleted, SessionCount);
}

void ConstructorProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("MaxStageReached", MaxStageReached);
    members("FirstLevelTutorialCompleted", FirstLevelTutorialCompleted);
}

// Constructor2Progress inherits this, so its log text begins with "ConstructorProgress." too;
// ContentType tells the two apart.
std::string ConstructorProgress::ToString() const {
    return Format("ConstructorProgress. FirstStage={0}, CurrentStage={1}, MaxStageReached={2}, FirstLevelTutorialCompleted={3}",
                  FirstStage, CurrentStage, MaxStageReached, FirstLevelTutorialCompleted);
}

void CatsProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("LastLevelIndex", LastLevelIndex);
    members("TutorialLevelCompleted", TutorialLevelCompleted);
}

std::string CatsProgress::ToString() const {
    return Format("CatsProgress. LastLevelIndex={0}, TutorialLevelCompleted={1}, SessionCount={2}", LastLevelIndex,
                  TutorialLevelCompleted, SessionCount);
}

void VideoItem::Describe(JsonMembers& members) {
    members("VideoId", VideoId);
    members("State", State);
}

void EducationProgress::Describe(JsonMembers& members) {
    MiniGameProgress::Describe(members);
    members("Videos", Videos);
    members("SeenAtDayNumber", SeenAtDayNumber);
}

// Unlike the other kinds it names neither itself nor its counters: each video adds its id and
// state with "; " behind, and no videos give an empty text.
std::string EducationProgress::ToString() const {
    std::string text;
    for (const VideoItem& video : Videos) text += Format("Id={0} State={1}; ", video.VideoId, video.State);
    return text;
}

}
