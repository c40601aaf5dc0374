/*
 * Checks how popups behave over a running game: when they go, what lies under them, and how often
 * a tap counts. Open shows a screen by name and plays half a second, so that its animation gets
 * time before a test touches it. Where a button is tapped twice, the second tap must find the
 * screen closing and do nothing.
 */
#include "app/ui/popups/CommonButtonsController.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/TutorialScreen.h"
#include "app/ui/testing/TestUI.h"
#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/web/WebView.h"
#include "kit/minigame/IGameInputLock.h"

using namespace app;
using namespace engine;

struct Popups : TestUI {
    template <class T> Ref<T> Open(const std::string& name) {
        const Ref<T> screen = screens.Spawn<T>(name);
        screen->Show();
        game.Play(0.5f);
        return screen;
    }
};

TEST_F(Popups, AMessageGoesAfterItsTimeOrAtATouch) {
    const auto timed = Open<UIMessageWindowScreen>(ScreenNames::Message);
    game.Play(3);
    // The new time counts from the end of the show animation, so after 2 s the message still
    // stands, and a second later it is gone.
    timed->Show(2); // another text
    game.Play(2);
    EXPECT_FALSE(timed->IsClosing());
    game.Play(1);
    EXPECT_FALSE(timed);
    const auto touched = Open<UIMessageWindowScreen>(ScreenNames::Message);
    game.Tap({5, 5});
    EXPECT_TRUE(touched->IsClosing());
}

TEST_F(Popups, TheBackButtonAnswersOnceATapWithinTheSafeAreaAndNotUnderAPopup) {
    struct Lock : Component, kit::IGameInputLock {
        bool IsLocked() const override { return level > 0; }
        void UnlockOneLevel() override { --level; }
        int level = 3;
    };
    Lock& lock = game.top->Add<Lock>();
    int backs = 0, clicks = 0;
    CommonButtonsController buttons([&] { ++backs; });
    buttons.TryCreateButtonsScreen();
    // The second call takes the same overlay and must not add a second handler.
    buttons.TryCreateButtonsScreen();
    game.Get<Display>().safeShares.min.x = 0.2f;
    Lock::Current = lock;
    const auto popup = Open<UIPopupOneButton>(ScreenNames::OneButton);
    popup->Init("text", "button", [&] { ++clicks; });

    game.Tap(*buttons.GetBackButtonObject());
    for (int tap = 0; tap < 2; ++tap) game.Tap(*popup->object->At("Card/Button"));
    game.Play(0.5f);
    game.Tap(*buttons.GetBackButtonObject());
    // The lock starts at 3; showing the popup takes one level and its button another, which leaves
    // 1. The back tap under the popup and the second button tap count for nothing.
    EXPECT_EQ(std::tuple(backs, clicks, lock.level), std::tuple(1, 1, 1));
    EXPECT_GT(game.ScreenPointOf(*buttons.GetBackButtonObject()).x, 256);

    screens.Restart();
    buttons.TryCreateButtonsScreen();
    EXPECT_TRUE(buttons.GetBackButtonObject());
}

TEST_F(Popups, ATapHintFollowsItsTargetInTheWorld) {
    const Camera& camera = game.Make<Camera>();
    Object& target = game.top->Add("Target");
    const auto tutorial = screens.Spawn<TutorialScreen>(ScreenNames::Tutorial);
    tutorial->Show(TutorialUiType::Tap);
    auto& hint = dynamic_cast<TutorialUiTap&>(*tutorial->GetChildScreen());
    hint.SetAdditionalSettings(target, true);
    hint.DoAction(false);
    // Moved after the hint has begun, so the finger must follow the target and not just start
    // there.
    target.position = {2, -1};
    game.Play(0.1f);
    EXPECT_LT(Distance(hint.object->At("Finger")->WorldPosition(), camera.WorldToScreen({2, -1})), 1);
}

TEST_F(Popups, TheConsentHidesThePageBelowItAndADoubleTapAgreesOnce) {
    WebView& page = WebView::AddTo(*game.top);
    page.SetVisible(true);
    int agreed = 0;
    const auto popup = Open<UIPopupDataProcessingConsent>(ScreenNames::Consent);
    // The delegate has to close the popup itself; the second tap is then refused by IsClosing.
    popup->SetOkButtonDelegate([&] { ++agreed, popup->Close(); });
    EXPECT_FALSE(page.Visible());
    for (int tap = 0; tap < 2; ++tap) game.Tap(*popup->OkButton->object);
    game.Play(0.5f);
    EXPECT_EQ(agreed, 1);
    EXPECT_TRUE(page.Visible());
}
