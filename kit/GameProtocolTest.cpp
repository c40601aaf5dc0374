/*
 * Plays both sides of the protocol: a TestHost stands for the app, and calls to GameProtocol stand
 * for the game. The tests look at what the host was sent, at the log, and at `heard`, to which
 * callbacks write. A host takes part once Start was called on it, so several tests turn on the
 * order of Start and Initialize. NextGame puts a fresh host in place.
 */
#include "kit/GameProtocol.h"
#include "engine/TestScene.h"
#include "kit/testing/TestHost.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace kit;
using testing::ElementsAre;

namespace {

const Game probe{"probe", {"kit/test-resources"}, "Root", "mock_dto"};

struct Protocol : testing::Test {
    void Initialize(std::string name) {
        GameProtocol::Initialize([this, name](const InitializeDto&, Callback) { heard += name; });
    }
    // The old host has to be gone while the frame runs; emplace alone would replace it with no
    // frame in between.
    void NextGame() {
        host.reset();
        game.Frame();
        host.emplace(probe);
    }
    TestScene game;
    std::optional<TestHost> host{probe};
    std::string heard;
};

}

// Start is not called here. The second record adds nothing to `heard`, and SaveProgress does not
// throw, because a record has come even though no host has.
TEST_F(Protocol, AGameWithoutAHostStartsOnceFromARecordOfItsOwn) {
    Initialize("a");
    GameProtocol::_raiseInitialized({});
    GameProtocol::_raiseInitialized({});
    EXPECT_EQ(heard, "a");
    EXPECT_NO_THROW(GameProtocol::SaveProgress("{}", {}));
}

// In "haxnbh" the host answers a at once, x ends that visit, n swaps the host, b waits, and the
// second h answers it: "ab". The ids show one handshake, since the new host saw just the second
// visit. In "abh" and "hab" the second Initialize of a visit goes unanswered.
TEST_F(Protocol, ShakesHandsOnceWhoeverComesFirst) {
    // h: the host registers; a, b: the game initialises; x: it exits; n: the next game's scene is loaded.
    const std::pair<std::string, std::string> cases[] = {{"ha", "a"}, {"ah", "a"}, {"abh", "a"}, {"hab", "a"}, {"haxnbh", "ab"}};
    for (const auto& [steps, answered] : cases) {
        for (const char step : steps) {
            if (step == 'h') host->Start();
            else if (step == 'x') GameProtocol::ExitGame();
            else if (step == 'n') NextGame();
            else Initialize({step});
        }
        EXPECT_THAT(host->Ids(), ElementsAre("lc.w.js_ready", "game.bi.game_initialized")) << steps;
        EXPECT_EQ(std::exchange(heard, ""), answered) << steps;
        NextGame(); // without OnDestroy, as after a game that failed while it started
    }
    EXPECT_EQ(game.Logged("very-secret"), 0);
}

TEST_F(Protocol, ALateAnswerReachesNothingOfAnEndedGame) {
    const std::function<void()> endings[] = {GameProtocol::ExitGame, GameProtocol::OnDestroy, [&] { NextGame(); }};
    for (const auto& end : endings) {
        host->Start();
        Initialize("");
        host->holdsAnswers = true;
        GameProtocol::LoadProgress([](const std::string&) { ADD_FAILURE(); });
        GameProtocol::SaveProgress("{}", [] { ADD_FAILURE(); });
        // Still held while the host answers, so the silence has to come from the protocol and not
        // from a lapsed subscription.
        const Subscription gifts = GameProtocol::MetaInfoReceived.Subscribe([](const MetaInfo&) { ADD_FAILURE(); });
        end();
        if (!host->bridge) host->Start();
        host->bridge->PROGRESS_LOADED("{}");
        host->bridge->PROGRESS_SAVED();
        host->bridge->META_INFO_RECEIVED("");
        GameProtocol::OnDestroy();
        NextGame();
    }
}

