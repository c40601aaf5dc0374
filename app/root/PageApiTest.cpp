// The page API and the support chat, asked over HTTP in the whole app.
#include "app/accounts/testing/ScriptedAccountModule.h"
#include "app/backend/Commands.h"
#include "app/device/UrlOpener.h"
#include "app/messages/testing/TestPage.h"
#include "app/root/testing/TestApp.h"
#include "app/sound/AudioSystem.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/WebViewBase.h"
#include "app/webview/api/ShareSheet.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "common/log/LogRecorder.h"
#include "engine/device/Display.h"
#include "engine/flow/Threads.h"
#include "engine/network/TestClient.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;

namespace {

// Fixture that starts the whole app to its catalog and talks to it as a page does, through the
// app's own web server. Accounts are scripted through the module, and links the app wants to open
// land in a list instead of a browser. A test either asks and waits, or begins a request, acts as
// the user meanwhile, and awaits the answer later.
struct PageApi : testing::Test {
    PageApi() {
        // Must be set before the app starts in SetUp. The app owns the module through the
        // unique_ptr; the fixture keeps a bare pointer to script it and to read its calls.
        app.options.makeAccountModule = [this] {
            return std::unique_ptr<IAccountManagerModule>(module = new ScriptedAccountModule);
        };
        // The opener is shared by the whole process. This one records the address and reports
        // success, so a route answers as if the link had been opened.
        UrlOpener::SetOpener([this](const std::string& url) { return opened.push_back(url), Result<>(); });
    }
    // Runs before the members are destroyed, so nothing can reach the list through the opener
    // while the app shuts down, and the next test doesn't inherit a dangling this.
    ~PageApi() override { UrlOpener::SetOpener({}); }
    void SetUp() override {
        // A fatal failure here makes gtest skip the test body, so tests may rely on a started app
        // and a module that isn't null.
        ASSERT_TRUE(app.StartsToCatalog());
        app.services().pages.connection = nullptr; // counts as online, whatever a probe finds meanwhile
    }

    // "200 OK|body"
    static Task<std::string> Begin(const std::string& route, const std::string& body = "", const std::string& method = "POST") {
        // Port and key are read for each request. The key goes out as the page_key cookie, as a
        // page of this server would send it.
        const EmbeddedWebServerComponent& server = *EmbeddedWebServerComponent::Instance();
        const std::string raw =
            Format("{0} /msg{1} HTTP/1.1\r\nHost: localhost:{2}\r\nCookie: page_key={3}\r\nContent-Length: {4}\r\n\r\n{5}",
                   method, route, server.Port(), server.key, body.size(), body);
        // The client blocks until the answer is there, while the app that must give it runs in
        // this same process. A worker does the waiting, so the test can go on playing frames. The
        // request and port are captured by value because the task outlives this call.
        return OnWorker([raw, port = server.Port()] {
            const std::string answer = TestClient(port).Ask(raw);
            // Nine is the length of "HTTP/1.1 ". From "HTTP/1.1 200 OK", some headers, an empty
            // line and "3" this makes "200 OK|3". The reason phrase belongs to what tests compare,
            // and an answer without a body ends in the bar.
            return answer.substr(9, answer.find("\r\n") - 9) + "|" + answer.substr(answer.find("\r\n\r\n") + 4);
        });
    }
    std::string Ask(const std::string& route, const std::string& body = "", const std::string& method = "POST") {
        return app->Await(Begin(route, body, method));
    }
    // For routes that wait for threads: the clock stands, so that no load on the machine makes them time out.
    std::string AskWithoutHurry(const std::string& route, const std::string& body) {
        // Real time still passes for the worker threads. Afterwards the scale becomes 1 whatever
        // it was before, so a test that runs at another scale must set it again.
        app->App().GetClock().scale = 0;
        const std::string answer = Ask(route, body);
        app->App().GetClock().scale = 1;
        return answer;
    }
    // The address is pasted into the JSON as it is, so it must hold no quotes or backslashes. Call
    // it before the messenger opens. A failed ASSERT leaves this helper but not the test that
    // called it.
    void SetMessengerUrl(const std::string& url) {
        ASSERT_TRUE(app.services().config.UpdateConfig(R"({"client": {"mr_messenger": {"url": ")" + url + "\"}}}",
                                                       UpdateType::Merge, "test"));
    }
    // The TestPage is made after StartUp and without naming the view, so it has to be built while
    // the wanted page is the current one.
    TestPage OpenGame() {
        app->App().Kept().Add("Game").Add<WebViewBase>().StartUp("garden");
        return {};
    }
    bool IsLying() { return IsLandscape(app->Get<Display>().Orientation()); }

