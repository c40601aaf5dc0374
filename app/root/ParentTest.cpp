// What a parent does, in the whole app.
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/accounts/testing/ScriptedAccountModule.h"
#include "app/accounts/timer/TimerViews.h"
#include "app/backend/Commands.h"
#include "app/messages/services/CommonServices.h"
#include "app/messages/testing/TestPage.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/root/testing/TestApp.h"
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "common/log/LogRecorder.h"
#include "engine/canvas/Label.h"
#include "engine/device/Clipboard.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Preferences.h"
#include "engine/touch/Input.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The fixture gives each test its own TestApp and the walks that several tests share. A test
// launches the app, drives it through TestParent's taps and typing, and plays it on until a window
// or state turns up. The helpers hold ASSERT checks, which leave just the helper that fails: the
// calling test is marked as failed but runs on with its next line.
struct Parent : testing::Test {
    // tapsTwice is static, so it outlives the test that sets it. Resetting it here also covers a
    // test that an ASSERT left early; otherwise later tests would run with doubled taps.
    ~Parent() override { TestParent::tapsTwice = false; }
    // Plays the app until the window can be found, so callers need no delay of their own. The
    // window's type name goes onto the result, so that a failed wait tells which window was
    // missing.
    template <class Window> testing::AssertionResult Sees() {
        return app.PlayUntil([this] { return bool(app.Find<Window>()); }) << "; no " << NameOf(typeid(Window));
    }
    void GoesThroughTheFunnel(const std::string& id) {
        ASSERT_TRUE(Sees<StartWindow>());
        TestParent::Tap("StartButton");
        SignsIn(id);
    }
    // Needs the sign-in window to be open or on its way, and a user who still has to give a birth
    // date. Someone who is already signed in does not get through here.
    void SignsIn(const std::string& id) {
        ASSERT_TRUE(Sees<FakeAuthWindow>());
        TestParent::Type(id);
        ASSERT_TRUE(Sees<BirthDateWindow>());
        TestParent::EnterBirthDate();
        ASSERT_TRUE(app.ReachesCatalog());
    }
    // The same button serves both ways. With a family signed in, passing the gate signs it out;
    // with nobody signed in, it brings up FakeAuthWindow. The caller has to know which of the two
    // applies and wait for its outcome.
    void UsesTheAccountButton() {
        TestParent::Tap("Parents");
        TestParent::Tap("LogoutButton");
        ASSERT_TRUE(Sees<ParentControlPopup>());
        TestParent::PassGate();
    }
    const User& user() const { return app.root().global().User; }
    // Takes the key out of each scheduled notification's JSON payload, in the order the service
    // lists them. The tests compare with ElementsAre, so an extra, missing or reordered reminder
    // fails them.
    std::vector<std::string> Reminders() const {
        std::vector<std::string> keys;
        for (const Notification& one : app.services().notifications.Scheduled())
            keys.push_back(FromJsonText<PushPayload>(one.IntentData)->NotificationKey);
        return keys;
    }
    // Falls back to an empty text if the file can't be read, so a missing log shows up as a failed
    // HasSubstr.
    static std::string Events() { return ReadFile(AnalyticsFile::Path()).Or(""); }

    TestApp app;
};

// Both values are parameters, not captures: a coroutine keeps its parameters in its own frame, so
// checked and versionSupported stay valid after the handler that started it has returned. The
// AppManager is held by reference and must outlive the wait.
Task<> AnswerLate(AppManager& app, Completion<> checked, bool versionSupported) {
    co_await checked;
    if (versionSupported) app.msgs().versionCheckSupported();
    else app.msgs().versionCheckNotSupported();
}

// Looks again in each frame, because the page a test is interested in may open long after this was
// started. With loadsByItself off, a page stays in its loading state until the test finishes or
// fails it.
Task<> KeepPagesLoading(Owner&) {
    while (co_await NextFrame())
        if (const TestPage page; page) page.view->loadsByItself = false;
}

}

