// Two families and a guest take turns on one device, by every way that there is from one to the next. Whoever plays finds nothing
// of the others, and leaves nothing in their records. Each marks all that is theirs with their own number.
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/backend/Commands.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/services/CommonServices.h"
#include "app/messages/testing/TestPage.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/root/testing/TestApp.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "engine/base/Random.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;

namespace {

constexpr std::int64_t families[] = {1111111, 2222222}, guest = 3333333, everybody[] = {1111111, 2222222, guest};

struct OneDevice : testing::Test {
    IGlobalModel& global() const { return app.root().global(); }
    std::int64_t Player() const { return global().CurrentVentrel.Exists ? global().CurrentVentrel.Uid : guest; }

    Task<Response> Begin(const std::string& route, const Json::Members& body = {}) {
        return WebServerMessageHandler::Handle({.method = "POST", .path = "/msg" + route, .body = Json(body).Compact()});
    }

    void ExpectNothingOfOthers(const std::string& where, const std::string& text) {
        for (const std::int64_t other : everybody)
            EXPECT_FALSE(other != Player() && Contains(text, ToText(other)))
                << where << " shows " << Player() << " something of " << other << ": " << text << "\n" << story;
    }
    void LooksAround() {
        Services& services = app.services();
        ExpectNothingOfOthers("the user", ToJsonText(global().User));
        ExpectNothingOfOthers("the token", services.backend->GetAuthToken().Value.value_or("") + services.signIn.AuthToken());
        ExpectNothingOfOthers("the difficulties", ToJsonText(global().DifficultyOfGames));
        ExpectNothingOfOthers("the reminders", ToJsonText(services.notifications.Scheduled()));
        EXPECT_LE(int(services.gifts.GetCollectedGifts().size()), gifts[Player()]) << story;
        for (const std::int64_t family : families) {
            std::string records = app.backEnd.UserOf(family).Compact();
            for (const char* game : {"garden", "META_GLOBAL_MAP"}) records += app.backEnd.ProgressOf(family, game).Compact();
            for (const std::int64_t other : everybody)
                EXPECT_FALSE(other != family && Contains(records, ToText(other)))
                    << "the server's record of " << family << " holds something of " << other << ": " << records << "\n" << story;
            const Json collected = Json::Parse(app.backEnd.ProgressOf(family, "META_GLOBAL_MAP")["progress"].AsText()).Or({});
            EXPECT_LE(int(collected["CollectedGifts"].Items().size()), gifts[family]) << story;
        }
    }

    auto RemindersOfPages() const {
        return std::ranges::count(app.services().notifications.Scheduled(), "Your garden waits", &Notification::Text);
    }

    // Through whatever windows stand in the way.
    void GoesToTheCatalog() {
        const auto toldOff = [&] { return app.Find<OnboardingFailWindow>() || app.Find<BirthDateWindow>(); };
        for (int windows = 0; windows < 9; ++windows) {
            ASSERT_TRUE(app.PlayUntil([&] {
                return app.ShowsCatalog() || toldOff() || app.Find<FakeAuthWindow>() || app.Find<StartWindow>();
            })) << story;
            app.Play(1);
            if (app.ShowsCatalog() && !app.Find<FakeAuthWindow>()) return;
            if (app.Find<FakeAuthWindow>()) TestParent::Type(ToText(Random(families)));
            else if (app.Find<BirthDateWindow>()) TestParent::EnterBirthDate();
            else if (app.Find<StartWindow>()) TestParent::Tap("StartButton");
            else if (app.Find<OnboardingFailWindow>() && online) TestParent::Tap("LoginButton");
            else if (app.Find<OnboardingFailWindow>()) SetOnline(true);
        }
        FAIL() << "no way to the catalog\n" << story;
    }
    void SetOnline(bool now) {
        if (std::exchange(online, now) == now) return;
        story += now ? "online, " : "offline, ";
        if (now) ASSERT_TRUE(app.server.Start());
        else app.server.Stop();
    }

    TestPage OpensTheGarden() {
        TileCatalogService::HandleLaunchGame({.gameId = "garden"}, nullptr);
        EXPECT_TRUE(app.PlayUntil([] { return TestPage() && TestPage().view->Visible(); })) << story;
        const TestPage page;
        page.Send(LcJsReadyMessage());
        page.Send(LcInitializedMessage());
        return page;
    }
    void Plays(const TestPage& page) {
        const std::string own = ToText(Player());
        story += "plays as " + own + ", ";
        page.Send(SaveProgressIncomingMessage(Json(Json::Members{{own, ++deeds}}).Compact()));
        Begin("/user/child/edit", {{"name", "Ann " + own}});
        Begin("/game/difficulty/set", {{"game_id", global().DifficultyOfGames->begin()->first}, {"difficulty", own}});
        Begin("/scheduleNotification",
              {{"title", own}, {"body", "Your garden waits"}, {"ticksToNotification", 99000000000000}});
        if (app.services().gifts.IsInitialized) {
            app.services().gifts.UnlockNextGift();
            ++gifts[Player()];
            app.services().gifts.TakeGift();
        }
        app.Play(Random(0.f, 3.f));
    }