    // Declared before the app, hence built first and destroyed last: it also records what the app
    // logs while starting and stopping.
    const common::LogRecorder log;
    TestApp app;
    ScriptedAccountModule* module = nullptr;
    std::vector<std::string> opened;
};

}

TEST_F(PageApi, AnswersAsPagesExpect) {
    // The status line ends at the bar; each case that uses this adds the start of its own body
    // text.
    const std::string unreadable = "400 The body is not a JSON object|";
    // The answers are prefixes, so a case can stop before text that varies. Where the method is
    // left out, POST is sent. In the rotate case with "a\r\nSet-Cookie: b" the breaks are JSON
    // escapes, and each comes back as a space: a page's text echoed in the status line must not
    // begin a header of its own.
    const struct {
        std::string route, body, answer, method = "POST";
    } cases[] = {
        {"/User/Me", "", "404 Not Found.|/msg/User/Me not found."},
        {"/system/add_icon_home_screen", "", "404 Not Found.|"},
        {"/user/child", "", "501 Not Implemented|PATCH not handled.", "PATCH"},
        {"/user/child?x=1", "", "400 Deprecated|Deprecated", "get"},
        {"/user/child", "no", unreadable + "/msg/user/child Error on parse no", "PUT"},
        {"/showConsole", "", "200 Console|"},
        {"/app/status", "", R"(200 OK|{"offline":false})"},
        {"/onboarding/save_finish", "", "200 OK|"},
        {"/mirosk/auth/server", "{}", "400 Deprecated|Deprecated"},
        {"/mirosk/auth/server", "null", unreadable + "/msg/mirosk/auth/server Error on [HandleMiroskAuthServer]"},
        {"/mirosk/auth/autologin", "", "400 |"},
        {"/player_prefs/save", R"({"value":"v"})", "400 data not saved|data not saved"},
        {"/player_prefs/load", "[]", unreadable + "/msg/player_prefs/load Error on parse request body"},
        {"/app/rotate", R"({"orientation":"landscape"})", "400 There is no orientation"},
        {"/app/rotate", R"({"orientation":6})", "400 There is no orientation"},
        {"/app/rotate", R"({"orientation":"a\r\nSet-Cookie: b"})", "400 There is no orientation 'a  Set-Cookie: b'|"},
        {"/system/open-url-ext", "{}", "400 jToken url is null|Failed open url."},
        {"/system/open-url-ext", R"({"url":"file:///etc/passwd"})", "400 "},
        {"/system/open-url-ext", R"({"url":"https://example.test/"})", "200 OK|"},
        {"/system/add_icon_home_screen/", R"({"iconUrl":"a"})", "400 label is null|"},
        {"/scheduleNotification", R"({"title":"a","body":"b","ticksToNotification":1})", "400 notification not pushed|"},
        {"/scheduleNotification", R"({"title":"a","body":"b","ticksToNotification":1844774407370955})",
         "400 The time lies outside"},
        {"/scheduleNotification", R"({"title":"a","body":"b","ticksToNotification":99000000000000})",
         "200 OK|notification pushed"},
        {"/analytic/sendEvent", R"({"eventName":"a","eventParams":{}})", "200 OK|"},
        {"/analytic/sendEvent", R"({"eventName":"a"})", "400 "},
        {"/analytic/LogCheckpoint", "{}", "400 label is null|label is null"},
        {"/analytic/setUserProperties", R"({"properties":null})", "400 "},
        {"/meta/game-launched", R"({"game":"a"})", R"(200 OK|{"current":)"},
        {"/meta/get-info", "", R"(200 OK|{"availableGift":null,"collectedGifts":[]})"},
        {"/game/difficulty/all", R"({"difficulty":3})", "200 OK|{"},
        {"/game/difficulty/get", R"({"game_id":"memory"})", "200 OK|3"},
        {"/game/difficulty/set", R"({"game_id":"memory","difficulty":"auto"})", "200 OK|"},
        {"/game/difficulty/get", R"({"game_id":"memory"})", "200 OK|auto"},
        {"/game/difficulty/set", R"({"game_id":"memory","difficulty":")" + std::string(1000, 'x') + "\"}",
         "400 The difficulty is too long"},
        {"/game/difficulty/get", R"({"game_id":"none"})", "400 AppUpdater.GlobalModel.DifficultyOfGames not contains data"},
        {"/game/difficulty/default", "", R"(200 OK|{"None":)"},
    };
    // The cases share one running app, so their order counts: difficulty/all sets 3, the next case
    // reads 3 for "memory", then it is set to "auto" and read back as "auto".
    for (const auto& [route, body, answer, method] : cases)
        EXPECT_THAT(Ask(route, body, method), StartsWith(answer)) << route << " " << body;
    // The list covers the whole table: the file address was refused before it reached the opener,
    // and the https one was opened once.
    EXPECT_EQ(opened, std::vector<std::string>{"https://example.test/"});

    const std::string testPage = *ReadFile(PackagedRoot() / "web/games/routes/routes.js");
    // A new route changes this number and also needs an entry in routes.js, which the loop below
    // looks up by its quoted key.
    EXPECT_THAT(WebServerMessageHandler::RouteKeys(), SizeIs(55));
    for (const std::string& key : WebServerMessageHandler::RouteKeys())
        EXPECT_TRUE(Contains(testPage, "\"" + key + "\":")) << key;
}

TEST_F(PageApi, APreferenceComesBackByteForByteAndStaysOutOfTheLog) {
    // Line breaks and spaces at both ends would show trimming, the quotes wrong escaping, %20 a
    // stray decoding, and the Cyrillic letters a length counted in characters instead of bytes.
    const std::string value = "\r\n  \"private\" ёж %20 \n";
    EXPECT_EQ(Ask("/player_prefs/save", Json(Json::Members{{"key", "k"}, {"value", value}}).Compact()), "200 OK|");
    EXPECT_EQ(Ask("/player_prefs/load", R"({"key":"k"})"), "200 OK|" + value);
    // A key that was not saved is no error: the page gets 200 with an empty body.
    EXPECT_EQ(Ask("/player_prefs/load", R"({"key":"never"})"), "200 OK|");
    // The search text begins with the quote, so it matches the value both plain and escaped as
    // JSON, where the backslash stands before that quote.
    EXPECT_EQ(log.Count("\"private"), 0);
}

// A turn covers the back button, and a page may ask for one after the other.
TEST_F(PageApi, ATurnOfTheScreenLeavesTimeToGoBack) {
    OpenGame();
    const std::string upright = R"({"orientation":"Portrait"})", back = R"({"orientation":"Landscape"})";
    EXPECT_THAT(Ask("/app/rotate", upright), HasSubstr("200 OK"));
    EXPECT_THAT(Ask("/app/rotate", back), HasSubstr("400 the screen is turning"));
    // The refusal is temporary: after five seconds of play the same request is accepted.
    app->Play(5);
    EXPECT_THAT(Ask("/app/rotate", back), HasSubstr("200 OK"));
}

TEST_F(PageApi, WhatAPageAsksAgainAfterANoIsNotShownAgain) {
    const TestPage page = OpenGame();
    const std::string text = R"({"title":"a","text":"b"})";
    // Begun but not awaited, because the answer depends on the tap below. Awaiting it here would
    // leave the sheet untouched until the route runs out of time.
    const Task<std::string> answer = Begin("/app-share-text", text);
    ASSERT_TRUE(app->WaitUntil([&] { return bool(app.Find<ShareSheet>()); }));
    app->Play(1);
    app->Tap(*app.Find<ShareSheet>()->object->At("Card/Cancel"));
    EXPECT_THAT(app->Await(answer), HasSubstr(R"("shareResult":2)"));
    // Gives the first sheet time to go, so that a sheet found below could only come from the
    // second request.
    app->Play(1);
    // Nobody taps this time, so the same result 2 has to come from the remembered refusal.
    EXPECT_THAT(Ask("/app-share-text", text), HasSubstr(R"("shareResult":2)"));
    EXPECT_FALSE(app.Find<ShareSheet>());
    EXPECT_TRUE(page.view->Visible());
}

TEST_F(PageApi, ARouteThatOutlastsItsTimeGivesOne408AndStillDoesItsWork) {
    const TestPage page = OpenGame();
    const Task<std::string> answer = Begin("/app-share-text", R"({"title":"a","subject":"b","text":"c d"})");
    ASSERT_TRUE(app->WaitUntil([&] { return bool(app.Find<ShareSheet>()); }));
    EXPECT_FALSE(page.view->Visible());
    // Moves the app just past the route's time limit while the sheet is still unanswered.
    app->Play(3.1);
    EXPECT_EQ(app->Await(answer), "408 RequestTimeout.|/msg/app-share-text RequestTimeout.");

    // The timeout ended the HTTP answer but not the sheet. The user's choice still counts: the
    // mail opens, with the space in "c d" written as %20, and the page hidden behind the sheet
    // returns.
    app->Tap(*app.Find<ShareSheet>()->object->At("Card/Mail"));
    app->Play(1);
    EXPECT_EQ(opened, std::vector<std::string>{"mailto:?subject=b&body=c%20d"});
    EXPECT_TRUE(page.view->Visible());
}

TEST_F(PageApi, AGamePlaysTheSoundsOfItsOwnFolderUntilItIsLeft) {
    const std::string sound = *ReadFile(PackagedRoot() / "app/resources/sounds-storage-fx/click.ogg");
    for (const char* file : {"garden/sounds/a.ogg", "other/a.ogg"}) ASSERT_TRUE(WriteFile(PersistentFolder() / file, sound));
    // The link lies inside the game's folder but leads out of it, so comparing the path's text
    // alone would let it through.
    create_symlink(PersistentFolder() / "other/a.ogg", PersistentFolder() / "garden/link.ogg");
    // Looped, so the short click can't end by itself and make the counts below depend on timing.
    const auto body = [](const std::string& path) { return Json(Json::Members{{"path", path}, {"loop", true}}).Compact(); };
    const auto play = [&](const std::string& path) { return AskWithoutHurry("/system/play-file-sound", body(path)); };
    // Counts effect sources that play a clip named "a", the file name without its ending. Both
    // files written above would match, so a sound from the wrong folder would be counted too.
    const auto sounding = [] {
        return std::ranges::count_if(*AudioSystem::Instance()->GetAudioSourceByType(AudioChannelType::FX),
                                     [](const auto& source) { return source->IsPlaying() && source->clip.Name() == "a"; });
    };
    const std::string failed = "400 Failed to play sound|Failed to play sound, error from FileAudioPlayer";
    // No web game is running yet, so there is no folder to play from and even an existing file is
    // refused.
    EXPECT_EQ(play("garden/sounds/a.ogg"), failed);

    app.services().pages.games.RunningWebGame = [] { return "garden"; };
    // In turn: a step up, an absolute path, the link out, an empty path, a missing file, and a
    // name with a NUL at its end. The length 13 keeps that NUL, as "sounds/a.ogg" has 12
    // characters; cut at the NUL, the name would be that of a real file.
    for (const std::string& path : std::vector<std::string>{
             "../other/a.ogg", PersistentFolder() / "other/a.ogg", "link.ogg", "", "none.ogg", {"sounds/a.ogg\0", 13}})
        EXPECT_EQ(play(path), failed) << path;
    EXPECT_THAT(play("./sounds/a.ogg"), StartsWith(R"(200 OK|{"duration":0.)"));
    // The same file in another spelling, while the first is still looping: one source sounds
    // afterwards, not two.
    play("sounds/a.ogg");
    EXPECT_EQ(sounding(), 1);
    // Asks the mixer what is really audible, whereas the count above asks the sources whether they
    // play.
    const auto heard = [] { return std::ranges::count(Mixer::Current().Sounding(), "a"); };
    app->SetFocus(false);
    app->Play(1);
    EXPECT_EQ(heard(), 0) << "it may be a sentence, and waits";
    app->SetFocus(true);
    app->Play(0.1f);
    EXPECT_EQ(heard(), 1);
    Ask("/system/stop-file-sound", body("sounds/a.ogg"));
    EXPECT_EQ(sounding(), 0);

    play("sounds/a.ogg");
    // Handed to the handler directly and left pending, so that the exit message below arrives
    // while this request is still under way.
    const Task<Response> late =
        WebServerMessageHandler::Handle({.path = "/msg/system/play-file-sound", .body = body("sounds/a.ogg")});
    IViewItem game;
    OfferToServices(ServiceBase::CommonServices(), game, ExitGameIncomingMessage(), {});
    EXPECT_NE(app->Await(late).status, 200);
    // Leaving stops the sound that was already looping and also keeps the late one from starting
    // after the game is gone.
    EXPECT_EQ(sounding(), 0);
}

TEST_F(PageApi, AParentWhoSaidNoIsNotAskedAgainInTheSameVisit) {
    module->login = {.Error = "no"};
    // Each round is one visit with a view of its own. Three starts and three requests per visit
    // make six refusals in all but two logins: the count is 1 after the first visit and 2 after
    // the second. A restart inside the view keeps the refusal, a new view asks again.
    for (const int visit : {1, 2}) {
        WebViewBase& game = app->App().Kept().Add("Game").Add<WebViewBase>();
        for (int time = 0; time < 3; ++time) {
            game.StartUp("garden"); // as a game does that starts itself anew
            EXPECT_THAT(Ask("/mirosk/auth/client"), HasSubstr(R"("Error":"no")"));
        }
        EXPECT_EQ(std::ranges::count(module->calls, "Login"), visit);
        game.object->Destroy();
    }
}

TEST_F(PageApi, AParentSignsInChatsAndSignsOutAndNoLogHoldsTheToken) {
    // A login that brings no token counts as failed, and no token is kept.
    module->login.Token = {};
    EXPECT_THAT(Ask("/mirosk/auth/client"), StartsWith(R"(200 OK|{"Success":false,"MiroskToken":"")"));
    EXPECT_EQ(MiroskManager::Instance->AuthToken(), "");
    // Both kinds of quotes and a semicolon: the token must survive as JSON in the answer and as a
    // string inside a script for the chat, where a missed escape would end the string early.
    module->login.Token = {"secret\"';", 60};
    EXPECT_EQ(Ask("/mirosk/auth/client"),
              R"(200 OK|{"Success":true,"MiroskToken":"secret\"';","ExpiresIn":60,"Error":null,"ErrorCodes":null})");
    // The birth date is out of range. That is logged once, and the edit may then either succeed or
    // fail.
    EXPECT_THAT(AskWithoutHurry("/user/child/edit", R"({"name":"Ann","birthDate":1e17})"),
                testing::AnyOf("200 OK|", StartsWith("400 Fail")));
    EXPECT_EQ(log.Count("Exception on get birthDate"), 1);

    // Makes sure the screen starts in landscape, so the upright screen found later is the chat's
    // doing.
    ASSERT_TRUE(IsLying());
    ASSERT_EQ(Ask("/open_mirosk_messenger", R"({"a":{"query_context":"x=@y"},"headers":{"H":"secret"}})"), "200 OK|");
    const TestPage chat;
    // The query_context of the request ends up in the address, with "@" encoded as %40; the
    // headers go along with the request.
    EXPECT_THAT(chat.view->request.url, testing::EndsWith("env=prod&x=%40y"));
    EXPECT_EQ(chat.view->request.headers.Find("H"), "secret");
    EXPECT_THAT(chat.view->scripts.at(0), HasSubstr(R"("OAuth secret\"\';")"));
    chat.Send(SystemGetParentTokenMessage());
    EXPECT_THAT(chat.Heard("system.u.send_parent_user_token").at(0)["authorizationToken"].AsText(), HasSubstr("secret"));
    app->Play(0.5);
    EXPECT_FALSE(IsLying());

    const std::string home = chat.view->request.url;
    // Emptied so that the check below sees just what is sent after the page has moved to a foreign
    // address.
    chat.view->scripts.clear();
    chat.view->FollowLink("https://evil.test/");
    chat.Send(SystemGetParentTokenMessage());
    // The chat is told of flags as well as tokens, so both ways are tried: neither may run a
    // script in the foreign page.
    app.root().msgs().setFeatureFlags({.Flags = Json::Members{{"stars", true}}});
    EXPECT_THAT(chat.view->scripts, testing::IsEmpty());
    // Back at its own address, the chat is closed by the fragment alone, and the screen turns back
    // to landscape.
    chat.view->FollowLink(home + "#close_current_webview");
    app->Play(0.5);
    EXPECT_FALSE(chat);
    EXPECT_TRUE(IsLying());

    EXPECT_EQ(Ask("/mirosk/logout"), R"(200 OK|{"Success":true,"Error":""})");
    // The flag set during the chat belonged to the signed-in parent and goes with the token.
    EXPECT_FALSE(app.services().featureFlags.IsFeatureEnabled("stars"));
    EXPECT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(MiroskManager::Instance->AuthToken(), "");
    // Two forms are searched: the token's quote with a backslash before it, as in JSON, and the
    // plain one.
    EXPECT_EQ(log.Count("secret\\\"") + log.Count("secret\""), 0);
}

TEST_F(PageApi, APageKnowsASilentSignInByItsAnswer) {
    module->ventrels = {1, true};
    // Reported as a success but with an empty token, which must not count as signed in.
    module->autoLogin = {.Success = true, .Token = {{""}}};
    EXPECT_EQ(Ask("/mirosk/auth/autologin"), "400 token is null or empty string|token is null or empty string");
    EXPECT_EQ(MiroskManager::Instance->AuthToken(), "");
    module->autoLogin.Token = {{"silent"}};
    // The status is 400 here too, although the sign-in worked and the token is kept. A page can
    // tell the two apart by the text, so neither text may change.
    EXPECT_EQ(Ask("/mirosk/auth/autologin"), "400 Deprecated|Deprecated");
    EXPECT_EQ(MiroskManager::Instance->AuthToken(), "silent");
}

TEST_F(PageApi, NobodyWaitsForAChatThatFailsOrIsClosed) {
    MiroskMessengerInitializer& messenger = *MiroskMessengerInitializer::Instance;
    // The ways a chat can end: loading fails, the view dies, the page asks to be closed, the user
    // taps Close. Each looks up the page when it is called, since every round opens a new one.
    const std::function<void()> ends[] = {[] { TestPage().view->FailLoading("no host"); }, [] { TestPage().view->died.Raise(); },
                                          [] { TestPage().Send(SystemCloseWvMessage()); },
                                          [&] { app->Tap(*messenger.object->At("Backdrop/Close")); }};
    for (const auto& end : ends) {
        const Task<Result<>> opening = messenger.RunWebView();
        const TestPage chat;
        // Keeps the page loading, so both openings are still waiting when the end comes.
        chat.view->loadsByItself = false;
        const Task<Result<>> openedAgain = messenger.RunWebView();
        app->Play(0.5);
        EXPECT_TRUE(chat && !IsLying());
        end();
        // Neither caller may get a success, the second one who asked while the chat was opening
        // included.
        EXPECT_FALSE(opening.Answer() || openedAgain.Answer());
        app->Play(0.5);
        EXPECT_FALSE(messenger.IsOpen() || TestPage());
        EXPECT_TRUE(IsLying());
    }
    // After all those endings the messenger must still open normally, and its page hears a
    // broadcast once, not once per earlier opening.
    ASSERT_TRUE(app->Await(messenger.RunWebView()));
    CindralMessagesBroadcaster::Instance().SendTimerTimerDisabled();
    EXPECT_THAT(TestPage().Heard("timer.u.timer_disabled"), SizeIs(1));
}

TEST_F(PageApi, AGameGivesWayToTheChatAndThatToADialog) {
    const TestPage game = OpenGame();
    ASSERT_EQ(Ask("/open_mirosk_messenger"), "200 OK|");
    EXPECT_FALSE(game.view->Visible());
    for (const bool open : {true, false}) {
        // The chat stays aside as long as this object lives. It is released at the end of the
        // first round, so the second round finds the chat and its backdrop back.
        const auto aside = open ? WebView::StepAside() : nullptr;
        app->Frame();
        EXPECT_EQ(MiroskMessengerInitializer::Instance->object->FindBelow<WebView>()->Visible(), !open);
        EXPECT_EQ(MiroskMessengerInitializer::Instance->object->At("Backdrop")->Active(), !open);
    }
    MiroskMessengerInitializer::Instance->View().Hide();
    EXPECT_TRUE(game.view->Visible());
}

TEST_F(PageApi, NothingOfAPageAppearsOverTheEndOfPlayTime) {
    app.Find<TimerController>()->Start(1);
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().timer.IsBlocked(); }));
    // Carries the fields of all these routes together, so a refusal can't be put down to a missing
    // url, text or orientation.
    const char* body = R"({"url":"https://a.test","text":"a","orientation":"Portrait"})";
    for (const char* route : {"/open_mirosk_messenger", "/mirosk/auth/client", "/app/rotate", "/system/open-url-ext",
                              "/system/open-url-with-restart", "/app-share-text"})
        EXPECT_THAT(Ask(route, body), StartsWith("400 play time is over")) << route;
    EXPECT_THAT(opened, SizeIs(0));
    // The sign-in route was refused before it got as far as the account module.
    EXPECT_EQ(std::ranges::count(module->calls, "Login"), 0);
}

