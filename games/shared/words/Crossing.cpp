#include "games/shared/words/Crossing.h"
#include "engine/scene/Settings.h"
#include "games/shared/hero/PathSystem.h"
#include "games/shared/words/IWordSounds.h"
#include "games/shared/words/SwipeObject.h"

using namespace engine;

namespace shared {

void Crossing::Settings(SettingList& list) {
    list("bubbles", bubbles)("platforms", platforms)("hero", hero)("swipe", swipe)("pathSystem", pathSystem);
    list("confetti", confetti)("longestWalk", longestWalk)("mistakeLocksAll", mistakeLocksAll);
}

void Crossing::Created() {
    bubbles->BubbleClicked.Subscribe(*this, [this](ReadingBubble& bubble) {
        if (judging.Done()) judging = Judge(bubble);
    });
    pathSystem->hero = hero;
}

void Crossing::Build(ReadingLevel next) {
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
    const auto slots = platforms->CurrentPart().slots;
    for (const Ref<ReadingPlatformAnimated>& slot : slots) {
        lit = slot;
        slot->ActivateSlot();
        if (partIndex == 0 || slot != slots.front()) SlotActivated.Raise(*slot);
        co_await Until([&] { return slot->PlatformFilled && judging.Done(); });
    }
    lit = nullptr;
    bubbles->ReleaseBubbles();
}

// No other tap counts while this runs.
Task<> Crossing::Judge(Ref<ReadingBubble> bubble) {
    IWordSounds::Of(*this).PlayFx(IWordSounds::bubbleClick);
    const Ref<ReadingPlatformAnimated> slot = GetActivePlatformAnimated();
    const bool right = slot && bubble->BubbleInfo().Matches(slot->BubbleInfo());
    if (slot && !right) WrongBubbleClicked.Raise(slot->BubbleInfo());
    BubbleClicked.Raise(bubble->BubbleInfo());
    if (!right) {
        if (slot) hero->Disagree();
        const Task<> respawn = bubble->RespawnBubble();
        if (mistakeLocksAll) co_await respawn;
        co_return;
    }
    slot->PlatformFilled = true;
    co_await bubbles->Pin(*bubble, slot->PinPoint());
    slot->UpendPlatform();
    hero->Agree();
    RightBubblePinned.Raise();
}

Task<> Crossing::AwaitSwipe(float tooltipDelay, std::function<void()> onTooltip) {
    const auto& slots = platforms->CurrentPart().slots;
    const float rope = slots.front()->PinPoint().y;
    return swipe->AwaitSwipe({slots.front()->Back(), rope}, {slots.back()->Front(), rope}, tooltipDelay, std::move(onTooltip));
}

Task<> Crossing::ClosePart() {
    walk.Stop();
    pathSystem->StopTrigger();
    co_await platforms->MoveStagePlatform();
    ++partIndex;
    if (LevelDone()) object->Add(confetti, NearNode().WorldPosition() + Vector{0, 2});
}

Task<> Crossing::Walk() {
    return walk = WalkToHead();
}

Task<> Crossing::WalkToHead() {
    PsNodeBase& from = hero->object->GetOrAdd<PsNodeBase>();
    const Ref<PsNodeBase> to = NearNode().Get<PsNodeBase>();
    pathSystem->GenerateTransitions({from, to}, PsTransitionActionType::Walk, HeroAudioPresetType::Stone);
    float& speed = pathSystem->Transitions.front()->Speed;
    speed = std::max(speed, Distance(hero->object->WorldPosition(), to->object->WorldPosition()) / longestWalk);
    from.DoAction();
    pathSystem->SetTrigger(PsTransitionActionType::Walk);
    co_await Until([this, to] { return pathSystem->CurrentNodeBase == to; });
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