TEST_F(Parent, SignsInStaysSignedInAndMakesRoomForAnother) {
    app.Launch();
    GoesThroughTheFunnel("11");
    ASSERT_TRUE(app.PlayUntil([&] { return user().Personal.BirthDate.has_value(); }));
    EXPECT_THAT(Events(), HasSubstr(R"("Intent":"Continue","Name":"BirthDate")"));
    // The fourth reminder, not-minigame-runned-push, belongs to this first run: after the next
    // launch the list is down to three.
    EXPECT_THAT(Reminders(), ElementsAre("second-day-push", "third-day-push", "fifth-day-push", "not-minigame-runned-push"));

    app.Launch();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(user().Auth.Puid, 11);
    EXPECT_THAT(Reminders(), ElementsAre("second-day-push", "third-day-push", "fifth-day-push"));
    // Gives the signed-in family something to lose. The check after the sign-out then shows that
    // the gift went with the account and was not just absent all along.
    app.services().gifts.UnlockNextGift();
    ASSERT_TRUE(app.services().gifts.AvailableGift());
    UsesTheAccountButton();
    // Checked before any further wait: the token is gone as soon as the gate is passed, not only
    // once the catalog is back.
    EXPECT_EQ(app.services().signIn.AuthToken(), "");
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(app.services().gifts.AvailableGift());

    app.Launch();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(app.root().global().CurrentVentrel.Exists);
    UsesTheAccountButton();
    SignsIn("22");
    EXPECT_TRUE(DeviceScreenHelper::IsHorizontalOrientation());
    EXPECT_EQ(user().Auth.Puid, 22);
}

TEST_F(Parent, ArrivesWhereSingleTapsLeadThoughAllIsTappedTwice) {
    TestParent::tapsTwice = true;
    app.Launch();
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::Tap("StartButton");
    ASSERT_TRUE(Sees<FakeAuthWindow>());
    app->Play(0.5f);
    // Enters the text through Input and taps SignIn separately, so that this button gets a doubled
    // tap of its own.
    app->Get<Input>().Type("11");
    TestParent::Tap("SignIn");
    ASSERT_TRUE(Sees<BirthDateWindow>());
    TestParent::EnterBirthDate();
    ASSERT_TRUE(app.ReachesCatalog());

    TestParent::Tap("Clock");
    TestParent::PassGate();
    // Start must leave the timer running and Cancel must leave it stopped, in the order on, off,
    // on. If the second tap of a pair undid the first, IsActive would differ from limited.
    for (const bool limited : {true, false, true}) {
        TestParent::Tap(limited ? "Start" : "Cancel");
        EXPECT_EQ(app.Find<TimerController>()->Time().IsActive(), limited);
    }
    TestParent::Tap("Close");
    // Lets a second pass before looking, so that a late effect of the extra tap on Close would
    // show as well.
    app->Play(1);
    EXPECT_TRUE(app.ShowsCatalog());

    // The second round proves that closing the chat by a double tap leaves the Parents button and
    // the gate usable.
    for (int i = 0; i < 2; ++i) {
        TestParent::Tap("Parents");
        TestParent::Tap("HelpButton");
        TestParent::PassGate();
        ASSERT_TRUE(app.PlayUntil([] { return MiroskMessengerInitializer::Instance->IsOpen(); }));
        TestParent::Tap("Close");
        EXPECT_FALSE(MiroskMessengerInitializer::Instance->IsOpen());
    }
    UsesTheAccountButton(); // signs out
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(app.root().global().CurrentVentrel.Exists);
}

TEST_F(Parent, GoesOnAtTheBirthDateIfTheAppWasClosedThere) {
    app.Launch();
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::SignIn("11");
    ASSERT_TRUE(Sees<BirthDateWindow>());
    // Launches again with the date still open: the sign-in is stored by now, but the funnel is not
    // finished.
    app.Launch();
    // Waits for either window, so a wrong return to the start ends the wait at once and is caught
    // by the next check instead of by a timeout.
    ASSERT_TRUE(app.PlayUntil([&] { return app.Find<BirthDateWindow>() || app.Find<StartWindow>(); }));
    EXPECT_FALSE(app.Find<StartWindow>() || app.Find<FakeAuthWindow>());
    TestParent::EnterBirthDate();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(user().Auth.Puid, 11);
}

