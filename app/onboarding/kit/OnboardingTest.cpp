/*
 * Plays the whole kit against a scripted host and taps its windows by the names of their buttons.
 * The host writes down what it is asked, the tests add the window in front before a tap, and the
 * resulting list is compared as one story. Funnel owns the clock, the texts, the host and the kit,
 * which the tests of windows, gate and popups share. The gate tests also read the number that is
 * asked for, so that they can answer rightly or just beside it.
 */
#include "app/onboarding/kit/Onboarding.h"
#include "app/onboarding/Localizer.h"
#include "app/onboarding/OnboardingComponents.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/onboarding/windows/WindowProviders.h"
#include "app/ui/testing/TestUI.h"
#include "common/log/LogRecorder.h"
#include "engine/base/Random.h"
#include "engine/canvas/Label.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using namespace TestParent;
using enum LoginOutcome;
using testing::ElementsAre;

namespace {

// Tells all that it is asked, and the windows in front of which it is, as one story.
struct ScriptedHost : IOnboardingDelegate, common::IAnalyticsDelegate {
    UserViewModel CurrentUser() const override { return user; }
    bool RecoveredUserCompletedOnboarding() const override { return recovered; }
    bool HasGamesToGoBackTo() const override { return hasGames; }
    Task<bool> FindConnection() override { return Ready(online); }
    // Autologin is looked at first, so "refetch" means skipLogin without it. Outcomes are used up
    // in order, and once they run out every attempt succeeds, which lets each story come to an
    // end.
    Task<LoginOutcome> LoginFlow(bool autologin, bool skipLogin) override {
        told.push_back(autologin ? "auto" : skipLogin ? "refetch" : "login");
        WillLoadUserData.Raise();
        return Ready(attempts < outcomes.size() ? outcomes[attempts++] : LoginSuccess);
    }
    Task<bool> LogoutCurrentUser(bool silent) override {
        told.push_back(silent ? "reset" : "logout");
        // A silent logout reports failure on purpose: the stories that go on from "reset" to
        // "login" show that the funnel does not mind.
        return Ready(!silent);
    }
    void UpdateUserBirthDate(DateTime date) override { told.push_back(date.ToString("yyyy-MM-dd")); }
    void Help() override { told.push_back("help"); }
    void OpenUrl(const std::string& url) override { told.push_back(url); }
    void LogEvent(const std::string&, const common::EventParameters& all) override {
        // Index 1 is the Intent, because OnboardingAnalytics::Send puts Action and Intent in front
        // of all else.
        intents.push_back(all.at(1).second.AsText());
    }

    // Signed in and with a birth date, so PostLogin asks nothing unless a test takes the date
    // away.
    UserViewModel user{.IsDefault = false, .BirthDate = DateTime::From(2020, 1, 1)};
    bool recovered = false, hasGames = false, online = true;
    // Counted down by the fetcher below: with 2, the first two fetches fail and the third works.
    // It then runs below zero, where every fetch works, so it needs no reset between cases.
    int failingFetches = 0;
    std::vector<LoginOutcome> outcomes;
    std::size_t attempts = 0;
    std::vector<std::string> told, intents;
};

struct Funnel : TestUI {
    Funnel() {
        // The years on offer depend on today. With ages 2 to 7, this date puts both 2023 and 2024
        // among them, as the test of the birth date needs.
        DateTime::SetNow(DateTime::From(2026, 6, 1));
        AddOnboardingComponents(game.components);
        windows.AddProvider(game.Make<LintaroWindowProvider>());
        windows.AddProvider(game.Make<OnboardingWindowProvider>());
        global.SetLanguage(Language::Eng);
        windows.SetLocalizer(texts);
    }
    ~Funnel() override { DateTime::SetNow({}); }

    // Popups do not count: with the account popup open over the failure window, this still gives
    // the reason of the failure, which is why "auth_failed" stands twice in some stories.
    std::string Front() const {
        const auto window = windows.GetWindow<OnboardingFailWindow>();
        return window ? OnboardingFailWindow::GetReasonString(window->Reason()) : windows.GetWindow<UIWindowBase>()->Name();
    }
    Ref<ParentControlPopup> OpenGate() {
        kit.Windows().ShowParentControlPopup(Tells("closed"), Tells("passed"));
        game.Play(0.6f);
        return windows.GetPopup<ParentControlPopup>();
    }
    std::function<void()> Tells(std::string word) {
        // The word is copied, since the action may run long after this call.
        return [this, word] { host.told.push_back(word); };
    }

