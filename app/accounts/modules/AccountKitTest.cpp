#include "app/accounts/modules/AccountManagerModuleAndroid.h"
#include "app/accounts/modules/MiroskAccountManager.h"
#include "engine/TestScene.h"
#include <thread>

using namespace engine;
using namespace app;

TEST(AccountKit, ItsAnswersReachTheMainThreadAndItsTokenNoLog) {
    struct : IAccountKit {
        void Init(bool, bool) override {}
        std::string Version() override { return "7"; }
        void Start(const std::string&, std::function<void(Json)> onComplete) override {
            std::jthread(onComplete, *Json::Parse(R"({"success": true, "token": "secret", "uid": 5, "error": 3,
                                                     "ventrel": {"uid": {"value": 5}, "accountType": 7}})"));
        }
        void RestartPendingAction() override { ++resumed; }
        int resumed = 0;
    } kit;
    TestScene game;
    AccountManagerModuleAndroid module(&kit);
    EXPECT_EQ(module.MiroskVentrelVersion(), "not initialized");
    for (int i = 0; i < 2; ++i) module.Init("", "", true);

    LoginResult login;
    CurrentVentrelResult current;
    VentrelsResult known;
    module.Login([&](auto result) { login = result; });
    module.GetCurrentVentrel([&](auto result) { current = result; });
    module.GetVentrels([&](auto result) { known = result; });
    EXPECT_FALSE(login.Success);
    game.Frame();
    EXPECT_EQ(login.Token.value().Value, "secret");
    EXPECT_TRUE(current.Exists && current.IsChild && current.Uid == 5);
    EXPECT_TRUE(known.Success && known.VentrelsCount == -1);
    EXPECT_EQ(game.Logged("secret"), 0);

    game.SetFocus(false);
    game.SetFocus(true);
    EXPECT_EQ(kit.resumed, 1);
}

TEST(AccountKit, NamedMessagesArePairedAndServeOnce) {
    TestLog log;
    MiroskAccountManager messages;
    std::string heard;
    const auto subscription =
        messages.Next().OnSuccess.Subscribe([&](auto& token, auto uid) { heard += token + std::to_string(uid); });
    for (const char* uid : {"abc", "7", "8"}) {
        messages.Receive("OnMiroskLoginDidFinishWithResult_uid", uid);
        messages.Receive("OnMiroskLoginDidFinishWithResult_token", "t");
    }
    EXPECT_EQ(heard, "t7");
    const auto errors = messages.Next().OnLogoutError.Subscribe([&](auto& error) { heard = error; });
    messages.Receive("OnMiroskLogoutDidFinishWithError", "");
    EXPECT_EQ(heard, "UNKNOWN_ERROR");
    EXPECT_FALSE(messages.Receive("Other", ""));
}

TEST(AccountKit, TokensAreMaskedInEveryForm) {
    const std::pair<const char*, const char*> cases[] = {{"a token = \"x1\" b", "a token=hidden b"},
                                                         {R"({"token": "x1", "uid": 2})", R"({"token=hidden "uid": 2})"},
                                                         {"authToken=x1 token=x2", "authToken=hidden token=hidden"},
                                                         {"no token here, token=", "no token here, token=hidden"}};
    for (const auto& [text, masked] : cases) EXPECT_EQ(MiroskAccountManager::MaskTokens(text), masked);
}
