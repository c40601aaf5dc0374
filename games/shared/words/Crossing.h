// What both word games do with a level, as steps for their managers to await: fill a part, swipe, close it, walk on.
// It is the template "words/Crossing", with river, platforms, bubbles and hero.
#pragma once
#include "games/shared/words/ReadingBubbleController.h"
#include "games/shared/words/ReadingPlatformController.h"

namespace shared {

class HeroController;
class PsControllerBase;
class SwipeObject;

class Crossing : public engine::Component {
public:
    // Not for the first slot after an island within the level.
    engine::Event<ReadingPlatformAnimated&> SlotActivated;
    // With what the slot wants; it comes before BubbleClicked, which has what was tapped.
    engine::Event<const ReadingBubbleInfo&> WrongBubbleClicked, BubbleClicked;
    engine::Event<> RightBubblePinned;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Whatever was under way ends.
    void Build(ReadingLevel next);
    void SpawnBubbles(std::vector<engine::Vector> cells, const std::vector<int>& knownShapeIds);
    // Lights the part's slots one after another, until all have their bubbles.
    engine::Task<> FillPart();
    engine::Task<> AwaitSwipe(float tooltipDelay, std::function<void()> onTooltip = {});
    // The next part is the current one afterwards.
    engine::Task<> ClosePart();
    // The hero crosses to the island that was reached, and rejoices if it ended a level. The next ClosePart stops him.
    engine::Task<> Walk();
    // The end of a visit: balloons rise with all that was read in it.
    engine::Task<> Celebrate();

    const ReadingLevel& Level() const { return level; }
    bool LevelDone() const { return !platforms->HasPart(); }
    bool OnLastPart() const { return partIndex + 1 == std::ssize(level.parts); }
    const ReadingLevel::Part& Part() const { return level.parts.at(partIndex); }
    // From the last bubble of a part until the swipe.
    bool IsPartCompleted() const;
    // The lit slot, while it still wants its bubble; and that bubble.
    engine::Ref<ReadingPlatformAnimated> GetActivePlatformAnimated() const;
    engine::Ref<ReadingBubble> GetRightBubble() const;
    // Where the hero stands before the current part, and after it.
    engine::Object& NearNode() const;
    engine::Object& FarNode() const;

    engine::Ref<ReadingBubbleController> bubbles;
    engine::Ref<ReadingPlatformController> platforms;
    engine::Ref<HeroController> hero;

private:
    engine::Task<> Judge(engine::Ref<ReadingBubble> bubble);
    engine::Task<> WalkToHead();
    void CelebrateLevel();
    ReadingFace& ReleaseBalloon(const ReadingBubbleInfo& carried, engine::Vector from, float delay);

    engine::Ref<SwipeObject> swipe;
    engine::Ref<PsControllerBase> pathSystem;
    engine::Template<> confetti;
    engine::Template<ReadingFace> balloon;
    std::vector<engine::Color> balloonColors; // in turn
    float longestWalk = 2.5f;     // seconds: he hurries when a quick child has left him behind
    bool mistakeLocksAll = false; // until the wrong bubble is back

    ReadingLevel level;
    int partIndex = 0;
    std::size_t released = 0; // balloons
    engine::Ref<ReadingPlatformAnimated> lit;
    engine::Ref<ReadingBubble> lastTapped;
    engine::Task<> judging, walk;
    std::vector<ReadingBubbleInfo> won; // in this visit: words, letters and shapes, the newest last
};

}
