// Two families and a guest take turns on one device, by every way that there is from one to the next. Whoever plays finds nothing
// of the others, and leaves nothing in their records. Each marks all that is theirs with their own number.
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/accounts/modules/MiroskAccountManagerModuleFake.h"
#include "app/backend/Commands.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/services/CommonServices.h"
#include "app/messages/testing/TestPage.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/root/testing/TestApp.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "engine/base/Random.h"
#include "engine/canvas/Label.h"
#include "engine/storage/Preferences.h"
#include "kit/GameProtocol.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
namespace Game = kit::GameProtocol;

namespace {

// The numbers share no digit, so finding one of them in a text leaves no doubt whose it is. The
// guest's is a mark for the tests and no account.
constexpr std::int64_t families[] = {1111111, 2222222}, guest = 3333333, everybody[] = {1111111, 2222222, guest};

// A real account service may take longer than a start waits for it. It does its work in the end, or at once and tells only later.
struct SlowAccounts : MiroskAccountManagerModuleFake {
    using Fake = MiroskAccountManagerModuleFake;
    // Asked anew at the beginning of each wait, so a test can change it while earlier answers are
    // still open.
    static inline std::function<float()> seconds;
    static inline int asked = 0;
    // False delays the work together with its answer; true does the work at once and delays only
    // the telling, so for a while the service and the app disagree about who is signed in.
    static inline bool tellsLate = false;
    static inline std::optional<DropTokenResult> onlySays; // in place of dropping a token

    // Counts itself out before it answers, because the answer may put the next question at once.
    // Without a wait it does not pause at all.
    static Task<> AnswerLater(std::function<void()> answer) {
        ++asked;
        if (const float wait = seconds(); wait > 0) co_await RealSeconds(wait);
        --asked;
        answer();
    }
    // work is the fake's own call, taking the function that it should tell. Either the call as a
    // whole is put off, or its result is caught and passed on later.
    template <class Result> static void Take(std::function<void(Answer<Result>)> work, Answer<Result> answer) {
        if (!tellsLate) AnswerLater([=] { work(answer); });
        else work([=](const Result& result) { AnswerLater([=] { answer(result); }); });
    }
    void GetCurrentVentrel(Answer<CurrentVentrelResult> answer) override {
        Take<CurrentVentrelResult>([this](auto tell) { Fake::GetCurrentVentrel(tell); }, answer);
    }
    void Logout(Answer<LogoutResult> answer) override {
        Take<LogoutResult>([this](auto tell) { Fake::Logout(tell); }, answer);
    }
    // onlySays is looked at when the work is done and not when it is asked for. With it set, the
    // service answers but keeps the token.
    void DropToken(Answer<DropTokenResult> answer) override {
        Take<DropTokenResult>([this](auto tell) { onlySays ? tell(*onlySays) : Fake::DropToken(tell); }, answer);
    }
    // Each sign-in has a token of its own.
    void Login(Answer<LoginResult> answer) override {
        // Goes past Take, so a sign-in is not slowed down. The added text lets the app tell a new
        // sign-in from an old one of the same family, whose late refusal must not touch it.
        Fake::Login([answer](LoginResult result) {
            if (result.Success) result.Token->Value += "_new";
            answer(result);
        });
    }
};

// Knows a family that is not signed in here, and is slow to sign it in.
struct KnowingAccounts : MiroskAccountManagerModuleFake {
    void GetVentrels(Answer<VentrelsResult> answer) override { answer({1, true}); }
    void TryAutoLogin(Answer<LoginResult> answer) override {
        if (Preferences::HasKey(PREFS_UID_KEY)) MiroskAccountManagerModuleFake::TryAutoLogin(answer); // a number was typed
        else SlowAccounts::AnswerLater([=] { answer({.Success = true, .Token = {{"1111111"}}, .Uid = 1111111}); });
    }
};

// A test plays through one device, with everything marked by the number of Player(). Plays, Saves
// and PlaysTheMaze leave marks, LooksAround searches the app and the server's records for the
// marks of others, and ExpectAllDeeds makes sure that none has been lost.
struct OneDevice : testing::Test {
    // The settings are static and outlive a test, so all of them are reset here. Call it before
    // the start whose account service it should provide.
    void UseSlowAccounts(std::function<float()> seconds) {
        SlowAccounts::seconds = std::move(seconds);
        SlowAccounts::asked = 0;
        SlowAccounts::tellsLate = false;
        SlowAccounts::onlySays.reset();
        app.options.makeAccountModule = [] { return std::make_unique<SlowAccounts>(); };
    }
    // A family is signed in, and from now on the service takes so many `seconds`.
    void StartsWithSlowAccounts() {
        UseSlowAccounts([this] { return seconds; });
        TestApp::SignIn(1111111);
        ASSERT_TRUE(app.StartsToCatalog());
    }
    IGlobalModel& global() const { return app.root().global(); }
    std::int64_t Player() const { return global().CurrentVentrel.Exists ? global().CurrentVentrel.Uid : guest; }

