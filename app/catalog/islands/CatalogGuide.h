// Leads the child about: greets, hands over an island's gift, and points to an island that waits to be built.
#pragma once
#include "app/catalog/CatalogSession.h"
#include "app/catalog/scrolling/ScrollObservers.h"

namespace common {
class IdleTimer;
}

namespace app::catalog {

class BubbleViewController;
class GiftBoxPromoPopupManager;
class GravikViewController;
class IslandsViewGenerator;
class IslandView;

class CatalogGuide : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    // When the islands are built: puts the mascot on the first, and watches which of them is in view.
    void Setup();
    // When the catalog is uncovered.
    engine::Task<> AfterStartupLogic();
    // The child has just done something.
    void ResetIdleTimer();

private:
    void LoadPendingVFX();
    engine::Task<> TryLevelUpIsland();
    bool IsNewYearOnboardingCompleted() const;
    engine::Task<> RunOnboarding();

    engine::Ref<IslandView> IslandToInviteTo() const;
    void RunGravikBubbleLogic();
    void Invite(engine::Ref<IslandView> island, bool firstTime);
    void RunBubbleTimer();
    engine::Task<> WatchBubbleTimer();
    void OnIdleTimeout();
    void PointAt(IslandView& island);

    engine::Ref<CatalogScrollRect> _scroll;
    engine::Ref<IslandsViewGenerator> _islandsViewGenerator;
    engine::Ref<GravikViewController> _gravikViewController;
    engine::Ref<BubbleViewController> _bubble;
    engine::Ref<GiftBoxPromoPopupManager> _giftBoxPromoPopup;
    engine::Ref<common::IdleTimer> _idleTimer;

    std::optional<ScrollGroupObserver> _islandsObserver;
};

}