    // By what a page may ask for.
    void TheGameChangesTheAccount() {
        const std::string next = ToText(Random(families));
        switch (RandomInteger(0, 5)) {
        case 0: story += "page signs out, ", Begin("/mirosk/logout"); break;
        case 1: story += "page clears the accounts, ", Begin("/mirosk/clearAccounts"); break;
        case 2:
            story += "page wipes the device, ";
            Begin("/user/delete");
            break;
        default: story += "page signs in, ", Begin("/mirosk/auth/client");
        }
        app->Play(0.5);
        if (!app.Find<FakeAuthWindow>()) return;
        if (RandomInteger(0, 3)) story += next + ", ", TestParent::Type(next);
        else story += "closed, ", app.Find<FakeAuthWindow>()->Cancel();
    }

    std::map<std::int64_t, int> gifts;
    int deeds = 0;
    bool online = true;
    std::string story;
    TestApp app;
};

TEST_F(OneDevice, LetsAGuestWhoSignsInFromAGameGoOnThere) {
    TestApp::SignIn(1111111);
    ASSERT_TRUE(app.StartsToCatalog());
    Plays(OpensTheGarden());
    app.services().signIn.LogoutAsync();
    app.Play(1);
    ASSERT_TRUE(app.ReachesCatalog());
    ASSERT_EQ(Player(), guest);

    const TestPage page = OpensTheGarden();
    const Task<Response> answer = Begin("/mirosk/auth/client");
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<FakeAuthWindow>()); }));
    TestParent::Type("1111111");
    EXPECT_THAT(app->Await(answer).body, testing::HasSubstr(R"("Success":true)"));
    EXPECT_TRUE(app.PlayUntil([&] {
        return global().User.Personal.Name == "Ann 1111111" && app.services().gifts.GetCollectedGifts().size() == 1 &&
               global().DifficultyOfGames->begin()->second == "1111111";
    }));
    ASSERT_TRUE(page && page.view->Visible());
    page.Send(SaveProgressIncomingMessage(R"({"1111111":9})"));
    EXPECT_TRUE(app.PlayUntil([&] { return app.backEnd.ProgressOf(1111111, "garden")["progress"] == R"({"1111111":9})"; }));
}

struct Turns : OneDevice, testing::WithParamInterface<int> {};

TEST_P(Turns, ShowNobodyWhatIsAnothers) {
    for (const std::int64_t family : families) {
        TestApp::SignIn(family); // from now on the back end knows them
        ASSERT_TRUE(app.StartsToCatalog());
    }
    for (int turns = 0; turns < 12 && !HasFailure(); ++turns) {
        SeedRandom(GetParam() * 100 + turns); // each launch begins with the same
        const TestPage page = OpensTheGarden();
        ExpectNothingOfOthers("the page", Json(page.Heard("lc.u.initialize")).Compact());
        Plays(page);
        LooksAround();
        const std::int64_t before = Player();
        if (RandomInteger(0, 2)) TheGameChangesTheAccount();
        app.Play(1);
        if (page && before == guest && Player() != guest) Plays(page);
        if (page) page.Send(GameEndIncomingMessage(true));
        GoesToTheCatalog();
        LooksAround();
        switch (RandomInteger(0, 6)) {
        case 0: SetOnline(!online); break;
        case 1: {
            story += "restart, ";
            const auto reminders = RemindersOfPages();
            app.Launch();
            GoesToTheCatalog();
            EXPECT_EQ(RemindersOfPages(), reminders) << story;
            break;
        }
        case 2:
            SetOnline(true); // without a network, nobody signs in there
            story += "account button, ";
            TestParent::Tap("Parents");
            TestParent::Tap("LogoutButton");
            ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<ParentControlPopup>()); })) << story;
            TestParent::PassGate();
        }
        GoesToTheCatalog();
        LooksAround();
    }
}

// DEVICES=40 tries so many.
int Devices() {
    const char* wanted = std::getenv("DEVICES");
    return ParseInt(wanted ? wanted : "").value_or(3);
}

INSTANTIATE_TEST_SUITE_P(, Turns, testing::Range(1, 1 + Devices()));

}
