// The mascot on the home island. Each of its acts calls off the one before, and ends in an idle loop.
#pragma once
#include "app/catalog/CatalogSession.h"
#include "engine/figures/Figure.h"

namespace app::catalog {

class IslandView;

class GravikViewController : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    void Setup(IslandView& homeIsland);
    void PlayEnjoyAnimation();
    void PlayWowAnimation() { Act("2_wow"); }
    void ShowForBubbleAnimation();
    void PlayDanceAnimation(float seconds) { Act("4_jingle", seconds); }
    // co_await says whether it got to the end of its lines.
    engine::Task<> PlayOnboardingAnimations();

private:
    // Once, or in a loop for so long.
    engine::Task<> Act(std::string animation, std::optional<float> seconds = {});
    // co_await goes on when it has been heard.
    engine::Task<> Say(std::string phrase, std::string gesture);
    void CallOff();
    void PlayIdleAnimation();

    engine::Ref<engine::Figure> _skeleton;
    engine::Vector _gravikLocalPosition;
};

}
