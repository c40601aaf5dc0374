// What a parent does, in the whole app.
#include "app/accounts/testing/ScriptedAccountModule.h"
#include "app/accounts/timer/TimerViews.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "app/root/testing/TestApp.h"
#include "app/ui/start/ISupportMessenger.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::HasSubstr;
using testing::Not;

namespace {

// A test may launch the same app several times, as a family would on later days. What one launch
// has stored is there for the next.
struct Family : testing::Test {
    template <class Window> testing::AssertionResult Sees() {
        // The text after the result appears only on failure, and names the window that didn't
        // come.
        return app.PlayUntil([this] { return bool(app.Find<Window>()); }) << "; no " << NameOf(typeid(Window));
    }
    // The ASSERT macros return from this helper only, so a test that calls it goes on after a
    // failure.
    void GoesThroughTheFunnel(const std::string& id) {
        ASSERT_TRUE(Sees<StartWindow>());
        TestParent::SignIn(id);
        ASSERT_TRUE(Sees<BirthDateWindow>());
        TestParent::EnterBirthDate();
        ASSERT_TRUE(app.ReachesCatalog());
    }
    void UsesTheAccountButton() {
        app.services().onboarding->ShowAccountPopup({});
        TestParent::Tap("LogoutButton");
        TestParent::PassGate();
    }
    const User& user() const { return app.root().global().User; }
    static std::string Events() { return ReadFile(AnalyticsFile::Path()).Or(""); }

    TestApp app;
};

}

TEST_F(Family, SignsInStaysSignedInAndMakesRoomForAnother) {
    app.Launch();
    GoesThroughTheFunnel("11");
    // The birth date may reach the user's data after the catalog has opened, so time is played
    // until it is there.
    ASSERT_TRUE(app.PlayUntil([&] { return user().Personal.BirthDate.has_value(); }));
    EXPECT_THAT(Events(), HasSubstr(R"("Intent":"Continue","Name":"BirthDate")"));
    EXPECT_EQ(app.services().notifications.Scheduled().size(), 1u);

    app.Launch();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(user().Auth.Puid, 11);
    // The one notification scheduled after the funnel is gone once the app is opened again.
    EXPECT_TRUE(app.services().notifications.Scheduled().empty());
    UsesTheAccountButton();
    EXPECT_EQ(app.services().signIn.AuthToken(), "");

    app.Launch();
    ASSERT_TRUE(app.ReachesCatalog());
    // After signing out, the next launch still leads to the catalog, but without a current entry.
    // The same button now opens the way to a second account.
    EXPECT_FALSE(app.root().global().CurrentVentrel.Exists);
    UsesTheAccountButton();
    GoesThroughTheFunnel("22");
    EXPECT_EQ(user().Auth.Puid, 22);
}

TEST_F(Family, IsToldOfAMissingNetworkAndTriesAgain) {
    app.server.Stop();
    app.Launch();
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::SignIn("11");
    ASSERT_TRUE(Sees<OnboardingFailWindow>());
    EXPECT_EQ(app.Find<OnboardingFailWindow>()->Reason(), FailReason::Offline);

    app.server.Start();
    TestParent::Tap("LoginButton");
    ASSERT_TRUE(Sees<BirthDateWindow>());
}

TEST_F(Family, ARestartDuringTheSignInBeginsOneNewFunnel) {
    app.Launch();
    int ends = 0;
    // The service outlives a restart of the flow, so this one subscription counts the ends of both
    // the abandoned funnel and the new one.
    app.services().onboarding->End.Subscribe(app.root(), [&] { ++ends; });
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::Tap("StartButton");
    app.root().StartRestartGame();
    // One frame in which a leftover of the stopped sign-in could show its failure window.
    app->Frame();
    EXPECT_FALSE(app.Find<OnboardingFailWindow>());
    GoesThroughTheFunnel("11");
    EXPECT_EQ(ends, 1);
}

TEST_F(Family, AChatThatDoesNotOpenLeavesTheWindowsUsable) {
    app.Launch();
    // Open() only notes who asked and is done at once. Whether the chat counts as open is set
    // separately, so the test can play a chat that never appears.
    struct : ISupportMessenger {
        Task<> Open(std::string webModule) override { return from = webModule, Ready(); }
        bool IsOpen() const override { return open; }
        std::string from;
        bool open = false;
    } chat;
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::Tap("StartButton");
    TestParent::Tap("Close");
    // The first round leaves the chat closed. That Help can be tapped again in the second shows
    // that the windows weren't left locked.
    for (const bool opens : {false, true}) {
        TestParent::Tap("Help");
        chat.open = opens;
        TestParent::PassGate();
        EXPECT_EQ(std::exchange(chat.from, ""), "onboarding");
    }
    // The second round left the chat open, so the button below it can't be tapped and Tap throws.
    // Clearing the flag is enough to free it.
    EXPECT_ANY_THROW(TestParent::Tap("LoginButton"));
    chat.open = false;
    EXPECT_NO_THROW(TestParent::Tap("LoginButton"));
}

TEST_F(Family, AnAddressThatALongLineWouldCutInTwoIsScrubbedToo) {
    ASSERT_TRUE(app.StartsToCatalog());
    // After 990 dashes and a blank, the address takes up characters 992 to 1021, so a cut at 1000
    // would fall inside it and leave two halves.
    common::DebugTarv::LogError(common::DebugTag::Critical, std::string(990, '-') + " mother.of.two@mail.example.com end");
    app->Frame();
    // Two spaces, the one before the address and the one after it, with nothing left between them.
    EXPECT_THAT(Events(), HasSubstr("--  end"));
}