    // Sends what a page would send, and hands back the task. Most callers drop it and go on while
    // the request may still be under way.
    Task<Response> Begin(const std::string& route, const Json::Members& body = {}) {
        return WebServerMessageHandler::Handle({.method = "POST", .path = "/msg" + route, .body = Json(body).Compact()});
    }

    void ExpectNothingOfOthers(const std::string& where, const std::string& text) {
        for (const std::int64_t other : everybody)
            EXPECT_FALSE(other != Player() && Contains(text, ToText(other)))
                << where << " shows " << Player() << " something of " << other << ": " << text << "\n"
                << story;
    }
    void LooksAround() {
        // A round is quiet once no answer is open after a further second; only then do the checks
        // see a settled app and not one between two families.
        do { // what follows an answer may ask again
            ASSERT_TRUE(app.PlayUntil([] { return SlowAccounts::asked == 0; })) << story;
            app.Play(1);
            if (!TestPage()) GoesToTheCatalog();
        } while (SlowAccounts::asked > 0);
        Services& services = app.services();
        ExpectNothingOfOthers("the user", ToJsonText(global().User));
        ExpectNothingOfOthers("the token", services.backend->GetAuthToken().Value.value_or("") + services.signIn.AuthToken());
        ExpectNothingOfOthers("the difficulties", ToJsonText(global().DifficultyOfGames));
        ExpectNothingOfOthers("the reminders", ToJsonText(services.notifications.Scheduled()));
        // At most as many gifts as this player has unlocked: some may still be missing, but one
        // too many would be another's.
        EXPECT_LE(int(services.gifts.GetCollectedGifts().size()), gifts[Player()]) << story;
        // The device keeps a guest's progress under -1, and no family's number may be in it.
        const std::string ofGuests = OnDevice("-1_garden") + OnDevice("-1_maze");
        for (const std::int64_t family : families) EXPECT_FALSE(Contains(ofGuests, ToText(family))) << ofGuests << "\n" << story;
        // Both families' records are looked through whoever is playing, since a wrong save could
        // land with the one who is away.
        for (const std::int64_t family : families) {
            std::string records = app.backEnd.UserOf(family).Compact();
            for (const char* game : {"garden", "maze", "META_GLOBAL_MAP"})
                records += app.backEnd.ProgressOf(family, game).Compact();
            for (const std::int64_t other : everybody)
                EXPECT_FALSE(other != family && Contains(records, ToText(other)))
                    << "the server's record of " << family << " holds something of " << other << ": " << records << "\n"
                    << story;
            const Json collected = Json::Parse(app.backEnd.ProgressOf(family, "META_GLOBAL_MAP")["progress"].AsText()).Or({});
            EXPECT_LE(int(collected["CollectedGifts"].Items().size()), gifts[family]) << story;
        }
    }

    static std::string OnDevice(const std::string& key) {
        return RealmDatabase::ReadWebGlGameData(key).Or({}).value_or(RealmDatabase::WebGlGameSave()).data.value_or("");
    }

    auto RemindersOfPages() const {
        return std::ranges::count(app.services().notifications.Scheduled(), "Your garden waits", &Notification::Text);
    }