    GlobalModel global;
    std::shared_ptr<Localizer> texts = std::make_shared<Localizer>(global);
    ScriptedHost host;
    // The host is passed twice, as it takes the analytics as well. The kit is declared last
    // because it keeps references to the members above, and so it is also destroyed before them.
    Onboarding kit{{windows, host, host, texts,
                    [] {
                        return BirthDateConfig{true, 2, 7};
                    },
                    [this] { return host.online; }, [this] { return Ready(host.failingFetches-- <= 0); }}};
};

}

TEST_F(Funnel, ShowsTheWindowsThatTheHostsAnswersCallFor) {
    struct Case {
        std::function<void()> prepare;
        std::vector<std::string> taps;
        std::string story;
    };
    // Each story alternates between the window before a tap and what the tap made the host do.
    // With games to go back to, the welcome is skipped and the story begins with "auto". For a
    // guest, the logout button signs in, so the host is told "reset" and not "logout".
    const Case cases[] = {
        {[&] { host.recovered = true; }, {}, ""},
        {[] {}, {"StartButton"}, "lintaroStartV2 auto"},
        {[&] {
             // Both outcomes show as "auth_failed", and each tap resets and signs in anew; the
             // third attempt finds no outcome left and succeeds.
             host.outcomes = {AuthFailed, AuthTimeout};
         },
         {"StartButton", "LoginButton", "LoginButton"},
         "lintaroStartV2 auto auth_failed reset login auth_failed reset login"},
        {[&] { host.outcomes = {AuthFailed}, host.online = false; },
         {"StartButton", "LoginButton"},
         "lintaroStartV2 auto offline refetch"},
        {[&] { host.outcomes = {UserNotFetched}; },
         {"StartButton", "LoginButton"},
         "lintaroStartV2 auto catalog_config_failed refetch"},
        {[&] { host.outcomes = {AuthFailed}; },
         {"StartButton", "TopRight", "LogoutButton"},
         "lintaroStartV2 auto auth_failed auth_failed logout login"},
        {[&] { host.outcomes = {AuthFailed}, host.user.IsDefault = true; },
         {"StartButton", "TopRight", "LogoutButton"},
         "lintaroStartV2 auto auth_failed auth_failed reset login"},
        {[&] { host.outcomes = {AuthFailed}, host.hasGames = true; }, {"Games"}, "auto auth_failed"},
        {[&] { host.outcomes = {DeviceLimit}; }, {"StartButton", "TryAgainButton"}, "lintaroStartV2 auto deviceLimit login"},
        {[&] { host.outcomes = {DeviceLimit}, host.hasGames = true; }, {"Games"}, "auto deviceLimit"},
        {[&] { host.recovered = true, host.failingFetches = 2; },
         {"LoginButton", "LoginButton"},
         "catalog_config_failed catalog_config_failed"},
    };
    for (const Case& one : cases) {
        // One kit and one host serve all cases, so whatever a prepare may have changed is put back
        // first.
        host.recovered = host.hasGames = host.user.IsDefault = false, host.online = true, host.attempts = 0;
        host.outcomes.clear(), host.told.clear();
        one.prepare();
        const Task<> funnel = kit.AppStart();
        for (const std::string& name : one.taps) {
            // The funnel has to be waiting before each tap, or the case lists more taps than it
            // needs.
            EXPECT_FALSE(funnel.Done());
            host.told.push_back(Front());
            Tap(name);
        }
        EXPECT_TRUE(funnel.Succeeded());
        // Going back to the games ends on the splash too, as AppStart fetches the catalog either
        // way.
        EXPECT_EQ(Front(), "lintaroSplashV2");
        EXPECT_EQ(Join(host.told, " "), one.story);
    }
}

