/*
 * Leads the child along the islands once the catalog has started. Setup comes first and needs the
 * generated islands, since it hands them to the observer and the mascot. AfterStartupLogic then
 * plays the pending celebration, an island's growth and the onboarding, and may start the
 * invitations by bubble. Later hints come from two clocks: the idle timer points at the island in
 * focus, and a due time in the session's memory brings the bubble back.
 */
#include "app/catalog/islands/CatalogGuide.h"
#include "app/catalog/TileCatalogSettings.h"
#include "app/catalog/islands/BubbleViewController.h"
#include "app/catalog/islands/GiftBoxPromoPopupManager.h"
#include "app/catalog/islands/GravikViewController.h"
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

using TileCatalogSettings::NEW_YEAR_ONBOARDING_COMPLETE_FLAG;

void CatalogGuide::Settings(SettingList& list) {
    list("_scroll", _scroll)("_islandsViewGenerator", _islandsViewGenerator)("_gravikViewController", _gravikViewController);
    list("_bubble", _bubble)("_giftBoxPromoPopup", _giftBoxPromoPopup)("_idleTimer", _idleTimer);
}

void CatalogGuide::Setup() {
    _islandsObserver.emplace(*_scroll);
    for (const Ref<IslandView>& island : _islandsViewGenerator->Islands()) _islandsObserver->AddTarget(*island->object);
    _idleTimer->due.Subscribe(*this, &CatalogGuide::OnIdleTimeout);
    if (const Ref<IslandView> home = _islandsViewGenerator->HomeIsland()) _gravikViewController->Setup(*home);
    else LogError("[TileCatalogManager.SetupGravikView] homeIsland is null");
}

void CatalogGuide::ResetIdleTimer() {
    _idleTimer->Restart();
}

Task<> CatalogGuide::AfterStartupLogic() {
    LoadPendingVFX();
    ResetIdleTimer();
    // Not awaited, because its loop has no end.
    WatchBubbleTimer();
    // Growth goes before the onboarding, which is skipped once the home island is above level 0.
    co_await TryLevelUpIsland();
    if (!IsNewYearOnboardingCompleted()) co_await RunOnboarding();
    // The exchange clears the flag, so a later start with the same memory does not begin the
    // invitations anew.
    if (std::exchange(session->memory->isFirstSession, false)) RunGravikBubbleLogic();
}

// Welcomes the child back with the celebration of the tile that was tapped last.
void CatalogGuide::LoadPendingVFX() {
    const ResourcesGroupLoader& loader = *session->memory->vfxLoader;
    const Template<> effect = loader.LoadAssetFromPendingGroup(GetScope());
    if (!effect) return;
    session->report.LogFXShowUp();
    object->Scene().Add(effect);
    _gravikViewController->PlayWowAnimation();
    // The name of the pending group serves as the id of its sound too.
    session->sounds->PlaySoundById(loader.PendingGroup());
}

Task<> CatalogGuide::TryLevelUpIsland() {
    const std::optional<std::string> due = _islandsViewGenerator->IslandDueToGrow();
    if (!due) co_return;
    const Ref<IslandView> island = _islandsViewGenerator->GetIslandByKey(*due);
    if (!island) LogError("[TileCatalogManager.TryLevelUpIsland] island is null");
    if (!island || island->IsComplete()) {
        // A record of an island that is missing or already complete can lead to no growth, so it
        // is dropped rather than met again at the next start.
        _islandsViewGenerator->ResetLastIsland();
        co_return;
    }
    // The popup gets the level to come: an island at level 2 is announced as 3, and is raised only
    // when the popup's task has ended.
    co_await _giftBoxPromoPopup->ShowGiftPopup(island->TileIdx, island->Level() + 1, *due);
    session->sounds->PlaySoundById("ny_present_apply");
    _islandsViewGenerator->LevelUpIsland(*island);
    _gravikViewController->PlayEnjoyAnimation();
}

bool CatalogGuide::IsNewYearOnboardingCompleted() const {
    // For English the onboarding counts as done without any flag being stored.
    return session->IsEnglish() || session->storage->ReadInt(NEW_YEAR_ONBOARDING_COMPLETE_FLAG) > 0;
}

// It tells of an island on which nothing stands yet. A new device may still wait to hear what the family has built.
Task<> CatalogGuide::RunOnboarding() {
    co_await session->progress.Settled();
    const Ref<IslandView> home = _islandsViewGenerator->HomeIsland();
    if (!home || home->Level() > 0) co_return;
    co_await session->Silence(); // the mascot may still praise an island's growth
    session->sounds->PlaySoundById("Catalog_step_1_teller", "voice");
    co_await RealSeconds(4);
    // The flag is saved only if the animations report success; otherwise a later start tries
    // again.
    if (co_await _gravikViewController->PlayOnboardingAnimations())
        session->storage->SaveInt(NEW_YEAR_ONBOARDING_COMPLETE_FLAG, 1);
}

// The mascot needs no bubble for the island that it stands on.
Ref<IslandView> CatalogGuide::IslandToInviteTo() const {
    const Ref<IslandView> island = _islandsViewGenerator->NotCompletedIsland();
    return island == _islandsViewGenerator->HomeIsland() ? nullptr : island;
}

void CatalogGuide::RunGravikBubbleLogic() {
    const Ref<IslandView> island = IslandToInviteTo();
    if (!island) return;
    // The mascot stands on the home island. If that is out of view, the invitation is put off to
    // the timer.
    if (_islandsViewGenerator->HomeIsland()->IsVisible()) Invite(island, true);
    else RunBubbleTimer();
}

void CatalogGuide::Invite(Ref<IslandView> island, bool firstTime) {
    _gravikViewController->ShowForBubbleAnimation();
    _bubble->ShowBubble([this, island, firstTime] {
        _scroll->GoToTransform(*island->object);
        session->report.LogBubbleTap();
        // Only the first bubble sets the timer, and does so when it is tapped. A bubble brought by
        // the timer just moves the strip, so the two do not chain on.
        if (!firstTime) return;
        PointAt(*island);
        RunBubbleTimer();
    });
}

// By the calendar, so that it runs on while the child plays a game.
void CatalogGuide::RunBubbleTimer() {
    // Set at 10:00, it falls due at 10:07. A child who plays until 10:20 is invited soon after
    // coming back.
    session->memory->bubbleDue = DateTime::Now() + std::chrono::minutes(7);
}

Task<> CatalogGuide::WatchBubbleTimer() {
    // Bound to the session's memory, so a time set before the scene was reloaded still counts. The
    // first look is immediate and the next follow every ten seconds.
    for (std::optional<DateTime>& due = session->memory->bubbleDue;; co_await RealSeconds(10)) {
        if (!due || DateTime::Now() <= *due) continue;
        // Cleared first, so that one due time gives at most one bubble, even if no island is left
        // to invite to.
        due.reset();
        if (const Ref<IslandView> island = IslandToInviteTo()) Invite(island, false);
    }
}

void CatalogGuide::OnIdleTimeout() {
    const Ref<Object> focus = _islandsObserver->CurrentFocus();
    if (!focus || _giftBoxPromoPopup->IsOpen()) return;
    if (IslandView& island = focus->Get<IslandView>(); !island.IsComplete()) PointAt(island);
}

void CatalogGuide::PointAt(IslandView& island) {
    session->PointAt(*island.object, island.PlayButton());
    session->report.LogFingerShowUp("IslandFinger");
}

}