    void PassesTheGate() {
        ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<ParentControlPopup>()); })) << story;
        TestParent::PassGate();
    }
    void UsesTheAccountButton() {
        TestParent::Tap("Parents");
        TestParent::Tap("LogoutButton");
        PassesTheGate();
    }
    // The patience tells by when the window has to come; ASlowLogOutIsAboutWhomeverItFoundSignedIn
    // gives 14 seconds, one less than the service takes.
    void SignsInFromThePage(const char* account, float patience = 60) {
        Begin("/mirosk/auth/client");
        ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<FakeAuthWindow>()); }, patience));
        TestParent::Type(account);
    }
    // Through whatever windows stand in the way.
    void GoesToTheCatalog() {
        const auto toldOff = [&] { return app.Find<OnboardingFailWindow>() || app.Find<BirthDateWindow>(); };
        // Deals with one window per round, nine at the most, so windows that keep coming back end
        // in a failure and not in an endless loop.
        for (int windows = 0; windows < 9; ++windows) {
            ASSERT_TRUE(app.PlayUntil([&] {
                return app.ShowsCatalog() || toldOff() || app.Find<FakeAuthWindow>() || app.Find<StartWindow>();
            })) << story;
            app.Play(1);
            if (app.ShowsCatalog() && !app.Find<FakeAuthWindow>()) return;
            // Signs in either family by chance, so whoever calls this must ask Player() again
            // afterwards.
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
        page.Send(LoadProgressIncomingMessage());
        // Whose progress is being asked for. Saves starts from this and not from whoever is signed
        // in by then.
        inPageOf = Player();
        EXPECT_TRUE(app.PlayUntil([&] { return !page.Heard("game.u.loaded_progress").empty(); })) << story;
        inPage = Json::Parse(page.Heard("game.u.loaded_progress").back()["progress"].AsText()).Or(Json::Members());
        return page;
    }
    // A built-in game. The test itself speaks for it.
    bool InTheMaze() const { return app.IsIn<mvu::Model::BuildInGameSession>(); }
    void OpensTheMaze() {
        TileCatalogService::HandleLaunchGame({.gameId = "maze"}, nullptr);
        // The start may be cut short by a late sign-out. That is no failure here; PlaysTheMaze
        // asks InTheMaze before each step.
        if (!app.PlayUntil([&] { return InTheMaze(); }, 20)) return;
        bool begins = false;
        Game::Initialize([&](const kit::InitializeDto&, kit::Callback) { begins = true; });
        ASSERT_TRUE(app.PlayUntil([&] { return begins; })) << story;
    }
    // Whoever plays may still be found out, and a sign-out that comes late ends the game.
    void PlaysTheMaze() {
        story += "maze, ";
        OpensTheMaze();
        std::optional<std::string> loaded;
        std::int64_t whose = Player();
        if (InTheMaze()) Game::LoadProgress([&](const std::string& progress) { loaded = progress; });
        (void)app.PlayUntil([&] { return loaded || !InTheMaze(); });
        Json record = Json::Parse(loaded.value_or("")).Or(Json::Members());
        for (int saves = 3; saves > 0 && InTheMaze(); --saves) {
            // A guest who turns into a family goes on with an empty record, because the guest's
            // deeds must not reach the family's.
            if (whose == guest && Player() != guest) whose = Player(), record = Json::Members();
            for (const std::int64_t other : everybody)
                EXPECT_FALSE(other != whose && Contains(record.Compact(), ToText(other))) << story;
            // The running number makes each deed unique, as in 1111111-5, so the server's record
            // can be searched for just this one.
            const std::string deed = ToText(whose) + "-" + ToText(++deeds);
            record.Set(deed, 1);
            done[whose].push_back(deed);
            Game::SaveProgress(record.Compact(), [] {});
            app.Play(Random(0.f, 4.f));
        }
        if (InTheMaze()) Game::ExitGame();
        GoesToTheCatalog();
    }
    // What a page knows stays theirs for whom it has loaded it, whoever is signed in by now. Only a guest goes on as the account.
    void Saves(const TestPage& page) {
        if (inPageOf == guest && Player() != guest) inPageOf = Player(), inPage = Json::Members();
        const std::string deed = ToText(inPageOf) + "-" + ToText(++deeds);
        inPage.Set(deed, 1);
        done[inPageOf].push_back(deed);
        page.Send(SaveProgressIncomingMessage(inPage.Compact()));
    }
    void Plays(const TestPage& page) {
        const std::string own = ToText(Player());
        story += "plays as " + own + ", ";
        // If the player has changed since the page last loaded or saved, what it knew is dropped;
        // otherwise one player's deeds would go into another's save.
        if (std::exchange(inPageOf, Player()) != Player()) inPage = Json::Members();
        Saves(page);
        Begin("/user/child/edit", {{"name", "Ann " + own}});
        Begin("/game/difficulty/set", {{"game_id", global().DifficultyOfGames->begin()->first}, {"difficulty", own}});
        Begin("/scheduleNotification", {{"title", own}, {"body", "Your garden waits"}, {"ticksToNotification", 99000000000000}});
        // The gifts may not be ready yet, and then nothing is counted, as gifts is the limit that
        // LooksAround goes by.
        if (app.services().gifts.IsInitialized) {
            app.services().gifts.UnlockNextGift();
            ++gifts[Player()];
            app.services().gifts.TakeGift();
        }
        app.Play(Random(0.f, 3.f));
    }

    std::string Arrived(std::int64_t family) const {
        return app.backEnd.ProgressOf(family, "garden").Compact() + app.backEnd.ProgressOf(family, "maze").Compact();
    }
    void ExpectAllDeeds(std::int64_t family) {
        const auto record = [&] { return Arrived(family); };
        const auto arrived = [&](const std::string& deed) { return Contains(record(), deed); };
        EXPECT_TRUE(app.PlayUntil([&] { return std::ranges::all_of(done[family], arrived); }))
            << "of " << Join(done[family], ", ") << " are left: " << record() << "\n"
            << story;
    }

    // By what a page may ask for.
    void TheGameChangesTheAccount(const TestPage& page) {
        const std::string next = ToText(Random(families));
        switch (RandomInteger(0, 5)) {
        case 0: story += "page signs out, ", Begin("/mirosk/logout"); break;
        case 1: story += "page clears the accounts, ", Begin("/mirosk/clearAccounts"); break;
        case 2:
            story += "page wipes the device, ";
            Begin("/user/delete");
            for (auto& [player, deeds] : done) { // what has not arrived by now is gone, too
                const std::string record = Arrived(player);
                std::erase_if(deeds, [&](const std::string& deed) { return !Contains(record, deed); });
            }
            break;
        default: story += "page signs in, ", Begin("/mirosk/auth/client");
        }
        // Saves at once, while the change of account is still under way, which is when a save is
        // most easily booked to the wrong player.
        if (page && !app.Find<FakeAuthWindow>()) Saves(page);
        app->Play(0.5);
        // Past this line a sign-in window is open. The page may even end beneath it before a
        // number is typed or the window is closed.
        if (!app.Find<FakeAuthWindow>()) return;
        if (page && !RandomInteger(0, 4)) story += "page ends, ", page.Send(GameEndIncomingMessage(true)), app.Play(3);
        if (!app.Find<FakeAuthWindow>()) return;
        if (RandomInteger(0, 3)) story += next + ", ", TestParent::Type(next);
        else story += "closed, ", app.Find<FakeAuthWindow>()->Cancel();
    }

    void ChatsWithSupport() {
        story += "chat, ";
        TestParent::Tap("Parents");
        for (const auto& label : app.Find<AccountPopup>()->object->FindAllBelow<Label>())
            ExpectNothingOfOthers("the popup", label->text);
        TestParent::Tap("HelpButton");
        PassesTheGate();
        TestPage chat;
        ASSERT_TRUE(app.PlayUntil([&] { return (chat = TestPage()) && !chat.view->scripts.empty(); })) << story;
        ExpectNothingOfOthers("the chat", Join(chat.view->scripts, "\n"));
        chat.view = nullptr; // it saves no progress
        if (!RandomInteger(0, 3)) TheGameChangesTheAccount(chat);
        MiroskMessengerInitializer::Instance->View().Hide();
    }

    std::map<std::int64_t, int> gifts;
    std::map<std::int64_t, std::vector<std::string>> done;
    Json inPage;
    std::int64_t inPageOf = 0;
    int deeds = 0;
    float seconds = 0;
    bool online = true;
    std::string story;
    TestApp app{{{"maze", {"app/root/test-resources/talker"}, "Root"}}};
};

