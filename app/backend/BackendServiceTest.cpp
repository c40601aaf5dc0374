/*
 * Runs the back-end client against a local test server and a real database, and checks what is
 * stored, sent, answered and applied through restarts, sign-ins, lost connections and failed
 * writes. The tests share one vocabulary from the fixture: Launch starts the service again over
 * the same database, SignIn sets the account, Send issues a command under a label whose outcome
 * lands in heard, Ask waits for the answer, and Drain lets the queue empty itself. A change of
 * account or a restart in the middle of a test is usually the very step under test, so the order
 * of lines matters.
 */
#include "app/backend/testing/TestBackend.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/testing/FullDisk.h"
#include "common/log/LogRecorder.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace app;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Backend = TestBackend;

// A stored queue of this form must load in every later version.
const std::string goldenQueue =
    R"([{"$type":"Services.Network.Backend.Commands.ComSaveGameData, Backend",)"
    R"("_gameId":"maze","_userId":7,"_data":"level 2","_date":"2024-05-01T10:00:00Z"},)"
    R"({"$type":"Services.Network.Backend.Commands.ComUserCreateV2, Backend",)"
    R"("_personal":{"name":null,"birthDate":null,"gender":null}},)"
    R"({"$type":"Services.Network.Backend.Commands.ComUserUpdate, Backend",)"
    R"("_newName":null,"_newGender":null,"_newBirthDate":"2018-05-01T00:00:00"},)"
    R"({"$type":"Services.Network.Backend.Commands.ComAppCreate, Backend","_language":null},)"
    R"({"$type":"Services.Network.Backend.Commands.ComSendDailyEvent, Backend","_data":"{\"day\":3}","_appId":"lintaro"},)"
    R"({"$type":"Services.Network.Backend.Commands.ComSendPromoInteraction, Backend","_promoId":"zoo"}])";

TEST_F(Backend, StoresItsWritesInTheAgreedForm) {
    SignIn(7);
    Send<ComSaveGameData>("save", "maze", "level 2", 7, At(10));
    Send<ComUserGetV2>("a read");
    Send<ComUserCreateV2>("create");
    Send<ComExperimentGenerate>("on the black list");
    Send<ComUserUpdate>("edit", std::nullopt, std::nullopt, DateTime::From(2018, 5, 1));
    Send<ComAppCreate>("app");
    service->SendEventInDaily({{"day", 3}});
    service->SendEventInDaily({});
    service->SendPromoInteraction("zoo");
    service->SendPromoInteraction("");
    // Since then each has a record of its own, which also tells who sent it.
    EXPECT_EQ(Replace(StoredQueue(), R"(,"$sender":7})", "}"), goldenQueue);
    // Ten commands were asked for and six are stored: the read, the one on the black list and the
    // two with empty arguments leave no record.
    EXPECT_EQ(DatabaseHandle()->All("SELECT 1 FROM CommandQueuePersistedData").size(), 6u);
}

TEST_F(Backend, SendsWhatTheAgreedFormHolds) {
    // Puts the whole queue in as one array, with the owner beside it under a key of its own, since
    // these entries name no sender.
    RealmDatabase::SaveCommandQueue("blocking", goldenQueue);
    RealmDatabase::SaveString("commandQueueOwner", "7");
    Launch();
    // The wrong user comes first: a second of play must send nothing that belongs to 7. Signing in
    // as 7 then releases it all.
    SignIn(8);
    scene.Play(1);
    EXPECT_EQ(server.Count(), 0);
    SignIn(7);
    ASSERT_TRUE(Drain());
    Lines sent;
    // Reads that the client makes on its own account are left out; the order and the bodies of the
    // writes are what must hold.
    for (const devserver::Request& request : server.Requests())
        if (request.method != "GET") sent.push_back(request.method + request.path + request.body);
    EXPECT_THAT(sent, ElementsAre(R"(POST/v1/users/me/game/maze/progress{"progress":"level 2","savedAt":"2024-05-01T10:00:00Z"})",
                                  "POST/v2/users/me{}", R"(PUT/v1/users/me{"birthDate":"2018-05-01T00:00:00"})",
                                  R"(POST/v1/users/me/apps{"language":null})", R"(POST/apps/lintaro/daily{"day":3})",
                                  "POST/v1/promos/zoo/view"));
}

