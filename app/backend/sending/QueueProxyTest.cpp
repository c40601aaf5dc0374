/*
 * Drives the sending queue from the app's side against a test server and checks three things: what
 * reached the server and in what order, what the senders heard, and what stays queued. A typical
 * test signs in, makes some paths of the server misbehave, sends commands and lets frames pass;
 * then the server behaves again and Drain must empty the queue. Time is the game's own clock,
 * moved by frames, so hours of back-off pass quickly. The random rests are checked by bounds, not
 * by exact values.
 */
#include "app/backend/RequestTracker.h"
#include "app/backend/sending/QueueWorker.h"
#include "app/backend/testing/TestBackend.h"

using namespace engine;
using namespace app;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Promo = ComSendPromoInteraction;

// The same request as Promo under another influence type, so tests can compare how the queue
// treats the two after a failure.
struct WeakPromo : Promo {
    using Promo::Promo;
    app::SyncInfluenceType SyncInfluenceType() const override { return app::SyncInfluenceType::Weak; }
};

struct Queues : TestBackend {
    // The ids of the promos that reached the server, in order.
    std::string Promos() const {
        std::string ids;
        // Splitting "/v1/promos/a/view" at the slashes gives an empty part first, so the id is
        // part 3. Repeated tries are listed too: "aba" means that a was sent twice.
        for (const devserver::Request& request : server.Requests("/v1/promos/*")) ids += Split(request.path, "/")[3];
        return ids;
    }

    // Only the probe's path fails, so what stays unsent afterwards is held back by the app and not
    // by the server. The wait is needed because the probe ends some frames after StartUp.
    void FailProbe() {
        server.Misbehave("/connection", {.status = 503});
        networking.StartUp();
        ASSERT_TRUE(scene.WaitUntil([&] { return connection.LatestProbeFailed(); }));
    }
};

// One way for the first of two writes to go wrong, and what must follow from it: the order of
// arrival, what both creators hear, and the status that analytics reports for the first exchange.
struct Story {
    std::string name;
    devserver::Trouble troubleOfA;
    std::string arrived;
    TestBackend::Lines heard;
    std::string reportedStatus;
    int reportedCode;
};

struct TwoWrites : Queues, testing::WithParamInterface<Story> {};

TEST_P(TwoWrites, ArriveInOrderAndTellTheirCreators) {
    const Story& story = GetParam();
    // A server that never answers is only left by the time-out, so a short one keeps the row
    // quick. It is set before Launch because a RequestSender keeps its own copy of the services.
    if (story.troubleOfA.never) services.timeout = 2;
    Launch();
    SignIn(7);
    server.Misbehave("/v1/promos/a/view", story.troubleOfA);
    Send<Promo>("a", "a");
    Send<Promo>("b", "b");
    ASSERT_TRUE(Drain());
    EXPECT_EQ(Promos(), story.arrived);
    EXPECT_EQ(heard, story.heard);
    EXPECT_EQ(StoredQueue(), "[]");
    // Event 0 is the start of a and event 1 its end. The start of b can't come between them, as
    // writes go one at a time.
    EXPECT_EQ(events[1].second["status"], story.reportedStatus);
    EXPECT_EQ(events[1].second["statusCode"].AsInteger(), story.reportedCode);
}

const TestBackend::Lines oneRetry{"a network", "b ok", "a ok"};
// A 404 is final, so a isn't sent again. A 300 is reported to analytics as UnknownError, but its
// creator hears an ordinary error. With two 503 answers a is refused, b passes it while it rests,
// a is refused again and then accepted: "abaa". The time-out row gets its 408 from the analytics
// code, and the cut-off one has no status, which reads as 0.
const Story stories[] = {
    {"Ok", {}, "ab", {"a ok", "b ok"}, "Success", 200},
    {"NotFound", {.status = 404}, "ab", {"a error", "b ok"}, "HttpError", 404},
    {"OddStatus", {.status = 300}, "ab", {"a error", "b ok"}, "UnknownError", 300},
    {"Unavailable", {.status = 503, .times = 2}, "abaa", {"a network", "b ok", "a network", "a ok"}, "NetworkError", 503},
    {"TooMany", {.status = 429, .times = 1}, "aba", oneRetry, "HttpError", 429},
    {"TimeOut", {.never = true, .times = 1}, "aba", oneRetry, "TimeOut", 408},
    {"CutOff", {.cutOff = true, .times = 1}, "aba", oneRetry, "UnknownError", 0},
};
INSTANTIATE_TEST_SUITE_P(Queues, TwoWrites, testing::ValuesIn(stories), [](const auto& row) { return row.param.name; });