TEST_F(OneDevice, LetsAGuestWhoSignsInFromAGameGoOnThere) {
    TestApp::SignIn(1111111);
    ASSERT_TRUE(app.StartsToCatalog());
    // Gives the family a name, a gift and a difficulty at the back end, which the sign-in below
    // must bring back.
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
    // The sign-in must not have closed the garden. Plays then finds that the page belonged to a
    // guest and begins with an empty record.
    ASSERT_TRUE(page && page.view->Visible());
    Plays(page);
    ExpectAllDeeds(1111111);
}

TEST_F(OneDevice, FollowsAnAccountServiceThatAnswersLate) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    Plays(OpensTheGarden());

    // A start waits 4.5 seconds in all by NetworkPatience. At 8 the catalog comes first, for a
    // guest without a token, and the family follows when the answer arrives.
    seconds = 8; // longer than a start waits
    app.root().StartRestartGame();
    app.Play(1);
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(Player(), guest);
    EXPECT_EQ(app.services().backend->GetAuthToken().Value, std::nullopt);
    EXPECT_TRUE(app.PlayUntil(
        [&] { return global().User.Personal.Name == "Ann 1111111" && app.services().gifts.GetCollectedGifts().size() == 1; }));

    seconds = 2; // in the middle of the start
    app.services().signIn.LogoutAsync();
    // The sign-out has already taken its 2 seconds, while the questions of the restart are
    // answered at once; so it is done in the middle of the start.
    seconds = 0;
    app.root().StartRestartGame();
    app.Play(5);
    LooksAround();
    EXPECT_EQ(Player(), guest);
}

