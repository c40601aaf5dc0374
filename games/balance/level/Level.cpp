/*
 * Takes one level from its layout to the lowered bridges. Prepare fills the platforms, listens to
 * the bubbles and locks input, so it must run before Play, which unlocks it and waits for the
 * balance. Meanwhile the bubbles' events cause weighing and sounds and are passed on as the
 * level's own, and Update measures how long the child has been idle. The queries at the end only
 * look for a helpful move and change nothing.
 */
#include "games/balance/level/Level.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/balance/level/Looks.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace balance {

namespace {

const std::string dragSound = "fx_funnymath_bubble_drag";

// An empty slot is not wrong.
bool HoldsWrongBubble(const Slot& slot) {
    return slot.PinnedBubble && !slot.OwnerPlatform->Wants(slot.PinnedBubble->content, slot);
}

Ref<Slot> FirstSlot(const std::vector<Ref<Platform>>& platforms, bool (*suits)(const Slot&)) {
    for (const Ref<Platform>& platform : platforms)
        for (const Ref<Slot>& slot : platform->slots)
            if (suits(*slot)) return slot;
    return nullptr;
}

}

void Level::Settings(SettingList& list) {
    list("platforms", platforms)("bubbles", bubbles)("keySpawnPoint", keySpawnPoint);
    list("balancedFx", balancedFx)("solvedFx", solvedFx);
    list("disassembleLevelDelay", disassembleLevelDelay)("bridgesDownAsyncDelay", bridgesDownAsyncDelay);
    list("levelCompletedDelay", levelCompletedDelay);
    list("playerNoActionsEventTime", playerNoActionsEventTime)("playerNoInputEventTime", playerNoInputEventTime);
    list("addingTime", addingTime);
}

void Level::Prepare(const LevelInfo& drawn) {
    info = drawn;
    InputEventSystem& input = InputEventSystem::Of(*this);
    // Kept until Play lets go of it.
    lock = input.Hold();
    input.OnScreenTouch.Subscribe(*this, [this](Vector) { screenTouched = true; });
    input.OnScreenUntouch.Subscribe(*this, [this] { screenTouched = false; });

    PreparePlatforms();
    bubbles->Spawn(platforms);
    for (const Ref<Bubble>& bubble : bubbles->All()) Listen(*bubble);
    if (!info.AssembleOnStart) bubbles->ForceSetBubblesToRandomPositions();
    // The bubbles may have left their slots without events, so the weighing has to be asked for
    // here.
    for (const Ref<Platform>& platform : platforms) {
        platform->WeighAtOnce();
        if (!info.AssembleOnStart) platform->ForceBridgeUp();
    }
}

// A single one stands in the middle, more stand anywhere.
void Level::PreparePlatforms() {
    std::vector<PlatformInfo> spread = info.PlatformInfos;
    // Platforms beyond the given infos get an empty one, which the shuffle spreads too. The swap
    // needs at least two platforms; with three, index 1 is the middle.
    spread.resize(platforms.size());
    if (info.PlatformInfos.size() == 1) std::swap(spread[0], spread[1]);
    else Shuffle(spread);
    for (std::size_t i = 0; i < platforms.size(); ++i) {
        Platform& platform = *platforms[i];
        platform.Init(spread[i], info);
        platform.balanced.Subscribe(*this, [&] {
            platform.object->Add(balancedFx);
            PlatformBalanced.Raise();
        });
    }
}

void Level::Listen(Bubble& bubble) {
    bubble.SetLocked(true);
    bubble.StartDragging.Subscribe(*this, [&] {
        // Two fingers may hold two bubbles: the sound goes on when the count falls from 2 to 1 and
        // ends at 0.
        ++heldCount;
        Sounds::Of(*this).Play(dragSound);
        SayName(*this, bubble.content);
        BubbleStartDragging.Raise(bubble);
    });
    bubble.StopDragging.Subscribe(*this, [this] {
        if (--heldCount == 0) Sounds::Of(*this).Stop(dragSound);
    });
    bubble.Pinned.Subscribe(*this, [&](Slot& slot) {
        noActionsTimer = 0;
        // Counts landings only; the pins set by Spawn raise no event.
        ++slotPinCount;
        slot.OwnerPlatform->Weigh();
        Sounds::Of(*this).Play("fx_funnymath_bubble_pin");
        BubblePinned.Raise(bubble, slot);
    });
    bubble.Unpinned.Subscribe(*this, [this](Slot& slot) {
        // The slot is already empty when this event comes.
        slot.OwnerPlatform->Weigh();
        BubbleUnpinned.Raise();
    });
}