TEST_F(Queues, OnlyAWriteAboutTheSameThingIsWaitedFor) {
    SignIn(7);
    server.Misbehave("/v*", {.never = true});
    Send<ComUserGetV2>("read");
    Send<ComSaveGameData>("save", "maze", "level 2", 7, At(10));
    Send<ComLoadGameData>("behind", "maze", 7);
    Send<ComLoadGameData>("of another game", "dots", 7);
    const auto begun = [&] {
        return std::ranges::count_if(events, [](auto& event) { return event.first == "http_request_TRUSTED"; });
    };
    scene.Play(5);
    // The read, the save and the load of "dots" start. The load of "maze" doesn't, because the
    // save before it has the same subject and sender.
    EXPECT_EQ(begun(), 3);
    server.Behave();
    ASSERT_TRUE(Drain());
    // Three plus the load that waited: those that hung get their answers late and aren't sent a
    // second time.
    EXPECT_EQ(begun(), 4);
    EXPECT_EQ(scene.Logged("] Request  ComLoadGameData; GET " + server.Url("/v1/users/me/game/maze/progress;")), 2)
        << "queued, sent";
}

TEST_F(Queues, WhatAlwaysFailsHoldsUpNothingElseAndIsTriedEverMoreRarely) {
    SignIn(7);
    const std::string bad = "/v1/users/me/game/maze/progress";
    server.Misbehave(bad, {.status = 500});
    Send<ComSaveGameData>("save", "maze", "poison", 7, At(9));
    // The second round runs after a restart, so the failing save must come back from storage and
    // still let the others pass.
    for (const bool restarted : {false, true}) {
        SCOPED_TRACE(restarted);
        if (restarted) Launch(), SignIn(7);
        for (const char* game : {"cats", "dots"}) Send<ComSaveGameData>("save", game, ToText(restarted), 7, At(10));
        const auto load = SendAndWait(std::make_shared<ComLoadGameData>("chef", 7));
        // The one command left in the queue is the save that the server keeps failing.
        ASSERT_TRUE(scene.WaitUntil([&] { return load.Done() && Queued() == 1; }));
        EXPECT_EQ(backEnd.ProgressOf(7, "cats")["progress"], ToText(restarted));
    }
    const auto triesIn = [&](int minutes) {
        server.ForgetRequests();
        for (int second = 0; second < minutes * 60; ++second) {
            scene.Engine::Frame(1);
            // Lets the exchange begun in this frame end before the clock moves on; otherwise the
            // tries would depend on how fast the machine is.
            scene.WaitUntil([] { return !WorkPending(); });
        }
        return server.Count(bad);
    };
    const int early = triesIn(5);
    // Thirty minutes hold six times five, so tries at a steady pace would come to about early * 6.
    // Growing rests must bring at least a halving: with 6 early tries, fewer than 18 may follow.
    // At the longest, a rest is drawn from 0 to 300 seconds.
    EXPECT_LT(triesIn(30), early * 6 / 2);
    server.Behave();
    ASSERT_TRUE(Drain());
    EXPECT_EQ(backEnd.ProgressOf(7, "maze")["progress"], "poison");
}

TEST_F(Queues, WhileTheServerRefusesAllOneAsksForTheOthersAndNobodyWaits) {
    SignIn(7);
    server.Misbehave("/v*", {.status = 503});
    // Saves of different games don't wait for each other, so only the rest that they share can
    // keep 98 of them from each retrying at its own pace.
    for (int game = 0; game < 98; ++game) Send<ComSaveGameData>("save", ToText(game), "level 2", 7, At(9));
    for (int minute = 0; minute < 8 * 60; ++minute) {
        scene.Engine::Frame(60);
        scene.WaitUntil([] { return !WorkPending(); });
    }
    // Eight hours are 480 frames of a minute here, so fewer than 400 requests means less than one
    // per frame for all the saves together.
    EXPECT_LT(server.Count("/v*"), 400);
    const auto load = std::make_shared<ComLoadGameData>("97", 7);
    load->ServerOnly = true;
    // This load stands behind the resting save of game 97. It must end at once instead of waiting
    // until the server takes that save.
    EXPECT_TRUE(SendAndWait(load).Done());
    server.Behave();
    // A 404 can only come from the server, so it proves that a new command is sent although the
    // older ones may still rest.
    EXPECT_TRUE(scene.Await(SendAndWait(std::make_shared<ComLoadGameData>("chef", 7))).status == 404);
    ASSERT_TRUE(Drain());
}