TEST_F(PageApi, AChatOverPlainHttpIsShownButNotTrusted) {
    // Set before opening, as the address is what decides here: the page is shown, but neither its
    // request for the token nor a broadcast runs a script in it.
    SetMessengerUrl("http://chat.example.test/?env={0}");
    ASSERT_EQ(Ask("/open_mirosk_messenger"), "200 OK|");
    TestPage().Send(SystemGetParentTokenMessage());
    CindralMessagesBroadcaster::Instance().BroadcastReinitializeMessage();
    EXPECT_THAT(TestPage().view->scripts, SizeIs(0));
}

TEST_F(PageApi, ACachedIconBecomesAShortcutAndCanBeRemoved) {
    app.server.Serve("/main-cdn/icon.png", "icon");
    const std::filesystem::path copy = PersistentFolder() / "http-main-cdn-localhost/icon.png";
    // A second server with the same host name and path but another port. The shortcut is still
    // granted, yet its picture must not land in the cache where the app's own icon belongs.
    devserver::DevServer foreign;
    foreign.Serve("/main-cdn/icon.png", "planted");
    const Json plant = Json::Members{
        {"iconUrl", Format("http://main-cdn.localhost:{0}/icon.png", foreign.Port())}, {"label", "a"}, {"payload", "b"}};
    EXPECT_EQ(AskWithoutHurry("/system/add_icon_home_screen/", plant.Compact()), "200 OK|");
    EXPECT_FALSE(exists(copy));

    // A page has to be open to hear that the icon was created: the 200 comes first, the message
    // follows later.
    const TestPage page = OpenGame();
    EXPECT_EQ(AskWithoutHurry("/system/add_icon_home_screen/",
                              R"({"iconUrl":"main-cdn://icon.png","label":"a","payload":"run_game=b"})"),
              "200 OK|");
    ASSERT_TRUE(app.PlayUntil([&] { return !page.Heard("system.u.home_icon_created").empty(); }));
    EXPECT_TRUE(exists(copy));
    // The page names the file by its /cache address, which is mapped to the same copy on disk.
    EXPECT_EQ(Ask("/system/try-remove-file", R"({"url":"/cache/main-cdn/icon.png"})"), "200 OK|");
    EXPECT_FALSE(exists(copy));
}

TEST_F(PageApi, WipingTheDeviceAsksForASignInAndRestarts) {
    Ask("/player_prefs/save", R"({"key":"k","value":"v"})");
    // Leaves a game save of the old account behind, which must not be sent for the next one.
    std::make_shared<ComSaveGameData>("maze", "level 2", 7, DateTime::UtcNow())->SendAsync();
    app.services().config.ApplyAnswer(R"({"client": {"free_memory_limit_mb": 3}})", "an experiment of the old account");
    int restarts = 0;
    // The subscription is held in a variable so that it lasts through the restart.
    const Subscription counting = app.root().Restarting.Subscribe([&] { ++restarts; });
    EXPECT_EQ(Ask("/user/delete"), "200 OK|");
    EXPECT_TRUE(app.PlayUntil([&] { return restarts == 1; }));
    // Signs in by hand after the restart. Without an account a leftover save might simply stay
    // unsent, and a count of zero would prove nothing.
    app.services().backend->SetAuthToken(AuthToken::CreateBearer("7"));
    app.services().backend->SetPuid(7);
    app.Play(1);
    EXPECT_EQ(app.server.Count("/v1/users/me/game/maze/*"), 0);
    EXPECT_NE(app.root().global().RemoteConfig->Client.FreeMemoryLimitMb, 3);
    EXPECT_THAT(module->calls, testing::Contains("Login"));
    EXPECT_EQ(Ask("/player_prefs/load", R"({"key":"k"})"), "200 OK|");
}
