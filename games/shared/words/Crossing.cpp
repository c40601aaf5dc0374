/*
 * Plays a level as a chain of awaited steps: Build loads it, FillPart lights the slots, AwaitSwipe
 * and ClosePart join the platforms, and Walk brings the hero after them. Taps run beside that
 * chain through Judge, and the two meet only in shared state: `lit` is the slot that wants a
 * bubble, PlatformFilled marks it as matched, and `judging` holds FillPart back until the flight
 * is over. partIndex is kept beside the platforms' own progress, so Build resets it along with
 * Initialize, and ClosePart raises it after the move. What was read gathers in `won` until
 * Celebrate sends it up.
 */
#include "games/shared/words/Crossing.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/shared/hero/PathSystem.h"
#include "games/shared/words/IWordSounds.h"
#include "games/shared/words/SwipeObject.h"

using namespace engine;

namespace shared {

void Crossing::Settings(SettingList& list) {
    list("bubbles", bubbles)("platforms", platforms)("hero", hero)("swipe", swipe)("pathSystem", pathSystem);
    list("confetti", confetti)("balloon", balloon)("balloonColors", balloonColors);
    list("longestWalk", longestWalk)("mistakeLocksAll", mistakeLocksAll);
}

void Crossing::Created() {
    bubbles->BubbleClicked.Subscribe(*this, [this](ReadingBubble& bubble) {
        // A tap that comes while a judgement is running is dropped, not kept for later; assigning
        // here would replace the task that FillPart is waiting on.
        if (judging.Done()) judging = Judge(bubble);
    });
    pathSystem->hero = hero;
}

void Crossing::Build(ReadingLevel next) {
    // This comes first, so that no FillPart goes on waiting for a slot of the level that is
    // replaced below.
    EndWaitingTasks();
    swipe->RefreshSwipeObject();
    bubbles->ReleaseBubbles();
    level = std::move(next);
    partIndex = 0;
    lit = nullptr;
    platforms->Initialize(level);
}

void Crossing::SpawnBubbles(std::vector<Vector> cells, const std::vector<int>& knownShapeIds) {
    bubbles->SpawnBubbles(Part(), level.complication, std::move(cells), knownShapeIds);
}

Task<> Crossing::FillPart() {
    // A copy, because the loop is suspended between slots and must not depend on the platforms'
    // own list meanwhile.
    const auto slots = platforms->CurrentPart().slots;
    for (const Ref<ReadingPlatformAnimated>& slot : slots) {
        lit = slot;
        slot->ActivateSlot();
        if (partIndex == 0 || slot != slots.front()) SlotActivated.Raise(*slot);
        // PlatformFilled is already true when the bubble takes off, so it is the second condition
        // that keeps the next slot dark until the bubble has landed.
        co_await Until([&] { return slot->PlatformFilled && judging.Done(); });
    }
    lit = nullptr;
    bubbles->ReleaseBubbles();
}

// No other tap counts while this runs.
Task<> Crossing::Judge(Ref<ReadingBubble> bubble) {
    IWordSounds::Of(*this).PlayFx(IWordSounds::bubbleClick);
    // Without a lit slot this is null: the bubble still bursts and comes back, but no mistake is
    // raised and the hero does not react.
    const Ref<ReadingPlatformAnimated> slot = GetActivePlatformAnimated();
    const bool right = slot && bubble->BubbleInfo().Matches(slot->BubbleInfo());
    // The exchange happens on every judged tap. Wrong bubbles W, W in quick succession raise one
    // mistake; W, X, W raise three.
    const bool again = std::exchange(lastTapped, bubble) == bubble && bubble->tappedOn; // and that is no further mistake
    if (slot && !right && !again) WrongBubbleClicked.Raise(slot->BubbleInfo());
    BubbleClicked.Raise(bubble->BubbleInfo());
    if (!right) {
        if (slot) hero->Disagree();
        const Task<> respawn = bubble->RespawnBubble();
        // Without this wait Judge ends at once, and the other bubbles can be tapped while this one
        // is still coming back.
        if (mistakeLocksAll) co_await respawn;
        co_return;
    }
    // Set before the flight, so that GetActivePlatformAnimated and GetRightBubble give nothing
    // while the bubble is on its way.
    slot->PlatformFilled = true;
    co_await bubbles->Pin(*bubble, slot->PinPoint());
    slot->UpendPlatform();
    hero->Agree();
    RightBubblePinned.Raise();
}

Task<> Crossing::AwaitSwipe(float tooltipDelay, std::function<void()> onTooltip) {
    // Needs a current part with at least one slot, since front() and back() of an empty list are
    // undefined.
    const auto& slots = platforms->CurrentPart().slots;
    const float rope = slots.front()->PinPoint().y;
    return swipe->AwaitSwipe({slots.front()->Back(), rope}, {slots.back()->Front(), rope}, tooltipDelay, std::move(onTooltip));
}

Task<> Crossing::ClosePart() {
    // The hero may still be walking when the next swipe succeeds. WalkToHead does not take its
    // trigger back, so that is stopped apart from the task.
    walk.Stop();
    pathSystem->StopTrigger();
    co_await platforms->MoveStagePlatform();
    // After the last part this is one past the end, and Part() throws until the next Build.
    ++partIndex;
    if (LevelDone()) CelebrateLevel();
}

void Crossing::CelebrateLevel() {
    IWordSounds::Of(*this).PlayFx(IWordSounds::levelWon);
    object->Add(confetti, NearNode().WorldPosition() + Vector{0, 2});
    for (const float x : {-7.f, -4.5f, -1.f, 1.5f}) { // small ones, which carry nothing, behind the others
        const Vector from = NearNode().WorldPosition() + Vector{x + Random(-0.8f, 0.8f), -3};
        ReleaseBalloon({}, from, Random(0, 1.2f)).object->scale *= 0.6f;
    }
    std::vector<ReadingBubbleInfo> carried;
    // A part that spells a phrase sends up one balloon with the whole of it, any other part one
    // for each wanted bubble.
    for (const ReadingLevel::Part& part : level.parts)
        if (const std::string phrase = part.Phrase(); !phrase.empty()) carried.push_back({.GlyphName = phrase});
        else carried.insert(carried.end(), part.wanted.begin(), part.wanted.end());
    for (int turn = 0; const ReadingBubbleInfo& one : carried) {
        // They rise in reading order from left to right: three of them start 9.9, 6.6 and 3.3
        // units left of the node, after 0, 0.25 and 0.5 seconds.
        ReleaseBalloon(one, NearNode().WorldPosition() - Vector{3.3f * float(std::ssize(carried) - turn), 2.5f},
                       0.25f * float(turn));
        ++turn;
        // What is read again moves to the end instead of standing there twice: a, b and then a
        // leaves b, a.
        std::erase_if(won,
                      [&](const ReadingBubbleInfo& earlier) { return earlier.Matches(one) && earlier.ShapeId == one.ShapeId; });
        won.push_back(one);
    }
}

// The balloon destroys itself once it has risen, so the returned reference is only for use right
// away.
ReadingFace& Crossing::ReleaseBalloon(const ReadingBubbleInfo& carried, Vector from, float delay) {
    constexpr float height = 19, seconds = 6;
    ReadingFace& face = object->Add(balloon, from);
    face.Show(carried);
    face.object->FindBelow<SpriteRenderer>()->color = InTurn(*this, balloonColors, released++);
    face.object->MoveTo(face.object->position + Vector{Random(-1, 1), height}, seconds, Ease::OutSine)
        .After(delay)
        .OnComplete([&face] { face.object->Destroy(); });
    return face;
}

Task<> Crossing::Celebrate() {
    constexpr int mostBalloons = 9, bursts = 5;
    const Box view = Camera::Main()->WorldBounds();
    IWordSounds::Of(*this).PlayFx(IWordSounds::visitWon);
    // The newest nine at most; of twelve, the first three are left out.
    std::vector<ReadingBubbleInfo> carried(won.end() - std::min(int(won.size()), mostBalloons), won.end());
    Shuffle(carried);
    // Starting at a half centres each balloon in its share of the width: four stand at 1/8, 3/8,
    // 5/8 and 7/8.
    for (float place = 0.5f; const ReadingBubbleInfo& one : carried) {
        const float x = Between(view.min.x, view.max.x, place++ / float(carried.size()));
        ReleaseBalloon(one, {x, view.min.y - 1}, Random(0, 1.2f));
    }
    for (int burst = 0; burst < bursts; ++burst) {
        hero->Rejoice();
        object->Add(confetti, Vector{Random(view.min.x, view.max.x), Random(view.Centre().y, view.max.y)});
        co_await Seconds(0.6);
    }
}

Task<> Crossing::Walk() {
    return walk = WalkToHead();
}

Task<> Crossing::WalkToHead() {
    // The hero carries the starting node himself, so a walk can begin wherever he was stopped.
    PsNodeBase& from = hero->object->GetOrAdd<PsNodeBase>();
    const Ref<PsNodeBase> to = NearNode().Get<PsNodeBase>();
    pathSystem->GenerateTransitions({from, to}, PsTransitionActionType::Walk, HeroAudioPresetType::Stone);
    // A reference, so the change reaches the transition. The speed is only ever raised: with 2.5
    // seconds, 10 units need at least 4 a second.
    float& speed = pathSystem->Transitions.front()->Speed;
    speed = std::max(speed, Distance(hero->object->WorldPosition(), to->object->WorldPosition()) / longestWalk);
    from.DoAction();
    pathSystem->SetTrigger(PsTransitionActionType::Walk);
    co_await Until([this, to] { return pathSystem->CurrentNodeBase == to; });
    // partIndex is 0 if the walk began after Build and before any ClosePart, that is, on the way
    // to a new level's first island.
    if (partIndex == 0 || LevelDone()) hero->Rejoice();
    if (LevelDone()) object->Add(confetti, hero->object->WorldPosition() + Vector{0, 2}); // the visit's last island
}

bool Crossing::IsPartCompleted() const {
    return !swipe->Locked();
}

Ref<ReadingPlatformAnimated> Crossing::GetActivePlatformAnimated() const {
    return lit && !lit->PlatformFilled ? lit : nullptr;
}

Ref<ReadingBubble> Crossing::GetRightBubble() const {
    const Ref<ReadingPlatformAnimated> slot = GetActivePlatformAnimated();
    return slot ? bubbles->FindMatch(slot->BubbleInfo()) : nullptr;
}

Object& Crossing::NearNode() const {
    return *platforms->Head().object->FindBelow<PsNodeBase>()->object;
}

Object& Crossing::FarNode() const {
    return *platforms->CurrentPart().island->object->FindBelow<PsNodeBase>()->object;
}

}