TEST_F(Parent, IsAskedForTheBirthDateAtTheNextStartIfTheNetworkWentDuringTheSignIn) {
    ASSERT_TRUE(app.StartsToCatalog());
    UsesTheAccountButton();
    ASSERT_TRUE(Sees<FakeAuthWindow>());
    // The network goes after the sign-in window has opened and before the id is entered, so it is
    // the sign-in itself that fails, with Offline as its reason.
    app.server.Stop();
    TestParent::Type("11");
    ASSERT_TRUE(Sees<OnboardingFailWindow>());
    EXPECT_EQ(app.Find<OnboardingFailWindow>()->Reason(), FailReason::Offline);
    TestParent::Tap("Games");
    ASSERT_TRUE(app.ReachesCatalog());

    ASSERT_TRUE(app.server.Start());
    app.Launch();
    ASSERT_TRUE(Sees<BirthDateWindow>());
    TestParent::EnterBirthDate();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(user().Personal.BirthDate);
    // One more start without entering a date: reaching the catalog shows that the answer was kept.
    app.Launch();
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST_F(Parent, IsAskedForTheBirthDateIfNobodyKnowsWhetherThatWasEverDone) {
    app.SignIn(11);
    // Leaves the device with a finished onboarding and a signed-in user, but without a birth date
    // having been given in this test.
    RealmDatabase::SaveString("onboardingCompleteFlag", "complete");
    const auto goesBack = [&] {
        TestParent::Tap("Games");
        ASSERT_TRUE(app.ReachesCatalog());
        // The restart has to reach the catalog too, which the loop below checks. Going back thus
        // silences the question within the session, while the next launch asks again.
        app.root().StartRestartGame(); // as a link does
    };
    // Each entry holds whether the date is asked for at that start, and what the parent does then.
    // First the question is dodged, so the second start asks again; there it is answered, so the
    // third goes straight to the catalog. The order matters, since each start builds on what the
    // one before left stored.
    const std::pair<bool, std::function<void()>> starts[] = {
        {true, goesBack}, {true, TestParent::EnterBirthDate}, {false, [] {}}};
    for (const auto& [asked, answer] : starts) {
        app.Launch();
        ASSERT_TRUE(app.PlayUntil([&] { return app.Find<BirthDateWindow>() || app.ShowsCatalog(); }));
        EXPECT_EQ(bool(app.Find<BirthDateWindow>()), asked);
        answer();
        ASSERT_TRUE(app.ReachesCatalog());
    }
}

TEST_F(Parent, TypesNothingIntoWhatTheEndOfPlayTimeCovers) {
    ASSERT_TRUE(app.StartsToCatalog());
    app.Find<TimerController>()->Start(1);
    UsesTheAccountButton();
    ASSERT_TRUE(Sees<FakeAuthWindow>());
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().timer.IsBlocked(); }));
    // The sign-in window is still open underneath the block. Were the text to reach it, the
    // sign-in would go through and the window would be gone.
    TestParent::Type("11");
    EXPECT_TRUE(app.Find<FakeAuthWindow>());
    TestParent::Tap("Close");
    TestParent::PassGate();
    // The block has been lifted by the gate, and the window below is used as it stands. Ending up
    // with 22 shows that nothing of the earlier 11 was taken.
    SignsIn("22");
    EXPECT_EQ(user().Auth.Puid, 22);
}