TEST_F(OneDevice, KnowsTheChildHoweverLateTheServersAre) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    Begin("/user/child/edit", {{"name", "Ann"}, {"birthDate", DateTime::UtcNow().AddDays(-365 * 6 - 99).UnixSeconds() * 1000}});
    ASSERT_TRUE(app.PlayUntil([&] { return global().User.Personal.Name == "Ann"; }));

    seconds = 8;
    // Both rounds let the account answer after the maze has been opened by a guest; the second
    // does so with the server away, when the device alone must know the child.
    for (const bool now : {true, false}) {
        SetOnline(now);
        app.root().StartRestartGame();
        app.Play(1);
        ASSERT_TRUE(app.ReachesCatalog());
        OpensTheMaze();
        ASSERT_EQ(Player(), guest);
        ASSERT_TRUE(app.PlayUntil([&] { return Player() != guest; }));
        // Saved after the family has been recognised, so it must be under 1111111 with nothing
        // under -1. A level of its own for each round keeps an old save from passing.
        const std::string level = now ? "level 2" : "level 3";
        bool saved = false;
        Game::SaveProgress(level, [&] { saved = true; });
        EXPECT_TRUE(app.PlayUntil([&] { return saved; }));
        EXPECT_EQ(OnDevice("1111111_maze"), level);
        EXPECT_EQ(OnDevice("-1_maze"), "");
        EXPECT_TRUE(app.PlayUntil([&] { return global().User.Personal.Name == "Ann"; }));
        EXPECT_EQ(global().DifficultyOfGames->at("blocks"), "hard");
        Game::ExitGame();
        ASSERT_TRUE(app.ReachesCatalog());
    }

    seconds = 0; // now it is the back end that is late, on a device that does not know the child
    SetOnline(true);
    // Clears the device's records, so that only the back end knows the child, and it is silent for
    // now. Until it answers, blocks stays at easy.
    RealmDatabase::RemoveAll();
    TestApp::SignIn(1111111);
    app.server.Misbehave("/v2/users/me", {.never = true});
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(global().DifficultyOfGames->at("blocks"), "easy");
    OpensTheMaze();
    // Changing the maze before the back end answers must not keep blocks from turning to hard
    // afterwards.
    Game::UpdateDifficulty("medium");
    Game::ExitGame();
    app.server.Behave();
    EXPECT_TRUE(app.PlayUntil([&] { return global().DifficultyOfGames->at("blocks") == "hard"; }));
}

TEST_F(OneDevice, SignsNobodyOutWhoHasSignedInSinceThatWasAskedFor) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    OpensTheGarden();
    // The clearing takes 4 seconds and the second family signs in within that time. The 9 seconds
    // below let the clearing end, and it must not touch the newcomer.
    seconds = 4;
    Begin("/mirosk/clearAccounts");
    SignsInFromThePage("2222222");
    app.Play(9);
    EXPECT_EQ(Player(), 2222222);
    seconds = 0;
    app.Launch();
    GoesToTheCatalog();
    EXPECT_EQ(Player(), 2222222);
}