TEST_F(Backend, OfflineSavesArriveMergedAfterARestart) {
    server.Stop();
    SignIn(7);
    // Three ways for two saves of one game to meet: for maze the later date comes last, for cats
    // it comes first, and for dots the dates are equal and the last one sent wins. Each game must
    // end with "new".
    const std::tuple<const char*, const char*, int> saves[] = {{"maze", "old", 10}, {"cats", "new", 11}, {"maze", "new", 11},
                                                               {"cats", "old", 9},  {"dots", "old", 10}, {"dots", "new", 10}};
    // The server is down, so this success comes from the device, which has stored the save.
    for (const auto& [game, progress, hour] : saves) EXPECT_TRUE(Ask<ComSaveGameData>(game, progress, 7, At(hour)).success);
    // The repeated day 1 merges with the first, which is why two daily requests arrive below and
    // not three.
    for (const int day : {1, 2, 1}) service->SendEventInDaily({{"day", day}});
    EXPECT_EQ(Ask<ComLoadGameData>("maze", 7).value->Progress, "new");
    // Waits for a real attempt to fail, so that the report examined next exists.
    ASSERT_TRUE(scene.WaitUntil([&] { return scene.Logged("ConnectFailure") > 0; }));
    const auto ending = std::ranges::find_if(events, [](const auto& event) { return event.first == "http_response_TRUSTED"; });
    ASSERT_NE(ending, events.end());
    EXPECT_EQ(ending->second["errorBody"], "unknown_response_text"); // the local answer does not make it a success

    ASSERT_TRUE(server.Start());
    Launch();
    SignIn(7);
    ASSERT_TRUE(Drain());
    EXPECT_THAT(Arrived(),
                ElementsAre("POST /v1/users/me/game/maze/progress", "POST /v1/users/me/game/cats/progress",
                            "POST /v1/users/me/game/dots/progress", "POST /apps/lintaro/daily", "POST /apps/lintaro/daily"));
    for (const char* game : {"maze", "cats", "dots"}) EXPECT_EQ(backEnd.ProgressOf(7, game)["progress"], "new") << game;

    // One more start reads the records afresh, which shows that the sent commands are gone from
    // the disk and not just from memory.
    Launch();
    EXPECT_EQ(Queued(), 0u);
}

TEST_F(Backend, ADamagedQueueLosesOnlyWhatCannotBeRead) {
    // The part of the type after the comma differs from the agreed form, and such entries must
    // load all the same.
    const std::string save = R"({"$type":"Services.Network.Backend.Commands.ComSaveGameData, Other","_gameId":"maze",)";
    // Five entries, of which two can be read: the saves of users 7 and 8. The null, the unknown
    // type and the save whose user id is an array are lost, without harm to their neighbours.
    const std::string mixed = "[" + save + R"("_userId":7}, null, {"$type":"System.Process"},)" + save + R"("_userId":[]},)" +
                              save + R"("_userId":8}])";
    std::vector<int> reported;
    // The event is static and the handler writes to a local variable, so the subscription is held
    // in a variable that ends with the test.
    const Subscription listening = CommandsQueue::Loaded().Subscribe([&](const CommandsQueue& queue, int length, int rawAmount) {
        if (queue.QueueId() == "blocking") reported = {int(queue.Queue().size()), length, rawAmount};
    });
    // Each row gives the text, the commands left after loading and the raw amount. The two texts
    // that are no array leave nothing and count as one raw entry.
    for (const auto& [text, left, rawAmount] : {std::tuple<std::string, int, int>{mixed, 2, 5}, {"[{", 0, 1}, {"{}", 0, 1}}) {
        RealmDatabase::SaveCommandQueue("blocking", text);
        // The second start finds what the first one left behind and must report the same figures.
        for (const char* start : {"first", "second"}) {
            SCOPED_TRACE(text + start);
            Launch();
            EXPECT_THAT(reported, ElementsAre(left, testing::Gt(1), rawAmount));
        }
    }
}

