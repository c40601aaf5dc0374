// The row of platforms. All that lies behind the hero has closed up into one train; before it wait the level's parts, with gaps.
#pragma once
#include "games/shared/words/ReadingPlatform.h"
#include <deque>

namespace shared {

class ReadingPlatformController : public engine::Component {
public:
    struct Part {
        std::vector<engine::Ref<ReadingPlatformAnimated>> slots;
        engine::Ref<ReadingPlatformBase> island; // where it ends
    };

    void Settings(engine::SettingList& list) override;

    // Lays the level out before the train, in place of whatever was left of the last.
    void Initialize(const ReadingLevel& level);
    // The train slides up to each platform of the current part and takes it along, as far as the island. Then its blocks hop in
    // turn.
    engine::Task<> MoveStagePlatform();

    const Part& CurrentPart() const { return parts.at(0); }
    bool HasPart() const { return !parts.empty(); }
    // The train's foremost piece: an island, except while it slides.
    ReadingPlatformBase& Head() const { return *head; }

private:
    ReadingPlatformBase& Place(ReadingPlatformBase& platform, float& cursor) const;
    void ReleaseOldPlatforms();

    engine::Ref<engine::Object> train, waiting;
    engine::Ref<ReadingPlatformBase> head; // in the scene: the start
    engine::Template<ReadingPlatformBase> platformSeparator, platformEnd;
    std::vector<engine::Template<ReadingPlatformAnimated>> animatedPlatforms; // by size
    float offsetBetweenPlatforms = 0.6f, platformMoveTime = 0.28f;
    float clearDistance = 20; // behind the head, where nobody sees a platform go

    std::deque<Part> parts;
};

}