TEST_F(Protocol, VoicesAreFoundInTheAppsOwnRemoteConfiguration) {
    host->record.Set("remoteConfig", *Json::Parse(R"({"audio_config": {"eng": "voices"}, "other": 1})"));
    host->Start();
    GameProtocol::Initialize([&](const InitializeDto& dto, Callback) { heard = dto.remoteConfig->audioUrls.at("eng"); });
    EXPECT_EQ(heard, "voices");
}

TEST_F(Protocol, ACallbackMayAskAgain) {
    host->Start();
    Initialize("");
    host->holdsAnswers = true;
    // The inner request is made while the outer callback runs, and its own callback must survive
    // the return of the outer one. The first Answer serves "1", the next "2".
    GameProtocol::SaveProgress("1", [&] { GameProtocol::SaveProgress("2", [&] { heard = "second"; }); });
    host->Answer();
    host->Answer();
    EXPECT_EQ(heard, "second");
}

TEST_F(Protocol, MessagesHaveTheFormThatHostsRead) {
    host->Start();
    Initialize("");
    // Compared to the letter. Progress is escaped, not parsed: the first sample is not even
    // complete JSON. False and 42 travel as strings, clear as the number 1, and left-out
    // gameParams as null.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { GameProtocol::SaveProgress(R"({"a":"\"})", {}); }, R"({"m":"game.bi.save_progress","progress":"{\"a\":\"\\\"}"})"},
        {[] { GameProtocol::ExitToMap(false); }, R"({"m":"game.bi.exit_in_map_from_game","success":"false"})"},
        {[] { GameProtocol::OnProgressChanged(42); }, R"({"m":"game.bi.on_progress_changed","progress":"42"})"},
        {[] { GameProtocol::SendAnalyticsEvent("E", {}); },
         R"({"m":"game.bi.send_analytics_event","eventName":"E","parameters":"null"})"},
        {[] { GameProtocol::SetGameAnalyticsProperties(Json::Members{{"a", nullptr}}, true); },
         R"({"m":"game.bi.set_analytics_properties","data":"{\"a\":null}","clear":1})"},
        {[] { GameProtocol::LaunchGame("g", "u"); },
         R"({"m":"catalog.w.launch_game","gameId":"g","configUrl":"u","gameParams":null})"},
    };
    for (const auto& [send, text] : cases) {
        send();
        EXPECT_EQ(host->messages.back().Compact(), text);
    }
}

TEST_F(Protocol, RefusesRequestsBeforeTheRecordAndWrongTextsFromTheHost) {
    host->Start();
    // One text breaks off, the other has a string for the number parentId. Neither counts as a
    // record, so LoadProgress still throws below.
    EXPECT_THROW(host->bridge->INITIALIZE(R"({"authTokenParent": "very-secret)"), std::exception);
    EXPECT_THROW(host->bridge->INITIALIZE(R"({"parentId": "very-secret"})"), std::exception);
    EXPECT_EQ(game.Logged("very-secret"), 0);
    EXPECT_THROW(GameProtocol::LoadProgress({}), std::exception);
    GameProtocol::TakeGift();
    EXPECT_EQ(game.Logged("Try raise method before initialize"), 2);
    EXPECT_TRUE(host->messages.empty());

    GameProtocol::MetaInfoReceived.Subscribe(game.App(),
                                             [&](const MetaInfo& info) { heard += info.availableGift.value_or("none "); });
    GameProtocol::OnGameContinued.Subscribe(game.App(), [&](ContinueGameAction) { heard += "restart "; });
    // Unreadable gift text still raises the event, with an empty MetaInfo: that is the "none ".
    // Two of the four texts after it give "restart "; the others pass without a throw.
    host->bridge->META_INFO_RECEIVED("[");
    for (const char* text : {R"({"type":"restart"})", R"({"type":"0"})", R"({"type":"other"})", "{}"})
        host->bridge->CONTINUE_GAME(text);
    EXPECT_THROW(host->bridge->CONTINUE_GAME("[]"), std::exception);
    GameProtocol::OnDestroy();
    host->bridge->META_INFO_RECEIVED("");
    EXPECT_EQ(heard, "none restart restart ");
}