TEST_F(Backend, OnAFullDiskASaveSucceedsOnlyWithTheServerAndIsStoredOnceThereIsRoom) {
    SignIn(7);
    // Stored while there is still room; its record is what the full disk later keeps from being
    // removed.
    Send<ComSaveGameData>("before", "cats", "old", 7, At(9));
    // An optional, so that the disk can get its room back in the middle of the test.
    std::optional<FullDisk> full(std::in_place);
    ASSERT_TRUE(Drain());
    Send<ComSaveGameData>("online", "maze", "level 2", 7, At(10));
    ASSERT_TRUE(Drain());
    EXPECT_THAT(heard, ElementsAre("before ok", "online ok"));
    server.Stop();
    // Neither the device nor the server can take this save, so it must fail instead of claiming a
    // success that nothing backs.
    Send<ComSaveGameData>("offline", "dots", "level 3", 7, At(10));
    ASSERT_TRUE(WaitUntilHeard(3));
    EXPECT_EQ(heard.back(), "offline network");
    EXPECT_THAT(StoredQueue(), testing::HasSubstr("old")); // and must not be sent again

    full.reset();
    Send<ComSaveGameData>("later", "dots", "level 4", 7, At(11));
    EXPECT_EQ(heard.back(), "later ok");
    Launch();
    // The one command left is "level 4". The record of "old", which was sent long ago, has been
    // removed now that the disk accepts writes.
    EXPECT_EQ(Queued(), 1u);
}

TEST_F(Backend, AQueueThatCannotBeReadNowJoinsLaterAndLosesNothing) {
    server.Stop();
    SignIn(7);
    Send<ComSaveGameData>("save", "maze", "level 30", 7, At(10));
    // Without its table the queue cannot be read, which must not be mistaken for an empty queue
    // during the launch that follows.
    DatabaseHandle()->Run("ALTER TABLE CommandQueuePersistedData RENAME TO away");
    Launch();
    SignIn(7);
    DatabaseHandle()->Run("ALTER TABLE away RENAME TO CommandQueuePersistedData");
    // This save is made while the stored one has not joined yet; neither may push the other out.
    Send<ComSaveGameData>("save", "dots", "level 2", 7, At(10));
    ASSERT_TRUE(server.Start());
    ASSERT_TRUE(scene.WaitUntil([&] {
        scene.Engine::Frame(1);
        return backEnd.ProgressOf(7, "maze")["progress"] == "level 30";
    }));
    EXPECT_EQ(backEnd.ProgressOf(7, "dots")["progress"], "level 2");
    ASSERT_TRUE(Drain());
    // One write for each of the two saves: joining late must not send anything twice.
    EXPECT_EQ(std::ranges::count_if(Arrived(), [](const std::string& line) { return line.starts_with("POST"); }), 2);
    EXPECT_EQ(StoredQueue(), "[]");
}

TEST_F(Backend, ANewVersionStartsWithAnUnsentSaveAndNoNetwork) {
    server.Stop();
    SignIn(7);
    Send<ComSaveGameData>("save", "maze", "level 2", 7, At(10));
    // Nothing is stored about this version, so the check cannot be answered from the device and
    // has to end through a failure, which counts as supported.
    common::ApplicationUtils::SetVersion("3.0.0");
    // The first round leaves the networking unstarted; the second starts it and waits for a probe
    // to fail. The flows must end in both.
    for (const bool probed : {false, true}) {
        Launch();
        if (probed) {
            networking.StartUp();
            ASSERT_TRUE(scene.WaitUntil([&] { return connection.LatestProbeFailed(); }));
        }
        scene.Await(service->CheckVersionSupported());
        EXPECT_TRUE(service->IsVersionSupported());
        SignIn(7);
        // The unsent save stands in the queue before these requests, and they must report the lost
        // network rather than wait behind it.
        EXPECT_EQ(scene.Await(service->FetchServerUserV2("Rus")).result, CreateServerUserFlowV2::FlowResult::ErrorNetwork);
        EXPECT_EQ(scene.Await(service->FetchExperiments()).result, FetchExperimentsFlow::FlowResult::ErrorNetwork);
        EXPECT_THAT(StoredQueue(), testing::HasSubstr("level 2"));
    }
}