TEST_F(Queues, TheServerSaysWhenToComeBack) {
    SignIn(7);
    // The two dates are 40 seconds apart, so both forms of the header ask for the same wait. The
    // device's clock plays no part in it.
    const HttpHeaders dated{{"Date", "Wed, 01 May 2024 10:00:00 GMT"}, {"Retry-After", "Wed, 01 May 2024 10:00:40 GMT"}};
    for (const auto& [status, headers] : {std::pair{429, HttpHeaders{{"Retry-After", "40"}}}, {503, dated}}) {
        server.ForgetRequests();
        server.Handle("/v1/promos/a/view", [=](auto&) { return devserver::Answer{.status = status, .headers = headers}; });
        Send<Promo>("a", "a");
        ASSERT_TRUE(scene.WaitUntil([&] { return heard.size() == 1; }));
        server.Serve("/v1/promos/a/view", "");
        // One second short of the 40. The random rest after a first refusal is at most 2 seconds,
        // so without the header a would have gone again by now.
        for (int second = 0; second < 39; ++second) scene.Engine::Frame(1);
        EXPECT_EQ(Promos(), "a");
        ASSERT_TRUE(Drain());
        EXPECT_EQ(Promos(), "aa");
        heard.clear();
    }
}

TEST_F(Queues, AnEditIsOverOnlyWhenTheServerSaysWhatBecameOfIt) {
    SignIn(7);
    ASSERT_TRUE(scene.Await(service->FetchServerUserV2("Rus")).user);
    const char login[] = "<html>Log in to the hotel's network</html>";
    // None of these says what became of the edit: a foreign page, a redirect to one, JSON without
    // the user, and an empty body. Two of the statuses are even a plain 200, so the status alone
    // can't end the edit.
    for (const auto& [status, page] : {std::pair{200, login}, {302, login}, {200, "{}"}, {200, ""}}) {
        SCOPED_TRACE(Format("{0} {1}", status, page));
        server.ForgetRequests();
        server.Serve("/v1/users/me", page, status);
        Send<ComUserUpdate>("edit", "Masha", std::nullopt, std::nullopt);
        ASSERT_TRUE(scene.WaitUntil([&] { return server.Count() == 1 && !WorkPending(); }));
        scene.Play(0.1f);
        EXPECT_EQ(Queued(), 1u);
        server.Serve("/v1/users/me", R"({"auth":{"puid":7},"personal":{"name":"Masha"}})");
        ASSERT_TRUE(Drain());
        // The later try carries the same edit, and the two fields given as nullopt stay out of the
        // body.
        EXPECT_EQ(server.Requests().back().body, R"({"name":"Masha"})");
    }
}

TEST_F(Queues, AWeakCommandThatFailsGoesToTheBack) {
    SignIn(7);
    server.Misbehave("/v1/promos/a/view", {.status = 503, .times = 1});
    for (const char* id : {"a", "b", "c"}) Send<WeakPromo>(id, id);
    ASSERT_TRUE(Drain());
    // a is refused once and lets both b and c pass before its second try.
    EXPECT_EQ(Promos(), "abca");
    EXPECT_THAT(heard, ElementsAre("a network", "b ok", "c ok", "a ok"));
}