TEST_F(OneDevice, KeepsTheDifficultyThatAGuestHasReached) {
    ASSERT_TRUE(app.StartsToCatalog());
    OpensTheMaze();
    Game::UpdateDifficulty("hard");
    app.Launch();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(global().DifficultyOfGames->at("maze"), "hard");
}

TEST_F(OneDevice, ARefusedTokenSignsNobodyOutWhoHasSignedInMeanwhile) {
    // The second account is the same family signing in again, where the new token is what tells it
    // from the refused sign-in.
    for (const char* account : {"2222222", "1111111"}) {
        seconds = 0;
        ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
        OpensTheGarden();
        seconds = 4;
        app.server.Misbehave("/v2/users/me", {.status = 401, .times = 1});
        std::make_shared<ComUserGetV2>()->SendAsync();
        ASSERT_TRUE(app.PlayUntil([] { return SlowAccounts::asked > 0; }));
        SignsInFromThePage(account);
        app.Play(12);
        GoesToTheCatalog();
        EXPECT_EQ(ToText(Player()), account);
    }
}

TEST_F(OneDevice, AFamilyIsSignedOutOnceAndToldSoHoweverSlowlyItsRefusedTokenIsDropped) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    seconds = 20;
    app.root().msgs().forceDropMiroskTokenAndRestart();
    ASSERT_TRUE(app.PlayUntil([&] { return Player() == guest; }));
    // Sixty seconds go well past the 20 of the dropping; its late answer must not bring the family
    // back.
    EXPECT_FALSE(app.PlayUntil([&] { return Player() != guest; }, 60));
    EXPECT_TRUE(app.Find<AccountPopup>());
}

TEST_F(OneDevice, AFamilyWhoseRefusedTokenCannotBeDroppedSignsInAtItsFirstRequest) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    // Answers no to each request to drop the token, so the old sign-in stays with the service; one
    // use of the account button must nevertheless bring the window for a new one.
    SlowAccounts::onlySays = {{false}};
    seconds = 6;
    app.root().msgs().forceDropMiroskTokenAndRestart();
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<AccountPopup>()); }));
    seconds = 0;
    TestParent::Tap("LogoutButton");
    PassesTheGate();
    EXPECT_TRUE(app.PlayUntil([&] { return bool(app.Find<FakeAuthWindow>()); }, 20));
}

TEST_F(OneDevice, ANewFamilySignsInThoughTheServiceKeepsAnOldSignInThatIsRefused) {
    UseSlowAccounts([] { return 0.f; });
    SlowAccounts::onlySays = {{false}};
    Preferences::SetString(SlowAccounts::PREFS_UID_KEY, "1111111"); // the app has not heard of it yet
    // Without times the refusal lasts until Behave, so the kept sign-in is of no use and the start
    // window must come up.
    app.server.Misbehave("/v2/users/me", {.status = 401});
    app.Launch();
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<StartWindow>()); }));
    TestParent::Tap("StartButton");
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<FakeAuthWindow>()); }));
    app.server.Behave(); // it refuses only the old one
    TestParent::Type("1111111");
    GoesToTheCatalog();
    EXPECT_EQ(Player(), 1111111);
}

TEST_F(OneDevice, BackToTheGamesLeadsThereWhateverTheAccountServiceDoes) {
    for (const bool saysYes : {false, true}) {
        seconds = 0;
        ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
        SlowAccounts::onlySays = {{saysYes}};
        app.server.Misbehave("/v2/users/me", {.status = 401});
        std::make_shared<ComUserGetV2>()->SendAsync();
        ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<OnboardingFailWindow>()); }));
        // A wait of 60 seconds is over within the 70 played below. The other is 21680, and 70
        // played, 21600 slept and 20 played come to 21690, so its no arrives just after the sleep.
        seconds = saysYes ? 60 : 6 * 60 * 60 + 80; // this one fails a little after the sleep below
        TestParent::Tap("Games");
        ASSERT_TRUE(app.PlayUntil([&] { return app.ShowsCatalog(); }, 20));
        app.Play(70);
        EXPECT_FALSE(app.Find<AccountPopup>());
        EXPECT_EQ(Player(), guest);
        seconds = 0;
        const auto sleep = [&] {
            // Moves the clock six hours in one go without playing them, then plays 20 seconds for
            // whatever has come due.
            app->App().GetClock().realTime += 6 * 60 * 60;
            app.Play(20);
        };
        if (saysYes) sleep();
        EXPECT_FALSE(app.Find<OnboardingFailWindow>()) << "it is still refused, but a child may be there";
        app.server.Behave();
        // The two cases take different ways back: a new launch, or a sleep after which the running
        // app asks again.
        if (saysYes) app.Launch();
        else sleep();
        ASSERT_TRUE(app.ReachesCatalog());
        EXPECT_EQ(Player(), 1111111); // the service is asked again
    }
}