TEST_F(Parent, WhoWouldRatherNotSignInGetsTheGamesBack) {
    ASSERT_TRUE(app.StartsToCatalog());
    const auto triesAndCancels = [&] {
        UsesTheAccountButton();
        ASSERT_TRUE(Sees<FakeAuthWindow>());
        // Signing in turns the device upright; going back to the games has to turn it sideways
        // again.
        EXPECT_FALSE(DeviceScreenHelper::IsHorizontalOrientation());
        TestParent::Tap("Close");
        ASSERT_TRUE(Sees<OnboardingFailWindow>());
    };
    triesAndCancels();
    TestParent::Tap("Games");
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(DeviceScreenHelper::IsHorizontalOrientation());
    triesAndCancels();
    // This time the fail window is left unanswered. The next start must still lead to the games.
    app.Launch();
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST_F(Parent, IsToldThatTheBackEndHasSignedTheFamilyOutAndCanSignInAgain) {
    app.SignIn(11);
    ASSERT_TRUE(app.StartsToCatalog());
    // Refuses one request only, so the sign-in that follows isn't refused as well.
    app.server.Misbehave("/v2/users/me", {.status = 401, .times = 1});
    app.root().StartRestartGame();
    ASSERT_TRUE(Sees<AccountPopup>());
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_THAT(app.Find<AccountPopup>()->UIDocument().Named("Notice").GetLabel().text, HasSubstr("sign in again"));
    // The refusal has already signed the family out, so this button now leads through the gate to
    // a new sign-in.
    TestParent::Tap("LogoutButton");
    TestParent::PassGate();
    EXPECT_TRUE(Sees<FakeAuthWindow>());
}

TEST_F(Parent, IsToldOfAnEditThatTheBackEndRefuses) {
    app.SignIn(11);
    ASSERT_TRUE(app.StartsToCatalog());
    const auto nameOnDevice = [] { return Json::Parse(*RealmDatabase::LoadUser(11)).Or({})["personal"]["name"].Plain(); };
    // Remembers the stored name, whatever it is, to recognise the rollback by it.
    const std::string before = nameOnDevice();
    app.server.Misbehave("/v1/users/me", {.status = 422});
    std::make_shared<ComUserUpdate>("Masha", std::nullopt, std::nullopt)->SendAsync();
    // No frame has been played since SendAsync, so the edit is on the device before the back end
    // can have answered. The 422 then takes it back, and the last check waits for the old name.
    EXPECT_EQ(nameOnDevice(), "Masha");
    ASSERT_TRUE(Sees<AccountPopup>());
    EXPECT_THAT(app.Find<AccountPopup>()->UIDocument().Named("Notice").GetLabel().text, HasSubstr("not accepted"));
    EXPECT_TRUE(app.PlayUntil([&] { return nameOnDevice() == before; }));
}

TEST_F(Parent, IsAskedAgainForABirthDateThatTheBackEndRefuses) {
    app.Launch();
    // Has no limit on its number of refusals, so it holds until Behave. It is set before the
    // funnel, because the birth date is sent while the funnel runs; the catalog is reached all the
    // same.
    app.server.Misbehave("/v1/users/me", {.status = 422});
    GoesThroughTheFunnel("11");
    ASSERT_TRUE(Sees<AccountPopup>());
    EXPECT_THAT(app.Find<AccountPopup>()->UIDocument().Named("Notice").GetLabel().text, HasSubstr("next start"));
    app.server.Behave();
    app.root().StartRestartGame();
    ASSERT_TRUE(Sees<BirthDateWindow>());
    TestParent::EnterBirthDate();
    ASSERT_TRUE(app.ReachesCatalog());
    // The date must have arrived in the user before the app is launched again, or the last start
    // could come too early to prove that it was accepted.
    ASSERT_TRUE(app.PlayUntil([&] { return user().Personal.BirthDate.has_value(); }));
    app.Launch();
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST_F(Parent, SignsInAgainAndTheEditThatARefusedTokenHeldBackArrives) {
    app.SignIn(11);
    ASSERT_TRUE(app.StartsToCatalog());
    app.server.Misbehave("/v1/users/me", {.status = 401, .times = 1});
    std::make_shared<ComUserUpdate>("Masha", std::nullopt, std::nullopt)->SendAsync();
    ASSERT_TRUE(app.PlayUntil([&] { return !app.root().global().CurrentVentrel.Exists; }));
    ASSERT_TRUE(Sees<AccountPopup>());
    app.SignIn(11);
    ASSERT_TRUE(app.StartsToCatalog());
    // The edit is not sent again by the test. Its arrival shows that it was kept through the
    // refused token and the sign-out, and delivered after the new sign-in.
    EXPECT_TRUE(app.PlayUntil([&] { return app.backEnd.UserOf(11)["personal"]["name"] == "Masha"; }));
    EXPECT_TRUE(app.root().global().CurrentVentrel.Exists);
    EXPECT_TRUE(app.PlayUntil([&] { return app.root().global().User.Personal.Name == "Masha"; }));
}

TEST_F(Parent, IsToldOfAMissingNetworkAndTriesAgain) {
    app.server.Stop();
    app.Launch();
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::SignIn("11");
    ASSERT_TRUE(Sees<OnboardingFailWindow>());
    EXPECT_EQ(app.Find<OnboardingFailWindow>()->Reason(), FailReason::Offline);

    ASSERT_TRUE(app.server.Start());
    // Leads straight on to the birth date; the id is not typed a second time.
    TestParent::Tap("LoginButton");
    ASSERT_TRUE(Sees<BirthDateWindow>());
}

TEST_F(Parent, ARestartDuringTheSignInBeginsOneNewFunnel) {
    app.Launch();
    int ends = 0;
    app.services().onboarding->End.Subscribe(app.root(), [&] { ++ends; });
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::Tap("StartButton");
    app.root().StartRestartGame();
    app->Frame();
    EXPECT_FALSE(app.Find<OnboardingFailWindow>());
    GoesThroughTheFunnel("11");
    // Only the new funnel may report an end. A count of 2 would mean that the one cut off by the
    // restart had reported one too.
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(Reminders(), ElementsAre("second-day-push", "third-day-push", "fifth-day-push"));
}

TEST_F(Parent, HelpLeavesTheWindowsUsableHoweverTheChatEnds) {
    app.Launch();
    ASSERT_TRUE(Sees<StartWindow>());
    TestParent::Tap("StartButton");
    // Cancelling the sign-in brings up the window that has the Help and LoginButton buttons, on
    // which the rest of this test works.
    TestParent::Tap("Close");
    const auto close = [] { TestPage().view->Send(R"({"m": "system.w.close_wv"})"); };
    const auto fails = [] {
        TestPage().view->FailLoading("no route");
        TestParent::Tap("CloseButton"); // of the popup that says so
    };
    // The chat ends in three ways: its page fails to load, it is closed while still loading, or it
    // is closed after loading. In the last case the button underneath must be out of reach while
    // the chat covers it, which Tap reports by throwing.
    const std::function<void()> ends[] = {fails, close, [&] {
                                              TestPage().view->FinishLoading();
                                              EXPECT_ANY_THROW(TestParent::Tap("LoginButton"));
                                              close();
                                          }};
    // Has to run before the first Help, or the page would finish loading by itself and the first
    // two endings would not be met.
    KeepPagesLoading(app.root());
    for (const auto& end : ends) {
        TestParent::Tap("Help");
        TestParent::PassGate();
        EXPECT_THAT(TestPage().view->request.url, HasSubstr("onboarding"));
        end();
    }
    EXPECT_NO_THROW(TestParent::Tap("LoginButton"));
}

TEST_F(Parent, CanAnswerAndCloseTheSignInThatAChatBehindHelpAsksFor) {
    ASSERT_TRUE(app.StartsToCatalog());
    // Cancelling comes first and signing in second, so that the family exists at the end and the
    // final check can tell that the second answer took effect.
    const std::function<void()> answers[] = {[] { TestParent::Tap("Close"); },
                                             [&] {
                                                 app->Get<Input>().Type("11");
                                                 TestParent::Tap("SignIn");
                                             }};
    for (const auto& answer : answers) {
        TestParent::Tap("Parents");
        TestParent::Tap("HelpButton");
        TestParent::PassGate();
        ASSERT_TRUE(app.PlayUntil([] { return MiroskMessengerInitializer::Instance->IsOpen(); }));
        app->Play(0.5f);
        // Hands the handler the request that a chat page would post, which brings the sign-in up
        // in front of the open chat.
        WebServerMessageHandler::Handle({.method = "POST", .path = "/msg/mirosk/auth/client", .body = "{}"});
        ASSERT_TRUE(Sees<FakeAuthWindow>());
        app->Play(0.5f);
        answer();
        EXPECT_FALSE(app.Find<FakeAuthWindow>());
        // Either answer returns to the chat, not to the catalog: Parents stays covered until the
        // chat itself is closed.
        EXPECT_TRUE(MiroskMessengerInitializer::Instance->IsInFront());
        EXPECT_ANY_THROW(TestParent::Tap("Parents"));
        TestParent::Tap("Close");
        ASSERT_FALSE(MiroskMessengerInitializer::Instance->IsOpen());
    }
    EXPECT_TRUE(app.root().global().CurrentVentrel.Exists);
}

TEST_F(Parent, IsToldWhenTheNetworkGoesWhileTheChatLoads) {
    ASSERT_TRUE(app.StartsToCatalog());
    KeepPagesLoading(app.root());
    TestParent::Tap("Parents");
    TestParent::Tap("HelpButton");
    TestParent::PassGate();
    // The page is kept loading, so the network goes in the middle of the load. The popup must then
    // replace the chat, not join it.
    ASSERT_TRUE(MiroskMessengerInitializer::Instance->IsOpen());
    app.server.Stop();
    EXPECT_TRUE(Sees<NoInternetPopup>());
    EXPECT_FALSE(MiroskMessengerInitializer::Instance->IsOpen());
}

TEST_F(Parent, AChatThatWasOpenedFromTheSplashHoldsStartUpAndLeavesTheDeviceAsIsNeeded) {
    // Opens Help while the version check is still unanswered, and answers it only with the chat in
    // front. Ten seconds later neither the start window nor the update window may have come up;
    // closing the chat lets start-up go on. The handler waits on a copy of checked while the test
    // completes the original, so this relies on copies sharing one state.
    const auto asksForHelp = [&](bool versionSupported = true) {
        const Completion<> checked;
        app.Launch().On<Cmd::CheckVersionSupported>([=](AppManager& app) { return AnswerLate(app, checked, versionSupported); });
        app.Play(6);
        TestParent::Tap("Help");
        checked.Complete();
        app.Play(10);
        EXPECT_FALSE(DeviceScreenHelper::IsHorizontalOrientation());
        EXPECT_FALSE(app.Find<StartWindow>() || app.Find<ForceUpdateWindow>());
        TestPage().view->Send(R"({"m": "system.w.close_wv"})");
    };
    asksForHelp();
    ASSERT_TRUE(Sees<StartWindow>());
    // Plays on for a second, so that a late turn of the device would be noticed. The start and
    // update windows need it upright, the catalog sideways.
    app.Play(1);
    EXPECT_FALSE(DeviceScreenHelper::IsHorizontalOrientation());

    app.SkipOnboarding();
    asksForHelp();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(DeviceScreenHelper::IsHorizontalOrientation());

    asksForHelp(false);
    ASSERT_TRUE(Sees<ForceUpdateWindow>());
    app.Play(1);
    EXPECT_FALSE(DeviceScreenHelper::IsHorizontalOrientation());
}

TEST_F(Parent, CopiesAnAddressThatNothingOpens) {
    app.Launch().On<Cmd::CheckVersionSupported>([](AppManager& app) { app.msgs().versionCheckNotSupported(); });
    ASSERT_TRUE(Sees<ForceUpdateWindow>());
    TestParent::Tap("Update");
    ASSERT_TRUE(Sees<UIPopupOneButton>());
    // Nothing opens the store address here, so the popup appears in its place and its button puts
    // the address on the clipboard.
    TestParent::Tap("Button");
    EXPECT_THAT(app->Get<Clipboard>().Text(), HasSubstr("store.example.test"));
}

TEST_F(Parent, ARestartPutsTheChatAwayBeforeItTurnsTheDevice) {
    ASSERT_TRUE(app.StartsToCatalog());
    MiroskMessengerInitializer::Instance->RunWebView();
    app.Play(1);
    EXPECT_FALSE(DeviceScreenHelper::IsHorizontalOrientation());
    app.root().StartRestartGame();
    // A single frame: the chat must be gone at once, not only when the catalog returns.
    app->Frame();
    EXPECT_FALSE(MiroskMessengerInitializer::Instance->IsOpen());
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(DeviceScreenHelper::IsHorizontalOrientation());
}

TEST_F(Parent, TheTokenReachesTheChatAndNoLogEventOrFile) {
    constexpr const char* token = ScriptedAccountModule::TOKEN;
    // Created before the app starts, so that messages from start-up on are counted too.
    const common::LogRecorder log;
    // Must be set before the start, when the module is made; this one supplies the known token
    // that is searched for below.
    app.options.makeAccountModule = [] { return std::make_unique<ScriptedAccountModule>(); };
    ASSERT_TRUE(app.StartsToCatalog());
    // Turns every log tag on, so that a message with the token couldn't stay unnoticed just
    // because its tag was off.
    common::DebugTarv::SetMaskList(common::DebugTag::GetAllTags());
    app.services().signIn.AuthAsync();
    ASSERT_TRUE(app->Await(MiroskMessengerInitializer::Instance->RunWebView()));
    TestPage().Send(SystemGetParentTokenMessage());
    app.Play(1);
    // The counterpart to the searches below: they mean something only if the token was really in
    // use and got as far as the page.
    EXPECT_THAT(Json(TestPage().Heard()).Compact(), HasSubstr(token));
    app.services().signIn.LogoutAsync();
    app.Play(1);
    // Quits before the files are searched, so that whatever is written on the way out is searched
    // as well.
    app.Quit();

    EXPECT_EQ(log.Count(token), 0);
    EXPECT_EQ(RealmDatabase::ReadString(RealmDatabase::ACCESS_TOKEN_KEY), "");
    EXPECT_THAT(Events(), HasSubstr("send_parent_user_token"));
    for (const auto& file : std::filesystem::recursive_directory_iterator(app.data.Path()))
        EXPECT_FALSE(file.is_regular_file() && Contains(ReadFile(file).Or(""), token)) << file;
}

TEST_F(Parent, TheEndOfPlayTimePausesAndHidesAWebGameUntilTheGateIsPassed) {
    ASSERT_TRUE(app.StartsToCatalog());
    TestParent::Tap("Clock");
    TestParent::PassGate();
    app.Find<TimerController>()->Start(1);
    TestParent::Tap("Close");
    TileCatalogService::HandleLaunchGame({.gameId = "bubbles"}, nullptr);
    ASSERT_TRUE(app.PlayUntil([] { return TestPage() && TestPage().view->Visible(); }));
    // Taken while the game is visible and held from here on, so that the checks look at the same
    // page while it is hidden and after it returns.
    const TestPage page;
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().timer.IsBlocked(); }));
    app.Play(0.1f);
    EXPECT_FALSE(page.view->Visible());
    // The game hears two messages of this kind in this order: active false when the time is up,
    // then active true once the gate is passed.
    EXPECT_EQ(page.Heard("game.u.pause").at(0)["active"], false);
    EXPECT_THAT(Events(), HasSubstr("BlockByTimer"));

    TestParent::Tap("Close");
    TestParent::PassGate();
    EXPECT_TRUE(page.view->Visible());
    EXPECT_EQ(page.Heard("game.u.pause").at(1)["active"], true);
}