TEST_F(Backend, WhatAnAccountWroteWaitsForItAndGoesOutUnderNoOther) {
    SignIn(7);
    ASSERT_TRUE(scene.Await(service->FetchServerUserV2("Rus")).user);
    ASSERT_TRUE(Drain());
    // The requests made while the account was set up would otherwise show up in Arrived further
    // down.
    server.ForgetRequests();
    Send<ComSaveGameData>("save", "maze", "of 7", 7, At(10));
    Send<ComUserUpdate>("edit", "Masha", std::nullopt, std::nullopt);
    Launch();
    // The new service has no user yet. Setting -1 must leave both stored commands of 7 where they
    // are.
    service->SetPuid(-1);
    EXPECT_EQ(Queued(), 2u);

    // Started before the sign-in and still running during it. The id before is -1, so SetPuid
    // cancels nothing and the check must finish.
    const Task<> versionCheck = service->CheckVersionSupported();
    SignIn(8);
    Send<ComSaveGameData>("save", "cats", "of 8", 8, At(10));
    EXPECT_TRUE(scene.Await(versionCheck));
    // Three commands were waiting; the save of 8 leaves and the two of 7 stay.
    ASSERT_TRUE(scene.WaitUntil([&] { return Queued() == 2; }));
    scene.Play(1);
    EXPECT_THAT(Arrived(), testing::UnorderedElementsAre("GET /v1/apps/lintaro/version/2.3.1", // under way side by side
                                                         "POST /v1/users/me/game/cats/progress"));

    Launch();
    SignIn(7);
    ASSERT_TRUE(Drain());
    EXPECT_EQ(backEnd.ProgressOf(7, "maze")["progress"], "of 7");
    EXPECT_EQ(backEnd.UserOf(7)["personal"]["name"], "Masha");
    // The edit of 7 must not have reached the account that was signed in meanwhile.
    EXPECT_EQ(backEnd.UserOf(8)["personal"]["name"], Json());
}

TEST_F(Backend, WhatAGuestDoesIsNobodyElsesAndAnAccountsProgressWaitsForIt) {
    SignIn(7);
    Send<ComSaveGameData>("save", "maze", "of 7", 7, At(9));
    // A guest's edit left in the store by an earlier version, marked with sender 0. It must go to
    // nobody.
    RealmDatabase::AddCommand("blocking", R"({"$type":"Services.Network.Backend.Commands.ComUserUpdate, Backend",)"
                                          R"("_newName":"Guest of an earlier version","$sender":0})");
    Launch();
    service->SetAuthToken(AuthToken::CreateFake("0", "lintaro"));
    service->SetPuid(0);
    // The device holds progress of 7 for this same game, and a guest must not be shown it.
    EXPECT_EQ(Ask<ComLoadGameData>("maze", 0).status, 404);
    EXPECT_TRUE(Ask<ComSaveGameData>("maze", "of a guest", 0, At(10)).success);
    EXPECT_EQ(Ask<ComLoadGameData>("maze", 0).value->Progress, "of a guest");
    // An edit needs a stored user to be applied to, and a guest has none, so the device cannot
    // answer it.
    EXPECT_TRUE(Ask<ComUserUpdate>("Guest", std::nullopt, std::nullopt).isNetworkError);
    scene.Play(1);
    // What is left is the save of 7; neither the guest's own commands nor the older edit remain.
    EXPECT_EQ(Queued(), 1u);

    SignIn(7);
    ASSERT_TRUE(Drain());
    EXPECT_THAT(Arrived(), ElementsAre("POST /v1/users/me/game/maze/progress"));
    EXPECT_EQ(backEnd.ProgressOf(7, "maze")["progress"], "of 7");
}

