// A level's row of stars. It is judged only when every slot is filled: right stars stay for good, wrong ones fly out again.
#pragma once
#include "games/ordering/sky/Star.h"

namespace ordering {

class Constellation : public engine::Component {
public:
    engine::Event<> LevelStarted; // the flowing stars are out
    engine::Event<Star&> StarTouched;
    engine::Event<Star&> StarPinned; // before the row is judged
    engine::Event<> RowFilled;
    engine::Event<> CompleteWithMistake; // a wrong star filled the row
    engine::Event<> StartHighlight;

    void Settings(engine::SettingList& list) override;

    // Until the finished constellation has shone and faded.
    engine::Task<> Play(StarInfos infos);
    // Takes it away at once; Play is stopped.
    void Clear();

    bool IsStarHeld() const { return heldCount > 0; }
    // The first of each; none if there is none.
    engine::Ref<Star> LooseStar() const;
    engine::Ref<Slot> FreeSlot() const;
    engine::Ref<Slot> FreeSlotFor(const Star& star) const;
    // One that fits there and is not rightly placed yet.
    engine::Ref<Star> RightStarFor(const Slot& slot) const;

    // From left to right, as they belong.
    std::vector<engine::Ref<Slot>> slots;
    std::vector<engine::Ref<Star>> stars;

private:
    void SpawnSlots(const StarInfos& infos);
    void SpawnStar(Slot& slot);
    engine::Task<> ReleaseFlowingStars();
    void Judge(const Star& last);
    engine::Tween Fade(float alpha);

    engine::Template<Slot> slotTemplate;
    engine::Template<Star> starTemplate;
    engine::Template<Link> linkTemplate;
    DriftBand band;
    int columns = 36, rows = 3, gapBetweenStars = 4; // a star takes as many columns as its size, and the gap
    engine::Vector cell{0.4f, 0.4f};
    float unpinDelay = 2.5f, highlightDelay = 0.4f, finishDelay = 0.4f, respawnDelay = 0.4f;

    std::vector<engine::Ref<Link>> links;
    bool shownSolved = false;
    int topOrder = 0, heldCount = 0;
    engine::Completion<> solved;
};

}