TEST_F(Parent, TheEndOfPlayTimeClosesTheChatAndOutlastsARestartAndTheNextStart) {
    const auto hears = [&] { return app->Get<Mixer>().Loudness() > 0.001f; };
    ASSERT_TRUE(app.StartsToCatalog());
    ASSERT_TRUE(app.PlayUntil(hears));
    app->SetFocus(false); // a child who looks elsewhere hears nothing either
    app.Play(2);
    EXPECT_FALSE(hears());
    app->SetFocus(true);
    ASSERT_TRUE(app.PlayUntil(hears));
    app.Find<TimerController>()->Start(1);
    TestParent::Tap("Parents");
    TestParent::Tap("HelpButton");
    TestParent::PassGate();
    ASSERT_TRUE(MiroskMessengerInitializer::Instance->IsOpen());
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().timer.IsBlocked(); }));
    EXPECT_FALSE(MiroskMessengerInitializer::Instance->IsOpen());
    // Lets sound that is fading out die away. The wait after it has to fail: nothing may be heard
    // within its limit of 5.
    app.Play(2);
    EXPECT_FALSE(app.PlayUntil(hears, 5));

    app.root().StartRestartGame();
    app->Frame();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_ANY_THROW(TestParent::Tap("Parents"));

    app.Quit();
    // Done between Quit and Launch, so that the next start reads the changed stamp and the closing
    // app can't overwrite it.
    Preferences::SetInt("timer_record_timestamp", Preferences::GetInt("timer_record_timestamp") - 60); // game time raced
    app.Launch();
    // Losing and regaining focus mutes and restores the sound elsewhere in this test; here the
    // return must not bring it back, as the block still holds.
    app->SetFocus(false);
    app->SetFocus(true);
    EXPECT_FALSE(app.PlayUntil(hears, 5)); // no jingle either
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(hears());
    EXPECT_ANY_THROW(TestParent::Tap("Parents"));
    TestParent::Tap("Close");
    TestParent::PassGate();
    EXPECT_NO_THROW(TestParent::Tap("Parents"));
    EXPECT_TRUE(app.PlayUntil(hears));
}