TEST_F(Backend, SigningOutEndsReadsAndAnswersAllWhoWait) {
    // Nobody has signed in, so the command must be answered with a failure at once rather than
    // wait for a token.
    Send<ComUserGetV2>("without a token");
    EXPECT_THAT(heard, ElementsAre("without a token network"));
    service->CancelAllCommands();

    server.Serve("/v2/users/me", R"({"auth":{"puid":7}})");
    SignIn(7);
    Send<ComUserGetV2>("in flight");
    // The frame sends the read, so the command that follows is still queued when the user signs
    // out. Both kinds of waiting are covered.
    scene.Frame();
    Send<ComSendPromoInteraction>("queued", "zoo");
    service->SetAuthToken({});
    service->CancelAllCommands();
    EXPECT_THAT(heard, ElementsAre("without a token network", "in flight network", "queued network"));
    // The server may still answer the read after it was cancelled. Its work is allowed to end, and
    // the frame gives a late answer the chance to be applied, which must not happen.
    ASSERT_TRUE(scene.WaitUntil([] { return !WorkPending(); }));
    scene.Frame();
    EXPECT_THAT(applied, IsEmpty());
}

TEST_F(Backend, WaitingSavesMergeAndReadsRewriteNothing) {
    SignIn(7);
    // The first save gets no answer and stays in flight, so the later ones have to wait behind it.
    server.Misbehave("/v1/*", {.never = true});
    Send<ComSaveGameData>("in flight", "maze", "0", 7, At(9));
    scene.Frame();
    for (int level = 1; level <= 30; level++) Send<ComSaveGameData>("save", "maze", ToText(level), 7, At(10));
    // Thirty saves of one game with equal dates merge into one, which together with the save in
    // flight makes two.
    EXPECT_EQ(Queued(), 2u);

    // A mark in place of the records: had the read caused the queue to be written, the mark would
    // be gone.
    RealmDatabase::SaveCommandQueue("blocking", "untouched");
    Send<ComUserGetV2>("read");
    EXPECT_EQ(StoredQueue(), "untouched");
    server.Behave();
    ASSERT_TRUE(Drain());
    // Among equal dates the last save wins, so "30" arrives.
    EXPECT_EQ(backEnd.ProgressOf(7, "maze")["progress"], "30");
}

TEST_F(Backend, TheOldAccountsAnswerIsAppliedNeitherToTheNewNorToAGuest) {
    server.Serve("/v2/users/me", R"({"auth":{"puid":7}})");
    // Both changes leave a real account, 7, and so must drop its answer, whether another user
    // follows or nobody.
    for (const std::int64_t next : {8, -1}) {
        SignIn(7);
        Send<ComUserGetV2>("user");
        scene.Frame(); // sends it; only a later frame can deliver the answer
        service->SetPuid(next);
        ASSERT_TRUE(scene.WaitUntil([] { return !WorkPending(); }));
        scene.Frame();
        EXPECT_THAT(applied, IsEmpty()) << next;
    }
}

TEST_F(Backend, WhatWaitsWhenTheDeviceIsClearedIsNeitherSentNorStoredAgain) {
    SignIn(7);
    server.Misbehave("/v1/*", {.never = true});
    Send<ComSaveGameData>("in flight", "maze", "level 2", 7, At(9));
    scene.Frame();
    Send<ComSaveGameData>("waiting", "maze", "level 3", 7, At(10));
    // The first save must have reached the server before the device is cleared, so that one
    // command is in flight and one is waiting.
    ASSERT_TRUE(scene.WaitUntil([&] { return server.Count() == 1; }));
    // Clearing the database does not touch the commands held in memory, so the sender has to
    // forget them as well; otherwise they could be stored again.
    RealmDatabase::RemoveAll();
    MainSender::Instance().ForgetAllCommands();
    server.Behave();
    Send<ComSaveGameData>("new", "dots", "level 1", 7, At(11));
    ASSERT_TRUE(Drain());
    // All that is seen of maze is the read already under way when the device was cleared. No write
    // of it follows, and the new save goes out as usual.
    EXPECT_THAT(Arrived(), ElementsAre("GET /v1/users/me/game/maze/progress", "POST /v1/users/me/game/dots/progress"));
    EXPECT_EQ(StoredQueue(), "[]");
    // The progress itself must not come back either, though its save was being handled at the
    // time.
    EXPECT_EQ(RealmDatabase::ReadWebGlGameData("server_7_maze"), std::nullopt);
}

