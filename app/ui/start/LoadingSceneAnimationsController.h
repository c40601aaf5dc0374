// Plays the logo: its "Start" once, then "Long" for ever.
#pragma once
#include "app/records/Language.h"
#include "engine/figures/Figure.h"

namespace app {

class LoadingSceneAnimationsController : public engine::Component {
public:
    // For logos that play by themselves. The start screen sets it, as it comes before the texts.
    static inline Language startLanguage = Language::Eng;

    engine::Event<> OnJingleAnimationCompleted;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    engine::Task<> Startup(Language language);
    bool InProcess() const { return inProcess; }

private:
    void SetJingleLocalizedSkin(Language language);

    engine::Ref<engine::Figure> jingleAnimator;
    bool playsAtOnce = false, inProcess = false;
};

}
