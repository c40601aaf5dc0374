// A child's progress in the in-app games: one record for each kind, told apart in JSON by the member "ContentType".
#pragma once
#include "engine/storage/JsonRecord.h"
#include "kit/content/ContentType.h"

namespace kit {

// Held by shared pointer, and read as one.
struct MiniGameProgress {
    // The kinds that can be read through a pointer to this base. A derived record without an entry
    // here can't be found by its mark, nor answer ContentType.
    static engine::JsonFamily<MiniGameProgress> Family();
    virtual ~MiniGameProgress() = default;
    // Worked out from the object's dynamic type and not stored in a field, so it can't disagree
    // with the class.
    kit::ContentType ContentType() const;
    // For the log.
    virtual std::string ToString() const = 0;

    int SessionCount = 0, FirstStage = 0, CurrentStage = 0;
    // Virtual, so that a record held by a pointer to the base describes its derived fields as
    // well. An override has to call this one first or the three numbers above are left out.
    virtual void Describe(engine::JsonMembers& members);
};

struct FunnyMathProgress : MiniGameProgress {
    std::string ToString() const override;

    bool TutorialLevelCompleted = false;
    int CurrentLevel = 0;
    void Describe(engine::JsonMembers& members) override;
};

NAMED_ENUM(ReadingComplicationType, None, DifferentFont, AdditionalBubbles, Patterns, PlatformSoundButtons);
NAMED_ENUM(ReadingBubbleContentType, None, Letter, Syllable, Shape);

// A tutorial that was shown for one kind of bubble.
struct ReadingComplicationTutorialInfo {
    ReadingComplicationType ComplicationType{};
    ReadingBubbleContentType BubbleContentType{};
    void Describe(engine::JsonMembers& members);
};

struct ReadingProgress : MiniGameProgress {
    std::string ToString() const override;

    int LastLevelIndex = 0;
    // Without a value there is no name at all, which differs from an empty name.
    std::optional<std::string> WrongGlyphName;
    int WrongGlyphId = 0;
    std::vector<int> AdditionalLevelIds;
    bool TutorialLevelCompleted = false;
    std::vector<int> TutorialCompletedShapeIds;
    std::vector<ReadingComplicationTutorialInfo> ComplicationTutorialInfos;
    void Describe(engine::JsonMembers& members) override;
};

// Despite the name these are plain consecutive numbers and not bits to combine: 3 is Type02, not
// Tutorial together with Type01.
NAMED_ENUM(SmilesGameTypeMask, Tutorial = 1, Type01 = 2, Type02 = 3, Type03 = 4);

struct SmilesProgress : MiniGameProgress {
    std::string ToString() const override;

    // Starts as 0, which is none of the named values.
    SmilesGameTypeMask GameTypeMask{};
    bool TutorialLevelCompleted = false;
    void Describe(engine::JsonMembers& members) override;
};

struct SyntaxProgress : MiniGameProgress {
    std::string ToString() const override;

    int LastLevelIndex = 0;
    bool FirstStageCompleted = false, FirstLevelTutorialCompleted = false;
    void Describe(engine::JsonMembers& members) override;
};

struct ConstructorProgress : MiniGameProgress {
    std::string ToString() const override;

    // MaxStageReached is a yes or no, not the number of a stage.
    bool MaxStageReached = false, FirstLevelTutorialCompleted = false;
    void Describe(engine::JsonMembers& members) override;
};

// A type of its own, though it adds nothing, because the family tells kinds apart by type.
struct Constructor2Progress : ConstructorProgress {};

struct CatsProgress : MiniGameProgress {
    std::string ToString() const override;

    int LastLevelIndex = 0;
    bool TutorialLevelCompleted = false;
    void Describe(engine::JsonMembers& members) override;
};

// Shares the fields and the log text of CatsProgress; the separate type is what gives it its own
// mark.
struct Cats2Progress : CatsProgress {};

NAMED_ENUM(VideoState, Seen, NotSeen);

struct VideoItem {
    int VideoId = 0;
    VideoState State{};
    void Describe(engine::JsonMembers& members);
};

struct EducationProgress : MiniGameProgress {
    std::string ToString() const override;

    std::vector<VideoItem> Videos;
    int SeenAtDayNumber = 0;
    void Describe(engine::JsonMembers& members) override;
};

}