TEST_F(Backend, ALoadShowsWhatTheServerHasOfSavesThatArrivedOrWereRefused) {
    const auto loaded = [&] { return Ask<ComLoadGameData>("maze", 7).value->Progress; };
    const auto settle = [&] { // also the look that follows a save
        ASSERT_TRUE(Drain());
        // Longer than the two seconds that the service waits before its second look, so that look
        // is over before the test goes on.
        scene.Play(2.5f);
        ASSERT_TRUE(Drain());
    };
    SignIn(7);
    Send<ComSaveGameData>("save", "maze", "level 1", 7, At(9));
    settle();

    // The server's answer to this load is older than the save behind it.
    EXPECT_EQ(loaded(), "level 1");
    // Lets the load behind the answer just given get under way before the connection is taken
    // down.
    scene.Frame();
    connection.ForceSetStatus(GameConnectionStatus::Offline, "holds the save back");
    Send<ComSaveGameData>("save", "maze", "level 2", 7, At(10));
    ASSERT_TRUE(scene.WaitUntil([&] { return Queued() == 1; }));
    connection.ForceSetStatus(GameConnectionStatus::Online, "lets it go");
    ASSERT_TRUE(Drain());
    // The server told that load of "level 1". Shown now, it would hide the newer save.
    EXPECT_EQ(loaded(), "level 2");
    settle();

    // Whoever keeps a copy of a refused save must get to see that the server lacks it, to send it again.
    server.Misbehave("/v1/users/me/game/maze/progress", {.status = 413, .times = 1});
    Send<ComSaveGameData>("save", "maze", "level 3", 7, At(11));
    // Until the server refuses it, the save counts, and the device answers with it.
    EXPECT_EQ(loaded(), "level 3");
    ASSERT_TRUE(Drain());
    // After the refusal the load falls back to what the server really has.
    EXPECT_EQ(loaded(), "level 2");
}

TEST_F(Backend, AnIdIsOneSegmentOfThePath) {
    SignIn(7);
    // One id that tries to leave its place in the path, one with characters that mean something in
    // an address, and one that is a whole step upwards.
    for (const char* id : {"../../v1/users/me?", "a b#%", ".."}) service->SendPromoInteraction(id);
    ASSERT_TRUE(Drain());
    // A slash turns into %2F and stays inside its segment. For ".." a single encoding is not
    // enough, because %2E%2E still counts as a step up in an address, so its percent signs are
    // encoded too and give %252E%252E.
    EXPECT_THAT(Arrived(), ElementsAre("POST /v1/promos/..%2F..%2Fv1%2Fusers%2Fme%3F/view", "POST /v1/promos/a%20b%23%25/view",
                                       "POST /v1/promos/%252E%252E/view"));
}

