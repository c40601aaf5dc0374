#include "app/accounts/MiroskManager.h"
#include "app/accounts/AccountsComponents.h"
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/accounts/testing/ScriptedAccountModule.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/testing/NoLocalAssets.h"
#include "common/CommonComponents.h"
#include "common/runtime/RestartContainer.h"
#include "engine/TestScene.h"
#include "engine/canvas/TextField.h"
#include "engine/document/Element.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

struct World : testing::Test {
    static std::string StoredToken() { return RealmDatabase::ReadString(RealmDatabase::ACCESS_TOKEN_KEY).Or(""); }

    TestDataFolder folder;
    TestScene game;
    NoLocalAssets assets;
    AppUpdater loop{assets};
    const AMCurrentVentrel& current = loop.GlobalModel().CurrentVentrel;
};

struct SignIn : World {
    ScriptedAccountModule& module = *new ScriptedAccountModule;
    AccountManager accounts{std::unique_ptr<IAccountManagerModule>(&module)};
    MiroskManager signIn{accounts, loop};
};

struct FakeSignIn : World {
    FakeSignIn() {
        game.App().resources.SearchFirst("app/resources");
        common::AddCommonComponents(game.components);
        AddAccountsComponents(game.components);
    }
    Task<LoginResult> Open() {
        const Task<LoginResult> result = signIn.AuthAsync();
        game.Play(0.5f);
        return result;
    }
    void Type(const char* text) {
        game.Get<Input>().Type(text);
        game.Get<Input>().PressKey(Key::Enter);
        game.Frame();
    }

    AccountManager accounts{MakeAccountModule("http://127.0.0.1:1")};
    MiroskManager signIn{accounts, loop};
};

}

TEST_F(SignIn, AllThreeHoldersKnowBeforeTheCallerGoesOnAndNoEventHoldsTheToken) {
    std::vector<std::string> events;
    accounts.Init("", "", true, signIn);
    signIn.VentrelAnalyticsEvent.Subscribe(signIn,
                                           [&](auto&, auto& parameters) { events.push_back(Json(parameters).Compact()); });
    EXPECT_TRUE(signIn.AuthAsync().Answer().Success);
    EXPECT_EQ(current, (AMCurrentVentrel{true, 42, module.TOKEN}));
    EXPECT_EQ(StoredToken(), module.TOKEN);
    EXPECT_EQ(MiroskManager(accounts, loop).AuthToken(), module.TOKEN);
    EXPECT_THAT(events, ElementsAre(R"({"Action":"Login"})", R"({"Action":"LoginComplete","Success":true})"));
}

TEST_F(SignIn, EveryWayOutLeavesNoTokenEvenForWhoAsksMeanwhile) {
    loop.CommandSent.Subscribe(signIn, [&](const Cmd&) { signIn.AuthToken(); });
    const std::function<Task<>()> ways[] = {[&] { return signIn.LogoutAsync(); }, [&] { return signIn.DropToken(); },
                                            [&] { return signIn.ResetCurrentAccountAsync(); }};
    for (const auto& leave : ways) {
        signIn.AuthAsync();
        module.logout.Success = module.drop.Success = false;
        leave();
        EXPECT_EQ(signIn.AuthToken(), module.TOKEN);
        module.logout.Success = module.drop.Success = true;
        leave();
        EXPECT_EQ(signIn.AuthToken(), "");
        EXPECT_EQ(StoredToken(), "");
        EXPECT_FALSE(current.Exists);
    }
}

TEST_F(SignIn, TheStoredTokenFollowsWhatTheModuleFindsAtTheNextStart) {
    const std::pair<CurrentVentrelResult, std::string> cases[] = {
        {{.Success = false}, module.TOKEN},
        {{.Success = true}, ""},
        {{.Exists = true, .Success = true, .Uid = 7, .Token = "another"}, "another"}};
    for (const auto& [account, token] : cases) {
        signIn.AuthAsync();
        module.current = account;
        MiroskManager next(accounts, loop);
        next.GetCurrentVentrel();
        EXPECT_EQ(next.AuthToken(), token);
        EXPECT_EQ(StoredToken(), token);
    }
}

TEST_F(SignIn, WithoutATokenItHasFailed) {
    for (const auto& token : {std::optional<LoginResult::AuthToken>(), {{""}}}) {
        module.login.Token = token;
        EXPECT_FALSE(signIn.AuthAsync().Answer().Success);
        EXPECT_FALSE(current.Exists);
        EXPECT_EQ(StoredToken(), "");
    }
}

TEST_F(SignIn, IsSilentOnlyWhereThereIsNoDoubt) {
    module.autoLogin = module.login;
    const std::tuple<CurrentVentrelResult, VentrelsResult, bool> cases[] = {
        {{.Success = true}, {1, true}, true},
        {{.Success = true}, {-1, false}, true},
        {{.Success = true}, {2, true}, false},
        {{.Success = true}, {0, true}, false},
        {{}, {1, true}, false},
        {{.Exists = true, .Success = true}, {1, true}, false}};
    for (const auto& [account, known, signsIn] : cases) {
        module.current = account;
        module.ventrels = known;
        EXPECT_EQ(signIn.TryAutoLoginComplex().Answer().Success, signsIn) << known.VentrelsCount;
    }
}

TEST_F(FakeSignIn, TakesDigitsAndRemembersThemUntilTheLogout) {
    const auto result = Open();
    for (const char* typed : {"", "12a3"}) {
        EXPECT_FALSE(result.Done());
        Type(typed);
    }
    EXPECT_EQ(result.Answer().Uid, 123);
    EXPECT_FALSE(game.Find<FakeAuthWindow>());

    const auto nextRun = [] {
        const auto module = MakeAccountModule("http://localhost");
        module->Init("", "", true);
        std::int64_t uid = 0;
        module->GetCurrentVentrel([&](const CurrentVentrelResult& account) { uid = account.Uid; });
        return uid;
    };
    EXPECT_EQ(nextRun(), 123);
    signIn.LogoutAsync();
    EXPECT_EQ(nextRun(), -1);
}

TEST_F(FakeSignIn, TakesEveryNumberThatFitsAndKeepsWhatDoesNot) {
    const auto result = Open();
    const Ref<TextField> field = game.Find<TextField>();
    const Element& tooLong = *game.Find<FakeAuthWindow>()->object->At("Panel/TooLong")->Find<Element>();
    for (const auto& [typed, complains] : {std::pair("0", false), {"12345678901234567890", true}}) {
        Type(typed);
        EXPECT_EQ(field->text, typed);
        EXPECT_EQ(tooLong.style.display, complains);
    }
    Type("009007199254740993");
    EXPECT_EQ(result.Answer().Uid, 9007199254740993);
}

TEST_F(FakeSignIn, HasOneWindowWhichARestartCancels) {
    const auto first = Open(), second = Open();
    EXPECT_EQ(game.FindAll<FakeAuthWindow>().size(), 1u);
    common::RestartContainer::RestartAll();
    EXPECT_EQ(first.Answer().Error, "Authentication canceled");
    EXPECT_EQ(second.Answer().Error, "Authentication canceled");
}

TEST_F(World, AForeignBackEndGetsNoFakeSignIn) {
    AccountManager accounts(MakeAccountModule("https://api.example.test"));
    MiroskManager signIn(accounts, loop);
    accounts.Init("", "", true, signIn);
    EXPECT_FALSE(accounts.Module().IsFake());
    EXPECT_FALSE(signIn.AuthAsync().Answer().Success);
}