TEST_F(Parent, LeavesNothingOpenOverTheGameThatALinkOpens) {
    ASSERT_TRUE(app.StartsToCatalog());
    // The four things a link may find open: the gate, the timer panel behind it, the popup behind
    // Parents, and the sign-in window. The cast drops the result of Sees, which here serves just
    // as a wait.
    const std::function<void()> opens[] = {
        [] { TestParent::Tap("Clock"); }, [] { TestParent::Tap("Clock"), TestParent::PassGate(); },
        [] { TestParent::Tap("Parents"); }, [&] { UsesTheAccountButton(), (void)Sees<FakeAuthWindow>(); }};
    for (const auto& open : opens) {
        open();
        app.services().deepLinks.LinkArrived(R"(gravik://open?run_game={"gameId":"bubbles"})");
        ASSERT_TRUE(app.PlayUntil([] { return TestPage() && TestPage().view->Visible(); }));
        EXPECT_FALSE(app.Find<UIWindowBase>() || app.Find<FakeAuthWindow>() || app.Find<TimerSettingsPanel>());
        // Leaves the game, so that the next round starts from the catalog again.
        app.root().StartRestartGame();
        ASSERT_TRUE(app.ReachesCatalog());
    }
}

TEST_F(Parent, IsToldWhenTheBackEndRefusesEverySignIn) {
    app.server.Misbehave("/v2/users/me", {.status = 401});
    app.Launch();
    // The first three refusals lead back to the start window, where the next round begins; the
    // fourth ends in the fail window.
    for (int attempt = 0; attempt < 4; ++attempt) {
        ASSERT_TRUE(Sees<StartWindow>());
        TestParent::SignIn("11");
    }
    ASSERT_TRUE(Sees<OnboardingFailWindow>());
    EXPECT_EQ(app.Find<OnboardingFailWindow>()->Reason(), FailReason::SignInRefused);
    EXPECT_ANY_THROW(TestParent::Tap("Games")); // there are none yet
    TestParent::Tap("ContinueFree");
    EXPECT_TRUE(app->Quitting());

    app.SkipOnboarding();
    app.Launch(); // the token is stored, and refused first
    // Three rounds are enough here, because the stored token was already refused at launch: 1 + 3
    // makes the same four refusals as above.
    for (int attempt = 0; attempt < 3; ++attempt) {
        ASSERT_TRUE(Sees<AccountPopup>());
        TestParent::Tap("LogoutButton");
        TestParent::PassGate();
        ASSERT_TRUE(Sees<FakeAuthWindow>());
        TestParent::Type("11");
    }
    ASSERT_TRUE(Sees<OnboardingFailWindow>());
    TestParent::Tap("Games");
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(app.root().global().CurrentVentrel.Exists);
}