TEST_F(Backend, TheTokenAndTheChildStayOutOfAnalyticsAndTheTokenOutOfLogsAndFiles) {
    const common::LogRecorder tagged;
    SignIn(7);
    // The first answer breaks off halfway, which makes the client report a failed request as well
    // as the later 404.
    server.Misbehave("/v2/users/me", {.cutOff = true, .times = 1});
    Send<ComUserGetV2>("user");
    ASSERT_TRUE(Drain());
    EXPECT_EQ(Ask<ComUserCreateV2>(PersonalInfoRequest{.Name = "Masha"}).value->Personal->Name, "Masha");
    // A line break cannot stand in a header, so this request fails before it is sent, and the
    // message about it must not quote the token.
    service->SetAuthToken(AuthToken::CreateBearer("7_secret\nthat breaks its header"));
    EXPECT_TRUE(Ask<ComAppCreate>("Rus").isNetworkError);

    std::string reported;
    for (const auto& [name, parameters] : events) reported += name + parameters.Compact();
    // These two show that requests and their errors were reported at all; without them the search
    // for secrets could pass on an empty report.
    EXPECT_THAT(reported, testing::HasSubstr(R"(http_request_TRUSTED{"method":"GET","host":"http://127.0.0.1","path":"/v2/)"));
    EXPECT_THAT(reported, testing::HasSubstr(R"("statusCode":404,"errorBody":"{\"error\":\"no such user\"}")"));
    EXPECT_FALSE(Contains(reported, "Masha") || Contains(reported, "secret")) << reported;
    EXPECT_EQ(scene.Logged("_secret") + tagged.Count("_secret"), 0);
    // Goes through the data folder with the database in it, since a token could also be stored
    // along with a command.
    for (const auto& file : std::filesystem::recursive_directory_iterator(data.Path()))
        EXPECT_FALSE(file.is_regular_file() && Contains(ReadFile(file).Or(""), "_secret")) << file;
}

TEST_F(Backend, TheVersionIsAnsweredFromStorageAndCorrectedByTheServer) {
    std::vector<bool> changes;
    service->VersionSupportedChanged.Subscribe(*service, [&](bool supported) { changes.push_back(supported); });
    // Nothing is stored yet, so this check waits for the server, whose answer turns the flag from
    // false to true: the first change.
    scene.Await(service->CheckVersionSupported());
    backEnd.SetVersionSupported("2.3.1", false);
    for (const bool stored : {true, false}) {
        // Done without a frame in between, so the answer came from storage. The first round still
        // finds true there and is corrected by the server; the second finds the corrected false.
        EXPECT_TRUE(service->CheckVersionSupported().Done());
        EXPECT_EQ(service->IsVersionSupported(), stored);
        ASSERT_TRUE(Drain());
        EXPECT_FALSE(service->IsVersionSupported());
    }
    EXPECT_THAT(changes, ElementsAre(true, false));
    EXPECT_TRUE(FromJsonText<DateTime>(Preferences::GetString(BackendPersistentStorage::LAST_SAVE_DATE_KEY)));

    // An unreadable success, a 404 and a 500 all let the user in, but none of them tells anything
    // about the version, so nothing may be stored.
    for (const auto& [version, status] : {std::pair{"4.0", 200}, {"5.0", 404}, {"6.0", 500}}) {
        common::ApplicationUtils::SetVersion(version);
        server.Serve(Format("/v1/apps/lintaro/version/{0}", version), "<html>", status);
        Launch();
        scene.Await(service->CheckVersionSupported());
        EXPECT_TRUE(service->IsVersionSupported()) << status;
        EXPECT_EQ(RealmDatabase::GetVersionSupported(version), std::nullopt);
    }
}

TEST_F(Backend, WhatTheServerToldOnceIsKnownOffline) {
    SignIn(7);
    const auto first = scene.Await(service->FetchServerUserV2("Eng"));
    EXPECT_EQ(first.user->App->Language, "Eng");
    // The server does not know the user at first, so the flow asks, creates the user and then adds
    // the app.
    EXPECT_THAT(Arrived(), ElementsAre("GET /v2/users/me", "POST /v2/users/me", "POST /v1/users/me/apps"));
    const auto experiments = scene.Await(service->FetchExperiments());
    EXPECT_EQ(server.Requests().back().body, R"({"clientVersion":"2.3.1","platform":"Android"})");
    const auto catalog = Ask<ComLintaroCatalogGetJson>();
    Ask<ComUserUpdate>("Masha", "girl", std::nullopt);
    server.Serve("/v1/users/me/game/maze/progress", R"({"progress":"of another device","savedAt":"2024-05-01T10:00:00Z"})");
    Ask<ComLoadGameData>("maze", 7);
    ASSERT_TRUE(Drain());

    server.Stop();
    Launch();
    SignIn(7);
    // The edit gives just a name. The gender known from before is kept, so the answer is the
    // stored user with the edit laid over it.
    EXPECT_EQ(Ask<ComUserUpdate>("Maria", std::nullopt, std::nullopt).value->Personal->Gender, "girl");
    EXPECT_EQ(Ask<ComUserGet>().value->Personal->Name, "Maria");
    // Read without waiting: with a stored user that has an app the flow ends at once.
    const auto user = service->FetchServerUserV2("Rus").Answer().user;
    EXPECT_EQ(user->Personal->Name, "Maria");
    // "Rus" is asked for, but the app already exists and keeps its language.
    EXPECT_EQ(user->App->Language, "Eng");
    EXPECT_EQ(user->Experiments->Flags, "{}");
    EXPECT_EQ(service->FetchExperiments().Answer().ab, experiments.ab.value());
    EXPECT_EQ(Ask<ComLintaroCatalogGetJson>().value, catalog.value.value());
    EXPECT_EQ(Ask<ComLoadGameData>("maze", 7).value->SavedAt, At(10));
    // Progress is stored by user and game, so what is known of 7 is no answer for 8.
    EXPECT_TRUE(Ask<ComLoadGameData>("maze", 8).isNetworkError);
}

TEST_F(Backend, TheUserFlowNamesWhatWentWrong) {
    using enum CreateServerUserFlowV2::FlowResult;
    // The three numbers are the statuses for reading the user, creating the user and creating the
    // app; the text is the body of both user answers.
    struct Case {
        int get, create, app;
        std::string user;
        CreateServerUserFlowV2::FlowResult result;
    };
    // Not the id that asks, or the device would answer from the second case on.
    const std::string anna = R"({"auth":{"puid":8}})", withApp = R"({"auth":{"puid":8},"app":{}})";
    // A status of 404 for the read leads on to the creation, and a user without an app leads on to
    // the app. In the row with withApp the two 400s are never met, because the first answer
    // already has everything.
    const Case cases[] = {
        {401, 200, 200, anna, ErrorUnauthorized}, {403, 200, 200, anna, ErrorGetUser},
        {500, 200, 200, anna, ErrorNetwork},      {200, 200, 200, "<html>", ErrorNullUserAfterCreate},
        {404, 401, 200, anna, ErrorUnauthorized}, {404, 400, 200, anna, ErrorCreateUser},
        {404, 503, 200, anna, ErrorNetwork},      {200, 200, 401, anna, ErrorUnauthorized},
        {200, 200, 400, anna, ErrorAppCreate},    {200, 200, 503, anna, ErrorNetwork},
        {200, 400, 400, withApp, Success},        {200, 200, 200, "{}", ErrorNullUserAfterCreate},
    };
    SignIn(7);
    for (const Case& one : cases) {
        server.Handle("/v2/users/me", [one](const devserver::Request& request) {
            return devserver::Answer{.status = request.method == "GET" ? one.get : one.create, .body = one.user};
        });
        server.Serve("/v1/users/me/apps", "{}", one.app);
        const auto answer = scene.Await(service->FetchServerUserV2("Rus"));
        EXPECT_EQ(NameOf(answer.result), NameOf(one.result)) << one.get << " " << one.create << " " << one.app;
        EXPECT_EQ(answer.user.has_value(), one.result == Success);
        // A case that ended in a network error can leave its commands waiting. The queue is
        // emptied and the service started again, so that they do not run into the next case.
        RealmDatabase::SaveCommandQueue("blocking", "[]");
        Launch();
        SignIn(7);
    }
    // One row has a 403 for the read, so the line is logged once.
    EXPECT_EQ(scene.Logged("[CreateServerUserFlowV2.Start] GetUser Error! Status=Forbidden"), 1);
}

}
