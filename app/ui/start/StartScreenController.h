// What a child sees while the app starts: the splash window with its jingle, and after a while a button for help.
#pragma once
#include "app/records/Language.h"
#include "app/ui/windows/UIWindowManager.h"

namespace app {

// What the onboarding brings to it. Whatever is left out is skipped.
struct SplashSource {
    std::function<std::shared_ptr<common::ILocalizer>()> makeLocalizer;
    // Shows the splash window, which offers help after the delay.
    std::function<void(common::IWindowManager&, float helpDelay, std::function<void()> onHelp)> showSplash;
    std::optional<Language> jingle;
};

class StartScreenController : public engine::Mortal, public engine::Owner {
public:
    static constexpr int ANIM_DURATION = 3100;      // milliseconds
    static constexpr float HELP_BUTTON_DELAY = 5.0; // seconds

    explicit StartScreenController(UIWindowManager& windowManager, SplashSource source = {});

    engine::Task<> ShowStartScreen();
    // The windows take no touches while the chat is open.
    void ShowMessenger();
    // Start-up waits for this, so it comes even if the splash fails.
    bool AnimationFinished() const { return animationFinished; }

private:
    void ShowSplash();

    engine::Ref<UIWindowManager> _windowManager;
    SplashSource source;
    engine::Task<> visit;
    bool animationFinished = false;
};

}