TEST_F(OneDevice, ASlowSilentSignInHoldsNobodyUpAndTakesNobodysPlace) {
    UseSlowAccounts([] { return 18.f; });
    // Has to follow UseSlowAccounts, which sets a factory too; the wait of 18 seconds remains in
    // force.
    app.options.makeAccountModule = [] { return std::make_unique<KnowingAccounts>(); };
    ASSERT_TRUE(app.StartsToCatalog());
    UsesTheAccountButton();
    ASSERT_TRUE(app.PlayUntil([] { return SlowAccounts::asked > 0; }));
    app.root().StartRestartGame();
    app.Play(19);
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_FALSE(app.Find<FakeAuthWindow>());
    EXPECT_EQ(Player(), guest);

    UsesTheAccountButton();
    // The limit for a silent sign-in lies between the 12 seconds of the next test, where no window
    // comes, and the 18 of this one.
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<FakeAuthWindow>()); }));
    app.Play(4);
    EXPECT_EQ(Player(), guest);
    app.Find<FakeAuthWindow>()->Cancel();
    TestParent::Tap("Games");
    ASSERT_TRUE(app.ReachesCatalog());
    app.Play(1);

    Begin("/mirosk/auth/autologin");
    SignsInFromThePage("2222222");
    // Nineteen seconds go past the late answer, which names 1111111 and must not replace the
    // family whose number was typed.
    EXPECT_FALSE(app.PlayUntil([&] { return Player() != 2222222; }, 19));
}

TEST_F(OneDevice, ASilentSignInThatTakesAWhileComesBeforeTheParentIsAsked) {
    UseSlowAccounts([] { return 12.f; });
    app.options.makeAccountModule = [] { return std::make_unique<KnowingAccounts>(); };
    ASSERT_TRUE(app.StartsToCatalog());
    UsesTheAccountButton();
    EXPECT_TRUE(app.PlayUntil([&] { return Player() == 1111111; }));
    EXPECT_FALSE(app.Find<FakeAuthWindow>());
}

TEST_F(OneDevice, ASlowLogOutIsAboutWhomeverItFoundSignedIn) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    seconds = 9;
    app.root().StartRestartGame();
    app.Play(1);
    ASSERT_TRUE(app.ReachesCatalog());
    Begin("/mirosk/logout"); // the start's question is still open, and its answer brings the family back
    // Twelve seconds cover both open answers, 9 each; the first must not undo the sign-out that
    // came after it.
    app.Play(12);
    EXPECT_EQ(Player(), guest);

    TestApp::SignIn(1111111);
    // From here the service signs out at once but says so after 15 seconds. The same family is
    // back by then, and the belated word must not sign it out.
    SlowAccounts::tellsLate = true;
    seconds = 0;
    ASSERT_TRUE(app.StartsToCatalog());
    OpensTheGarden();
    seconds = 15;
    Begin("/mirosk/logout");
    SignsInFromThePage("1111111", 14);
    app.Play(12);
    EXPECT_EQ(Player(), 1111111);
}

TEST_F(OneDevice, ASlowLogOutHoldsNoStartUp) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts());
    seconds = 9;
    Begin("/mirosk/clearAccounts");
    app.Play(0.5f);
    EXPECT_FALSE(app.ShowsCatalog());
    // Four seconds are fewer than the 9 of the clearing, so the catalog cannot have waited for it.
    EXPECT_TRUE(app.PlayUntil([&] { return app.ShowsCatalog(); }, 4));
    app.Play(12);
    EXPECT_EQ(Player(), guest);
    EXPECT_TRUE(app.ShowsCatalog());
}