TEST_F(Queues, TheWaitAfterFailuresDoublesUpToFiveMinutes) {
    SignIn(7);
    QueueWorker worker("test", nullptr);
    worker.queue.Add(std::make_shared<ComUserGetV2>(), RespondAction::Respond);
    // Unfreeze resets the ceiling, so each round starts anew and gives one random wait after that
    // number of failures. The worker has no sender here; its only command just shows when the
    // freeze is over.
    const auto secondsFrozen = [&](int failures) {
        worker.Unfreeze();
        while (failures-- > 0) worker.Freeze();
        const double start = worker.GetClock().realTime;
        while (!worker.TakeNextCommand()) scene.Engine::Frame(0.25f);
        // TakeNextCommand marked the command as running. Without this the next round would never
        // get it again.
        worker.queue.Actions()[0].IsProcessing = false;
        return worker.GetClock().realTime - start;
    };
    // The ceilings are 2 to the power of the failures until 300 cuts them off: 3 give 8, 8 give
    // 256, 12 give 300. The last pair comes after the longest one to show that nothing of it
    // remains.
    for (const auto& [failures, ceiling] : {std::pair{1, 2}, {3, 8}, {8, 256}, {12, 300}, {2, 4}}) {
        std::vector<double> waits;
        // Sixty even draws from 0 to the ceiling all stay below 87 percent of it about once in
        // 4000 runs. Frames of a quarter second round a wait up, but never past a ceiling, as
        // these are whole seconds.
        for (int round = 0; round < 60; round++) waits.push_back(secondsFrozen(failures));
        EXPECT_LE(std::ranges::max(waits), ceiling);
        EXPECT_GT(std::ranges::max(waits), ceiling * 0.87);
        EXPECT_LT(std::ranges::min(waits), ceiling * 0.3);
    }
}

TEST_F(Queues, ACommandSentDuringAStreakIsToldAtOnceEvenFromACallback) {
    SignIn(7);
    server.Stop();
    Send<Promo>("a", "a");
    // The callback replaces the one that would record b, so b itself is missing from what is
    // heard.
    Send<Promo>("b", "b")->OnNetworkError = [&] { Send<Promo>("c", "c"); };
    ASSERT_TRUE(WaitUntilHeard(1));
    EXPECT_THAT(heard, ElementsAre("a network", "c network"));

    ASSERT_TRUE(server.Start());
    service->CancelAllCommands();
    heard.clear();
    Send<Promo>("d", "d");
    ASSERT_TRUE(Drain());
    EXPECT_THAT(heard, ElementsAre("d ok"));
}

TEST_F(Queues, OnlyTheVersionCheckGoesWithoutAToken) {
    Send<Promo>("a", "a");
    scene.Await(service->CheckVersionSupported());
    scene.Play(1);
    ASSERT_THAT(Arrived(), ElementsAre("GET /v1/apps/lintaro/version/2.3.1"));
    EXPECT_FALSE(server.Requests()[0].headers.Find("Authorization"));

    SignIn(7);
    Send<Promo>("b", "b");
    ASSERT_TRUE(Drain());
    EXPECT_EQ(Promos(), "b"); // the other was a guest's
    // Request 0 is the version check and request 1 is b, since a never left the device.
    const HttpHeaders sent = server.Requests()[1].headers;
    EXPECT_EQ(sent.Find("Authorization"), "Bearer 7_secret");
    EXPECT_EQ(sent.Find("X-App-Version"), "2.3.1");
    EXPECT_EQ(sent.Find("X-App-Platform"), "ANDROID");
}

TEST_F(Queues, AfterAFailedProbeCommandsAreToldAtOnceAndSentLater) {
    SignIn(7);
    FailProbe();
    Send<Promo>("a", "a");
    Send<WeakPromo>("weak", "w");
    Send<ComSaveGameData>("save", "maze", "level 2", 7, At(10));
    // The save counts as done although nothing has been sent, and the weak command hears nothing
    // until its answer comes.
    EXPECT_THAT(heard, ElementsAre("a network", "save ok"));
    scene.Play(5);
    EXPECT_THAT(Arrived(), IsEmpty());

    server.Behave();
    ASSERT_TRUE(Drain());
    EXPECT_THAT(heard, testing::UnorderedElementsAre("a network", "save ok", "a ok", "weak ok"));
    EXPECT_EQ(backEnd.ProgressOf(7, "maze")["progress"], "level 2");
}