TEST_F(Parent, SignsOutThoughTheUserCannotBeFetchedAndKeepsTheGamesWithoutANetwork) {
    app.SignIn(11);
    app.server.Stop();
    ASSERT_TRUE(app.StartsToCatalog());
    UsesTheAccountButton();
    // Signing out needs no answer from the back end: the token is gone although the server is
    // stopped.
    EXPECT_EQ(app.services().signIn.AuthToken(), "");
    ASSERT_TRUE(app.ReachesCatalog());

    TestParent::Tap("Parents");
    TestParent::Tap("LogoutButton");
    // Now that nobody is signed in, the button would start a sign-in. Without a network it says so
    // before the gate is even shown.
    ASSERT_TRUE(Sees<NoInternetPopup>());
    TestParent::Tap("CloseButton");
    EXPECT_TRUE(app.ShowsCatalog());
    ASSERT_TRUE(app.server.Start());
    // Unlike a stopped server, this one takes the requests and leaves them unanswered. The popup
    // must then come from a time limit of the app's own, within the 3 allowed below.
    app.server.Misbehave("/*", {.never = true});
    TestParent::Tap("Parents");
    TestParent::Tap("LogoutButton");
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<NoInternetPopup>()); }, 3)); // whatever the network swallows
    TestParent::Tap("CloseButton");
    app.server.Behave("/*");
    UsesTheAccountButton();
    EXPECT_TRUE(Sees<FakeAuthWindow>());
}

TEST_F(Parent, AnAddressThatALongLineWouldCutInTwoIsScrubbedToo) {
    ASSERT_TRUE(app.StartsToCatalog());
    // The 990 dashes and a space put 991 characters before the address, which is 30 long. A cut at
    // 1000, say, would fall inside it and leave two pieces that no longer look like an address.
    common::DebugTarv::LogError(common::DebugTag::Critical, std::string(990, '-') + " mother.of.two@mail.example.com end");
    app->Frame();
    // The two spaces are those that stood on either side of the address: it is removed whole, and
    // the text around it stays.
    EXPECT_THAT(Events(), HasSubstr("--  end"));
}