TEST_F(Funnel, TakesOnlyARealBirthDate) {
    host.user.BirthDate.reset();
    const Task<> funnel = kit.StartManualLoginFlow(true, false);
    Type("4529"); // 45 and 52 are no days
    // The day left by the typing is 29, and 2023 has no 29 February, so the button must not let it
    // through. In 2024 the same day is real, and is told once although the button is tapped twice.
    for (const char* name : {"February", "2023", "ContinueButton"}) Tap(name);
    EXPECT_FALSE(funnel.Done());
    game.Tap(*game.FindAll<DropDown>().back()->object);
    for (const char* name : {"2024", "ContinueButton", "ContinueButton"}) Tap(name);
    EXPECT_TRUE(funnel.Succeeded());
    EXPECT_THAT(host.told, ElementsAre("login", "2024-02-29"));
}

TEST_F(Funnel, TheGateOpensOnlyForTheRightNumber) {
    const auto press = [&](int digit) {
        // Looks the popup up at each press, so that it also serves the second gate.
        game.Tap(*game.Find<ParentControlPopup>()->UIDocument().Named("Num" + ToText(digit)).object);
    };

    const auto gate = OpenGate();
    const int password = gate->Service().Password();
    // The right digits come one place late: for 63 the keys are 1, 6, 3, so the first pair is 16,
    // and the 3 that follows must not open the gate either.
    for (const int digit : {1, password / 10, password % 10}) press(digit);
    game.Play(2);
    EXPECT_EQ(gate->Service().Num1, 0);
    EXPECT_TRUE(host.told.empty());
    PassGate();

    const int next = OpenGate()->Service().Password();
    press(next / 10);
    press(next % 10);
    // The right number is in, but the gate has not reported it yet. Closing it now must count as
    // closed, with no second "Number" among the intents.
    game.Tap(*game.Find<ParentControlPopup>()->UIDocument().Named("CloseButton").object);
    game.Play(2);
    EXPECT_THAT(host.told, ElementsAre("passed", "closed"));
    EXPECT_THAT(host.intents, ElementsAre("Open", "Number", "Open"));
}

TEST_F(Funnel, AChildWhoHammersOnTheKeysStaysOutsideAndAParentGetsIn) {
    Ref<ParentControlPopup> gate = OpenGate();
    // True only for the stroke that completes the number, so an answer that stands for several
    // frames is not counted again.
    const auto isAnswered = [&](int digit) {
        const bool before = gate->Service().Complete();
        game.Get<Input>().Type(ToText(digit));
        game.Frame();
        return gate->Service().Complete() && !before;
    };
    const int number = gate->Service().Password();
    // The right number followed at once by another key must not open the gate, as the check below
    // shows by finding it still there.
    for (const int digit : {number / 10, number % 10, number / 10}) isAnswered(digit);
    game.Play(2);
    ASSERT_TRUE(gate) << "who types on was only lucky";
    for (int i = 0; i < 100; ++i) EXPECT_FALSE(isAnswered(7)) << "a key that is held counts once";

    int answers = 0;
    // Each stroke plays one frame, so at 4 frames a second the 2400 strokes below make ten minutes
    // of hammering.
    game.scope->frameRate = 4;
    for (int stroke = 0; stroke < 10 * 60 * 4; ++stroke) {
        // Reopens the gate on every 50th stroke, 48 times in all, so a fresh gate must not be a
        // way round the waiting.
        if (stroke % 50 == 49) { // closes it, and calls it up again
            Tap("CloseButton");
            game.PlayUntil([&] { return !gate; });
            gate = OpenGate();
        }
        answers += isAnswered(RandomInteger(1, 10));
    }
    // A few lucky hits are allowed, but none may open the gate: all that was told is "closed".
    EXPECT_LE(answers, 5);
    EXPECT_THAT(host.told, testing::Each("closed"));

    game.scope->frameRate = 60;
    game.Play(10);
    // Two more keys, then a long pause: earlier hammering must not lock out a parent who takes the
    // time.
    for (const int digit : {1, 2}) isAnswered(digit);
    game.Play(20);
    PassGate();
    EXPECT_EQ(host.told.back(), "passed");
}

