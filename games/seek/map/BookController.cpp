/*
 * Shows the map as a spread of two pages and reports the level whose tile is tapped. Choose fills
 * the pages, plays the arrival of a level just won, and returns the completion that OnTileTapped
 * fulfils. A page turn and the arrival switch buttonsActive off while they run, so that no button
 * starts a turn meanwhile. Both end in ResetHint, which replaces the running hint with one for the
 * pages now open.
 */
#include "games/seek/map/BookController.h"
#include "common/scene/TouchLock.h"
#include "common/widgets/HintPointer.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/seek/Sound.h"

using namespace engine;

namespace seek {

static constexpr float levelUpTime = 0.75f, hintDelay = 3, hintDuration = 3, hintCooldown = 20;
static constexpr float restingAlpha = 0.35f; // of a button at the book's end

void BookController::Settings(SettingList& list) {
    list("leftPage", leftPage)("rightPage", rightPage)("animatedLeftPage", animatedLeftPage)("animatedRightPage",
                                                                                             animatedRightPage);
    list("previousPageButton", previousPageButton)("nextPageButton", nextPageButton);
    list("hand", hand)("splash", splash)("levelUpEffect", levelUpEffect)("turnTime", turnTime);
    list.Operation("PreviousPage", [this] { PressPageButton(-1); });
    list.Operation("NextPage", [this] { PressPageButton(1); });
}

Task<int> BookController::Choose(Start given) {
    start = std::move(given);
    // progressUpdated counts as 1, so the book opens where the won level lies, ready for its
    // picture to land. When level 4 has just been reached, the spread of level 3 is shown, even if
    // 4 is on the next one.
    currentPage = start.config.GetEvenPageByLevelIndex(start.currentLevel - start.progressUpdated);
    for (const Ref<TileController>& tile : object->FindAllBelow<TileController>(Search::All))
        tile->tapped.Subscribe(*this, &BookController::OnTileTapped);
    Show(*leftPage, currentPage);
    Show(*rightPage, currentPage + 1);
    ShowWhereItTurns();
    if (start.progressUpdated) ShowLevelUp();
    else ResetHint();
    return choice;
}

void BookController::Close() {
    EndWaitingTasks();
    hand->Hide();
}

void BookController::OnTileTapped(int level) {
    // Won levels can be played again. When all 6 of 6 levels are won, currentLevel is 6, and a
    // tile 6 fails the second test.
    const bool open = level <= start.currentLevel && level < start.levelCount;
    PlaySound(*this, open ? "kovinks_main_button_press" : "kovinks_main_button_disable");
    if (open) choice.Complete(level);
    else Log("Click on the lock level");
}

Ref<TileController> BookController::GetTile(int level) const {
    const Ref<TileController> left = leftPage->GetTile(level);
    return left ? left : rightPage->GetTile(level);
}

// The picture of the won level comes down from before the child's eyes into its place.
Task<> BookController::ShowLevelUp() {
    buttonsActive = false;
    if (const Ref<TileController> tile = GetTile(start.currentLevel - 1)) {
        common::TouchLock::Of(*this).Settle(levelUpTime);
        Object& flying = *tile->object;
        Group& group = flying.Get<Group>();
        const Vector place = flying.position, size = flying.scale;
        flying.SetWorldPosition({});
        flying.scale = {2, 2};
        ++group.order;
        splash->color.a = 1;
        splash->FadeTo(0, levelUpTime);
        PlaySound(*this, "kovinks_main_level_finish");
        flying.MoveTo(place, levelUpTime, Ease::InOutCubic);
        // The move and the scaling take the same time, so waiting for one is enough; the order is
        // lowered only after the landing.
        co_await flying.ScaleTo(size, levelUpTime, Ease::InOutCubic);
        --group.order;
        object->Add(levelUpEffect, flying.WorldPosition());
        PlaySound(*this, "kovinks_main_level_open");
    }
    buttonsActive = true;
    ResetHint();
}

void BookController::PressPageButton(int way) {
    if (!buttonsActive) return;
    const bool possible = CanTurn(way);
    PlaySound(*this, possible ? "kovinks_main_button_press" : "kovinks_main_button_disable");
    if (possible) Turn(way);
    ResetHint();
}

bool BookController::CanTurn(int way) const {
    // With 5 pages, open at 2, next is 4 and the turn is possible, though its right page will be
    // empty; from 4 it would be 6, which is refused.
    const int next = currentPage + 2 * way;
    return next >= 0 && next < std::ssize(start.config.Pages);
}

void BookController::ShowWhereItTurns() {
    previousPageButton->FadeTo(CanTurn(-1) ? 1 : restingAlpha, 0.3f);
    nextPageButton->FadeTo(CanTurn(1) ? 1 : restingAlpha, 0.3f);
}

Task<> BookController::Turn(int way) {
    const bool forward = way > 0;
    PageController &lifted = *(forward ? animatedRightPage : animatedLeftPage),
                   &laid = *(forward ? animatedLeftPage : animatedRightPage);
    buttonsActive = false;
    PlaySound(*this, "kovinks_main_book_scroll");
    // Forward from 2, the lifted face takes page 3, the right page under it 5 and the laid face 4.
    // Backward from 4, the lifted face takes 4, the left page under it 2 and the laid face 3.
    Show(lifted, currentPage + forward);
    currentPage += 2 * way;
    ShowWhereItTurns();
    Show(*(forward ? rightPage : leftPage), currentPage + forward);
    Show(laid, currentPage + !forward);

    const Vector upright{0, 1.14f}; // its edge is nearer then
    lifted.object->scale = {1, 1};
    lifted.object->SetActive(true);
    co_await lifted.object->ScaleTo(upright, turnTime / 2, Ease::InSine);
    lifted.object->SetActive(false);
    laid.object->scale = upright;
    laid.object->SetActive(true);
    co_await laid.object->ScaleTo({1, 1}, turnTime / 2, Ease::OutSine);
    laid.object->SetActive(false);

    // The page on the far side keeps its old tiles until the laid face has covered it, or the new
    // ones would show too early.
    Show(*(forward ? leftPage : rightPage), currentPage + !forward);
    buttonsActive = true;
    ResetHint();
}

void BookController::ResetHint() {
    hinting.Stop();
    hand->Hide();
    if (start.currentLevel < start.levelCount && !choice.Done()) hinting = Hint();
}

// A child who has won nothing yet is shown the way at once, and all the time.
Task<> BookController::Hint() {
    const bool tutorial = start.currentLevel == 0;
    // If a hint was last seen at 90, a new one started at 100 waits max(3, 90 + 20 - 100) = 10
    // seconds. With none seen yet the second value is not above zero, and the delay of 3 counts.
    if (!tutorial)
        co_await Seconds(std::max<double>(hintDelay, lastHintShownAt.value_or(-hintCooldown) + hintCooldown - GetClock().time));

    const Ref<TileController> tile = GetTile(start.currentLevel);
    // The tutorial does not wait, so this test keeps its voice from repeating at each restart of
    // the hint.
    if (tile && (!lastHintShownAt || GetClock().time - *lastHintShownAt > hintCooldown)) PlayVoice(*this, "kovinks_tutor_5");
    const bool behind = start.currentLevel < start.config.FirstLevelOf(currentPage);
    hand->Show({.target = tile     ? Ref(*tile->object)
                          : behind ? previousPageButton->object
                                   : nextPageButton->object,
                .hideAfter = tutorial ? std::nullopt : std::optional(hintDuration),
                .asChild = false,
                .onAnimationIteration =
                    [this] {
                        PlaySound(*this, "kovinks_location_tutor_press");
                        lastHintShownAt = GetClock().time;
                    },
                .iterationOffset = 200,
                .reshowEvery = tutorial ? std::nullopt : std::optional(hintCooldown),
                .positionOffset = tile ? Vector{1, 0} : Vector{},
                .forceUpdate = true});
}

}
