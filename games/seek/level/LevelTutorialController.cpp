/*
 * Drives the pointing hands of a level in two modes. In a first encounter it leads the child from
 * choosing a tool, to holding it over a hideout, to tapping the figure found, and events from the
 * tool panel, the search and clicks advance the steps. Otherwise Update counts the time without an
 * action and OnIdle then gives one hint, which the next action takes back through Discard. Both
 * modes share hideoutToInspect; while it is empty, no tool is being taught.
 */
#include "games/seek/level/LevelTutorialController.h"
#include "common/widgets/HintPointer.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/Sound.h"
#include "games/seek/level/LevelController.h"
#include "games/seek/level/LevelScrollController.h"
#include "games/seek/tools/SearchController.h"

using namespace engine;
using common::HintMode;

namespace seek {

static constexpr float idleTime = 4, hintDuration = 2, toolCooldown = 10, tapCooldown = 10, swipeCooldown = 20;
static constexpr Vector belowTheFace{0, -0.55f};
static const std::string pressSound = "kovinks_location_tutor_press";

// The aim is captured by reference and must outlive the hint, while the sound is copied, because
// the caller's string may be gone when the animation repeats. With 10 for `every` the hand shows
// for 2 seconds and is to come back every 10; with none it has no time limit.
static common::HintOptions Hint(Object& aim, HintMode mode, std::string sound, std::optional<float> every) {
    return {.target = aim,
            .hideAfter = every ? std::optional(hintDuration) : std::nullopt,
            .mode = mode,
            .asChild = false,
            .onAnimationIteration = [&aim, sound] { PlaySound(aim, sound); },
            .iterationOffset = 200,
            .reshowEvery = every,
            .forceUpdate = true};
}

void LevelTutorialController::Pointer::Settings(SettingList& list) {
    list("hand", hand)("aim", aim);
}

void LevelTutorialController::Settings(SettingList& list) {
    list("hand", hand)("rotating", rotating)("level", level)("toolsPanel", toolsPanel)("search", search)("scroll", scroll);
    list.Operation("OnFirstEncounter", [this] { OnFirstEncounter(); });
}

void LevelTutorialController::Created() {
    search->correctInspection.Subscribe(*this, &LevelTutorialController::OnCorrectInspection);
    scroll->dragBegan.Subscribe(*this, &LevelTutorialController::OnAnyAction);
    toolsPanel->selected.Subscribe(*this, [this](SearchTool&) { OnToolSelected(); });
    toolsPanel->dragged.Subscribe(*this, [this](SearchTool&) { OnAnyAction(); });
    toolsPanel->deselected.Subscribe(*this, [this](SearchTool&) {
        // A dropped tool is taught again only in a first encounter: otherwise this call has just
        // cleared hideoutToInspect, and TryTeachTool returns at once.
        OnAnyAction();
        TryTeachTool();
    });
}

void LevelTutorialController::Begin(bool isFirstEncounter) {
    readyToPlay = true;
    OnAnyAction();
    if (isFirstEncounter) OnFirstEncounter();
}

void LevelTutorialController::OnFirstEncounter() {
    firstEncounter = true;
    Discard();
    hideoutToInspect = NearestActiveHideout();
    TryTeachTool();
}

void LevelTutorialController::End() {
    readyToPlay = firstEncounter = false;
    Discard();
}

void LevelTutorialController::Update() {
    for (const Pointer* pointer : {&hand, &rotating})
        if (pointer->target) pointer->aim->SetWorldPosition(scroll->OnScreen(*pointer->target, belowTheFace));
    if (!readyToPlay || firstEncounter || idleHintGiven) return;
    // A busy level keeps moving the start of the count, so the 4 seconds run from the moment it is
    // free again.
    if (level->Busy()) lastActionAt = GetClock().time;
    if (GetClock().time - lastActionAt >= idleTime) idling = OnIdle();
}

void LevelTutorialController::OnAnyAction() {
    lastActionAt = GetClock().time;
    if (!firstEncounter) Discard();
}

void LevelTutorialController::Discard() {
    // Stopped first, so that an OnIdle still waiting out a cooldown cannot bring a hand back after
    // this.
    idling.Stop();
    hand.hand->Hide();
    rotating.hand->Hide();
    hideoutToInspect = hideoutToClick = nullptr;
    idleHintGiven = false;
}

void LevelTutorialController::OnToolSelected() {
    // The last find emptied hideoutToInspect, so the next nearest one is picked here, which
    // carries the lesson on to another figure.
    if (firstEncounter) hideoutToInspect = NearestActiveHideout();
    if (hideoutToInspect) { // otherwise the hand goes on pointing at the figure that was seen
        hand.hand->Hide();
        hideoutToClick = nullptr;
        Tap(rotating, *hideoutToInspect->AssignedCharacter, "");
        PlayVoice(*this, "kovinks_tutor_3");
    }
    OnAnyAction();
}

void LevelTutorialController::OnCorrectInspection(Hideout& hideout) {
    // Without a lesson there is nothing to follow up. The figure to tap is the one just found,
    // which may not be the one the hand pointed at.
    if (!std::exchange(hideoutToInspect, nullptr)) return;
    rotating.hand->Hide();
    hideoutToClick = hideout;
    PlayVoice(*this, Brand::Of(*this).tutorialClickVoice);
    Tap(hand, *hideout.AssignedCharacter, pressSound);
}

void LevelTutorialController::OnHideoutClick(const Hideout& hideout) {
    OnAnyAction();
    if (level->Busy()) return;
    // A hideout that is opened without a tool has nothing left to teach with.
    if (&hideout == hideoutToClick.Get() || &hideout == hideoutToInspect.Get()) Discard();
}

Task<> LevelTutorialController::OnIdle() {
    idleHintGiven = true;
    hideoutToInspect = NearestActiveHideout();
    if (!hideoutToInspect) {
        const auto& left = level->NotFoundCharacters();
        const Character& nearest =
            **std::ranges::min_element(left, {}, [this](const Ref<Character>& one) { return DistanceTo(*one); });
        if (scroll->InView(nearest.SearchPoint())) Tap(hand, nearest, pressSound, tapCooldown);
        else ShowScrollTo(nearest.SearchPoint());
    } else if (scroll->InView(*hideoutToInspect->object)) {
        // A hint given at 100 allows the next at 110, so a child who is idle again at 104 waits 6
        // more seconds. Stopping the task during the wait leaves the allowed time as it was.
        co_await Seconds(toolHintAllowedAt - GetClock().time);
        TryTeachTool();
        toolHintAllowedAt = GetClock().time + toolCooldown;
    } else {
        co_await Seconds(swipeHintAllowedAt - GetClock().time);
        ShowScrollTo(*hideoutToInspect->object);
        swipeHintAllowedAt = GetClock().time + swipeCooldown;
    }
}

Ref<Hideout> LevelTutorialController::NearestActiveHideout() const {
    Ref<Hideout> nearest;
    for (const Ref<Hideout>& hideout : search->NotInspectedHideouts()) {
        const Character& character = *hideout->AssignedCharacter;
        // Strictly less, so the first of two equally near hideouts stays. Spiders are passed over,
        // and with nothing else left the result is null.
        if (!character.IsSpider() && (!nearest || DistanceTo(character) < DistanceTo(*nearest->AssignedCharacter)))
            nearest = hideout;
    }
    return nearest;
}

float LevelTutorialController::DistanceTo(const Character& character) const {
    const Placement place = character.SearchPoint().World();
    // Only x is measured from the middle of the view; y and z count from the world's origin. With
    // the view at 5, a figure at (8, 4, 0) is 5 away.
    return std::hypot(place.x - scroll->Middle(), place.y, place.z);
}

void LevelTutorialController::TryTeachTool() {
    if (!hideoutToInspect) return;
    const SearchType kind = hideoutToInspect->AssignedCharacter->Tool();
    PlayVoice(*this, kind == SearchType::Loupe ? "kovinks_tutor_glass" : kind == SearchType::Sound ? "kovinks_tutor_sound" : "");
    rotating.hand->Hide();
    Swipe(toolsPanel->PlaceOf(kind), false, firstEncounter ? std::nullopt : std::optional(toolCooldown));
}

// To see what lies to the right, the finger goes to the left.
void LevelTutorialController::ShowScrollTo(const Object& target) {
    Swipe(scroll->GetCamera().TargetSize() / 2, target.WorldPosition().x > scroll->Middle(), swipeCooldown);
}

void LevelTutorialController::Tap(Pointer& pointer, const Character& character, const std::string& sound,
                                  std::optional<float> every) {
    pointer.target = character.SearchPoint();
    pointer.aim->SetWorldPosition(scroll->OnScreen(character.SearchPoint(), belowTheFace));
    pointer.hand->Show(Hint(*pointer.aim, HintMode::Tap, sound, every));
}

void LevelTutorialController::Swipe(Vector onScreen, bool leftwards, std::optional<float> every) {
    // Without this, Update would pull the aim back to the figure of the last Tap.
    hand.target = nullptr;
    hand.aim->SetWorldPosition(onScreen);
    common::HintOptions hint = Hint(*hand.aim, HintMode::Swipe, "kovinks_location_tutor_swipe", every);
    hint.mirrorX = leftwards;
    hand.hand->Show(hint);
}

}