Task<bool> Level::Play() {
    playing = true;
    if (info.AssembleOnStart) {
        co_await Seconds(disassembleLevelDelay);
        // Before the wait below, or a level that starts assembled could pass as solved at once.
        Disassemble();
    }
    for (const Ref<Bubble>& bubble : bubbles->All()) bubble->SetLocked(false);
    lock = nullptr;

    // The weight may be right before the platforms have come to rest, so both are asked.
    co_await Until([this] { return IsAllPlatformsOnZero() && std::ranges::none_of(platforms, &Platform::IsMoving); });
    Stop(); // from here on nothing lands
    for (const Ref<Platform>& platform : platforms) platform->object->Add(solvedFx);
    AllPlatformsBalanced.Raise();
    for (const Ref<Platform>& platform : platforms) {
        co_await Seconds(bridgesDownAsyncDelay);
        platform->MoveBridgeDown();
        platform->Celebrate();
    }
    co_await Seconds(levelCompletedDelay);
    // Pins beyond one for each slot are errors: with 5 slots and 1 allowed, 6 pins answer false
    // and 7 true.
    co_return slotPinCount - info.SlotsCount() > info.AllowErrorsCount;
}

void Level::Disassemble() {
    bubbles->ScatterAllBubbles();
    for (const Ref<Platform>& platform : platforms) {
        // Scattering raises no Unpinned, so the weighing is asked for here.
        platform->Weigh();
        platform->MoveBridgeUp();
    }
    Sounds::Of(*this).Play("fx_funnymath_bubble_scatter");
}

// Play calls this too, between two of its waits, and then goes on to the bridges.
void Level::Stop() {
    EndWaitingTasks();
    playing = false;
    for (const Ref<Bubble>& bubble : bubbles->All()) bubble->StopInteract();
}

void Level::SetInactivityCheck(bool on) {
    checksInactivity = on;
    noActionsTimer = noInputTimer = 0;
}

void Level::Update() {
    if (!playing || !checksInactivity) return;
    noActionsTimer += FrameTime();
    // A finger on the screen holds this time at 0, while the other runs on through touches that
    // end in no pin.
    noInputTimer = screenTouched ? 0 : noInputTimer + FrameTime();
    if (noActionsTimer >= playerNoActionsEventTime) {
        noActionsTimer = 0;
        PlayerNoActionsTooLong.Raise();
    }
    const bool counts = info.Kind == LevelKind::Sorter || info.Kind == LevelKind::Numbers;
    // With patience 1.5 and the default times this is 13.5 seconds, or 30 where the child counts.
    if (noInputTimer >= (counts ? addingTime : playerNoInputEventTime) * patience) {
        noInputTimer = 0;
        PlayerNoInputTooLong.Raise();
    }
}

bool Level::IsAllPlatformsOnZero() const {
    return std::ranges::all_of(platforms, [](const Ref<Platform>& platform) { return platform->Weight() == 0; });
}

Ref<Bubble> Level::SuitableBubbleFor(const Slot& slot) const {
    const Platform& platform = *slot.OwnerPlatform;
    Ref<Bubble> misplaced;
    for (const Ref<Bubble>& bubble : bubbles->All()) {
        if (!platform.info.Wants(bubble->content, platform.Pinned())) continue;
        // Held and flying bubbles count as free too, since neither is pinned. A bubble that sits
        // rightly is passed over.
        if (!bubble->PinnedSlot()) return bubble;
        if (!misplaced && HoldsWrongBubble(*bubble->PinnedSlot())) misplaced = bubble;
    }
    return misplaced;
}

Ref<Slot> Level::FirstEmptySlot() const {
    return FirstSlot(platforms, [](const Slot& slot) { return !slot.PinnedBubble; });
}

std::optional<Level::Move> Level::SuitableMove() const {
    Ref<Slot> slot = FirstEmptySlot();
    // Tried only when no slot is empty. Slots go by platform, then by their order in it.
    if (!slot) slot = FirstSlot(platforms, HoldsWrongBubble);
    const Ref<Bubble> bubble = slot ? SuitableBubbleFor(*slot) : nullptr;
    return bubble ? std::optional(Move{bubble, slot}) : std::nullopt;
}

Ref<Bubble> Level::AnyUnpinnedBubble() const {
    const auto found = std::ranges::find_if(bubbles->All(), [](const Ref<Bubble>& bubble) { return !bubble->PinnedSlot(); });
    return found == bubbles->All().end() ? nullptr : *found;
}

}