TEST_F(Queues, AForcedOfflineWaitsForTheNextProbe) {
    SignIn(7);
    connection.ForceSetStatus(GameConnectionStatus::Offline, "a download failed");
    Send<Promo>("a", "a");
    scene.Play(5);
    // Being set offline doesn't tell the sender anything; that takes a probe that really failed.
    EXPECT_THAT(heard, IsEmpty());

    FailProbe();
    scene.Play(5);
    EXPECT_THAT(heard, ElementsAre("a network"));
    EXPECT_THAT(Arrived(), IsEmpty());
    EXPECT_EQ(Queued(), 1u);
}

TEST_F(Queues, FailingHooksLeaveTheQueueAndTheTrackerAlive) {
    struct : IResponseApplier {
        void ApplySuccess(const IWebCommand&) override { throw std::runtime_error("applier"); }
        void ApplyError(const IWebCommand&) override { throw std::runtime_error("applier"); }
    } broken;
    const auto fail = [](auto&&...) { throw std::runtime_error("callback"); };
    Launch(&broken);
    RequestTracker& tracker = scene.Make<RequestTracker>();
    service->AddResponseHandler(tracker);
    SignIn(7);
    server.Misbehave("/v1/promos/a/view", {.status = 503, .times = 1});
    server.Misbehave("/v1/promos/b/view", {.status = 404});
    const auto first = Send<Promo>("a", "a");
    first->OnNetworkError = fail;
    first->OnSuccess = fail;
    Send<Promo>("b", "b");

    scene.Frame();
    EXPECT_TRUE(tracker.HasPendingRequests());
    ASSERT_TRUE(Drain());
    // The tracker gets the end of each exchange even when a hook has thrown just before, so its
    // count comes back to zero.
    EXPECT_FALSE(tracker.HasPendingRequests());
    EXPECT_THAT(heard, ElementsAre("b error"));
    // Hooks throw at the refusal of a, at the 404 of b and at the success of a, four times in all.
    EXPECT_EQ(scene.TakeFaults().size(), 4u);
}

TEST_F(Queues, AbortRetriesAndSigningOutKeepsTheWriteForItsSender) {
    SignIn(7);
    server.Misbehave("/v1/promos/*", {.never = true});
    const auto command = Send<Promo>("a", "a");
    ASSERT_TRUE(scene.WaitUntil([&] { return Promos() == "a"; }));
    command->Abort();
    // An aborted exchange ends like one without an answer, so the write stays queued and goes
    // again.
    ASSERT_TRUE(scene.WaitUntil([&] { return Promos() == "aa"; }));

    service->SetAuthToken({});
    service->CancelAllCommands();
    ASSERT_TRUE(scene.WaitUntil([] { return !WorkPending(); }));
    scene.Play(5);
    // The one entry comes from the abort. The exchange that signing out ended is not reported to
    // the creator.
    EXPECT_THAT(heard, ElementsAre("a network"));
    EXPECT_EQ(Promos(), "aa");
    // Each exchange has given its client back, also those that were broken off.
    for (const auto& client : networking.HttpClientPool().Clients()) EXPECT_TRUE(client->IsAvailable());

    server.Behave();
    SignIn(7);
    ASSERT_TRUE(Drain());
    EXPECT_EQ(Promos(), "aaa");
}

TEST_F(Queues, WithoutThemEachCommandGoesOnceAndNothingIsKept) {
    // A method that RequestSender can't send. It throws there, and the command must end as a
    // network error.
    struct Patch : Promo {
        std::string Method() const override { return "PATCH"; }
    };
    options.useQueueProxy = false;
    Launch();
    EXPECT_EQ(Ask<ComUserGetV2>().status, 401);
    SignIn(7);
    EXPECT_TRUE(Ask<Patch>().isNetworkError);
    EXPECT_TRUE(Ask<ComSaveGameData>("maze", "level 2", 7, At(10)).success);
    server.Misbehave("*", {.status = 503});
    EXPECT_TRUE(Ask<ComLoadGameData>("maze", 7).isNetworkError);
    scene.Play(10);
    // Four commands but three requests: the PATCH never leaves, and the load refused with 503
    // isn't tried again in the ten seconds.
    EXPECT_EQ(Arrived().size(), 3);
    EXPECT_THAT(service->ResponsesStatistic(), ElementsAre(std::pair{"ComSaveGameData", 1}));
    EXPECT_THAT(applied, IsEmpty());
    EXPECT_EQ(StoredQueue(), "[]");
}

}