TEST_F(OneDevice, ALateAnswerTakesBackNothingThatAParentHasChangedMeanwhile) {
    ASSERT_NO_FATAL_FAILURE(StartsWithSlowAccounts()); // now the back end knows the family
    RealmDatabase::RemoveAll();
    TestApp::SignIn(1111111);
    seconds = 8;
    ASSERT_TRUE(app.StartsToCatalog());
    ASSERT_EQ(Player(), guest);
    const char* old = R"({"auth": {"puid": 1111111}, "personal": {"name": "Ann"}, "app": {"language": "Eng"}})";
    // One answer from before the change, held back for 3 seconds and still carrying the name Ann.
    app.server.Misbehave("/v2/users/me", {.late = 3, .body = old, .times = 1});
    ASSERT_TRUE(app.PlayUntil([&] { return Player() != guest; }));
    // Half a second puts the request for the user on its way, so that the edit overtakes its
    // answer; the five seconds below let it arrive.
    app.Play(0.5f);
    Begin("/user/child/edit", {{"name", "Eve"}});
    EXPECT_TRUE(app.PlayUntil([&] { return global().User.Personal.Name == "Eve"; }));
    app.Play(5);
    EXPECT_EQ(global().User.Personal.Name, "Eve");
}

struct Turns : OneDevice, testing::WithParamInterface<int> {};

TEST_P(Turns, ShowNobodyWhatIsAnothers) {
    // Odd devices have a service that is now and then up to 9 seconds late. tellsLate holds for 1,
    // 5, 9 and so on, so the three default devices show late telling, no delay and late work.
    if (GetParam() % 2) UseSlowAccounts([] { return RandomInteger(0, 4) ? 0 : Random(0.f, 9.f); });
    SlowAccounts::tellsLate = GetParam() % 4 == 1;
    for (const std::int64_t family : families) {
        TestApp::SignIn(family); // from now on the back end knows them
        ASSERT_TRUE(app.StartsToCatalog());
    }
    for (int turns = 0; turns < 10 && !HasFailure(); ++turns) {
        SeedRandom(GetParam() * 100 + turns); // each launch begins with the same
        const TestPage page = OpensTheGarden();
        ExpectNothingOfOthers("the page", Json(page.Heard("lc.u.initialize")).Compact());
        Plays(page);
        LooksAround();
        const std::int64_t before = Player();
        for (int changes = RandomInteger(0, 3); changes > 0; --changes) TheGameChangesTheAccount(page);
        app.Play(1);
        // The player who was a guest and has signed in from the page goes on there, and Plays must
        // keep the two apart.
        if (page && before == guest && Player() != guest) Plays(page);
        if (page) page.Send(GameEndIncomingMessage(true));
        GoesToTheCatalog();
        if (!RandomInteger(0, 3)) PlaysTheMaze();
        LooksAround();
        switch (RandomInteger(0, 7)) {
        case 0: SetOnline(!online); break;
        case 1: {
            story += "restart, ";
            // A restart must neither lose nor double the reminders that pages have set.
            const auto reminders = RemindersOfPages();
            app.Launch();
            GoesToTheCatalog();
            EXPECT_EQ(RemindersOfPages(), reminders) << story;
            break;
        }
        case 2:
            SetOnline(true); // without a network, nobody signs in there
            story += "account button, ";
            UsesTheAccountButton();
            break;
        case 3: SetOnline(true), ChatsWithSupport();
        }
        GoesToTheCatalog();
        if (!RandomInteger(0, 3)) PlaysTheMaze();
        LooksAround();
    }
    story += "in the end, ";
    SetOnline(true);
    // The end is played with the ordinary service and the network back, so that whatever is still
    // waiting on the device can be sent for each family in turn.
    app.options.makeAccountModule = {};
    for (const std::int64_t family : families) {
        TestApp::SignIn(family);
        ASSERT_TRUE(app.StartsToCatalog()) << story;
        ExpectAllDeeds(family);
    }
}

// DEVICES=40 tries so many.
int Devices() {
    const char* wanted = std::getenv("DEVICES");
    return ParseInt(wanted ? wanted : "").value_or(3);
}

INSTANTIATE_TEST_SUITE_P(, Turns, testing::Range(1, 1 + Devices()));

}