TEST_F(Funnel, EveryWayOutAsksTheGateFirst) {
    // Each way must leave the host untouched until the gate is passed, and then tell it exactly
    // one thing. An unknown link opens nothing, so only the privacy page follows it. The help mail
    // ends with its encoded body, where a space is %20 and a colon %3A.
    const std::pair<std::function<void()>, const char*> ways[] = {
        {[&] { kit.Windows().ShowForceUpdateWindow({}), Tap("HelpL"); }, "help"},
        {[&] { kit.Windows().HandleHyperlink("unknown"), kit.Windows().HandleHyperlink("privacy"); }, "/privacy/en.html"},
        {[&] { kit.Windows().HandleHyperlink("help_email"); }, "what%20happened%3A"},
        {[&] { kit.Windows().ShowAccountPopup(false, {}, Tells("out"), Tells("in")), Tap("LogoutButton"); }, "out"},
        {[&] {
             host.user.IsDefault = true, kit.Windows().ShowAccountPopup(false, {}, Tells("out"), Tells("in")),
             Tap("LogoutButton");
         },
         "in"}};
    for (const auto& [go, told] : ways) {
        host.told.clear();
        go();
        EXPECT_TRUE(host.told.empty());
        PassGate();
        EXPECT_THAT(host.told, ElementsAre(testing::EndsWith(told)));
    }
}

TEST_F(Funnel, HelpNeedsANetworkAndSaysSoBeforeTheGate) {
    host.online = false;
    kit.Windows().RedirectToHelpUrl();
    // The scripted answer is ready at once, so the popup is already up here without a frame being
    // played.
    EXPECT_FALSE(windows.GetPopup<ParentControlPopup>());
    EXPECT_THAT(windows.GetPopup<NoInternetPopup>()->UIDocument().Named("WriteToUs").GetLabel().text,
                testing::HasSubstr("help@example.test"));
    EXPECT_THAT(host.told, ElementsAre());
}

TEST_F(Funnel, PopupsCloseOnce) {
    kit.Windows().ShowAccountPopup(true, Tells("account"), {});
    // A tap on the popup's own background does not close it. Of the two quick taps outside it,
    // only one may run the action.
    Tap("PopupBackground"), game.Play(1);
    EXPECT_TRUE(host.told.empty());
    game.Tap({20, 20}), game.Tap({20, 20}), game.Play(1);
    kit.Windows().ShowNoInternetPopup(Tells("internet"), "");
    Tap("CloseButton"), game.Play(1);
    EXPECT_THAT(host.told, ElementsAre("account", "internet"));
    EXPECT_FALSE(game.Find<UIWindowBase>());

    kit.Windows().ShowNoInternetPopup(Tells("too late"), "");
    // The close has begun but its action has not run when all popups are closed, so "too late" is
    // never told and the count stays at 2.
    Tap("CloseButton");
    windows.CloseAllPopups();
    game.Engine::Frame(1); // as long as a restart may take
    EXPECT_EQ(host.told.size(), 2);
}

TEST_F(Funnel, EveryLayoutHasItsTextsInBothLanguages) {
    const common::LogRecorder log;
    for (const Language language : {Language::Eng, Language::Rus}) {
        global.SetLanguage(language);
        // Goes through the layouts by listing the folder, so a new one is covered without a change
        // here. One frame is played for each, and a text that cannot be found shows up in the log.
        for (const std::string& path : game.scope->resources.List("Windows", {".json"})) {
            Object& copy = game.top->Add(game.scope->LoadTemplate(path));
            copy.Get<UIWindowBase>().Initialize(path, texts, nullptr);
            game.Frame();
            copy.Destroy();
        }
    }
    EXPECT_EQ(log.Count("Failed to localize"), 0) << Join(log.Lines(), "\n");
    // Russian came last in the loop, so this proves that the texts followed the change of
    // language.
    EXPECT_EQ(texts->Localize("help"), "Помощь");
}

TEST(BirthDateYearValidator, ClearsAYearOutsideTheAges) {
    // Both bounds with their outer neighbours: 2 and 7 must stay, 1 and 8 must be cleared.
    for (const int age : {1, 2, 7, 8}) {
        std::string text;
        int caret = 0;
        // Digits go in one at a time, as if typed, and the validator itself changes text and
        // caret. In 2026, age 2 types 2024, which stays, and age 1 types 2025, which leaves the
        // text empty.
        for (const char digit : ToText(DateTime::Now().Year() - age)) BirthDateYearValidator{2, 7}(text, caret, digit);
        EXPECT_EQ(text.empty(), age < 2 || age > 7);
    }
}
