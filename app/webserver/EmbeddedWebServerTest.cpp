/*
 * Tests the embedded server through real sockets, with raw request text, so that paths and headers
 * arrive exactly as written. A blocking client asks from a worker thread while the test awaits it
 * in the scene, which leaves the main thread free to answer what comes through the door. A second
 * local server plays the remote host and counts what reaches it. The form parser is tested on its
 * own at the end.
 */
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/network/BaseNetworkingService.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webserver/MultiPartEntry.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include "engine/network/TestClient.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

struct WebServer : testing::Test {
    WebServer() {
        Put("game-wrapper/index.js", "wrapper");
        Put("secret.txt", "SECRET");
        // Echoes the body, so a 200 shows that the request got through to the page API.
        server.pageApi = [](Request request) { return Ready(ResponseHelper::Respond(200, "OK", request.body)); };
        server.gameStatuses = [] { return Ready(std::string(R"({"garden":{}})")); };
        // "/cache/main-cdn/a.png" therefore stands for "/cdn/a.png" on the remote server.
        UrlProtocols::SetProtocols(ProtocolMap{{"main-cdn", remote.Url("/cdn")}});
        content.InjectDependencies(networking.ConnectionStatusManager());
        server.cache.InjectDependencies(&content, nullptr);
    }
    // The cache handler holds a pointer to content, which is declared after the scene and so
    // destroyed before it. The server has to stop while both still exist.
    ~WebServer() override { server.Stop(); }

    static void Put(const std::string& path, const std::string& text) { ASSERT_TRUE(WriteFile(PersistentFolder() / path, text)); }
    Task<std::string> Send(std::string raw) const {
        // The port is read on the calling thread and the text is copied, so the worker touches
        // nothing of the fixture.
        return OnWorker([raw, port = server.Port()] { return TestClient(port).Ask(raw); });
    }
    std::string Head(const std::string& path, const std::string& lines) const {
        // Each line passed in must bring its own line end; the last one here closes the header.
        return Format("GET {0} HTTP/1.1\r\nHost: localhost:{1}\r\n{2}\r\n", path, server.Port(), lines);
    }
    // Sends the key along, so that a refusal for want of it cannot hide the status under test.
    std::string Get(const std::string& path, const std::string& lines = "") { return game.Await(Send(Head(path, lines + key))); }

    TestDataFolder data;
    TemporaryFolder package;
    devserver::DevServer remote;
    TestScene game;
    BaseNetworkingService networking{remote.Url(), nullptr};
    ContentStore content;
    // Port 0 lets the system choose, so a port already in use does not disturb the tests.
    EmbeddedWebServerComponent& server = game.top->Add<EmbeddedWebServerComponent>([](auto& made) { made.port = 0; });
    // Declared after the server, because it reads the key drawn in Created. The cookie in front
    // shows that the key is also found in second place.
    const std::string key = "Cookie: a=b; page_key=" + server.key + "\r\n";
};

}

TEST_F(WebServer, AForeignPageOrProgramGetsNothing) {
    const std::string port = ToText(server.Port()), host = "Host: localhost:" + port + "\r\n";
    // Files need only the right host, the other routes also the key. The encoded and the dotted
    // path to the page API are asked without it, to show that they do not pass as plain files.
    const struct {
        std::string path, lines, status;
    } cases[] = {
        {"/game-wrapper/index.js", host, "200"},
        {"/game-wrapper/index.js", "Host: 127.0.0.1:" + port + "\r\n", "200"},
        {"/game-wrapper/index.js", "Host: evil.test:" + port + "\r\n", "403"},
        {"/game-wrapper/index.js", "", "403"},
        {"/msg/a", host + key + "Origin: http://localhost:" + port + "\r\n", "200"},
        {"/msg/a", host + key + "Origin: http://localhost:1\r\n", "403"},
        {"/msg/a", host + key + "Origin: null\r\n", "403"},
        {"/msg/a", host + key + "Sec-Fetch-Site: same-origin\r\nSec-Fetch-Dest: empty\r\n", "200"},
        {"/msg/a", host + key + "Sec-Fetch-Site: same-origin\r\nSec-Fetch-Dest: iframe\r\n", "403"},
        {"/cindral/games/status", host + key + "Sec-Fetch-Site: same-site\r\n", "403"},
        {"/msg/a", host, "403"},
        {"/%6dsg/a", host, "403"},
        {"/game-wrapper/../msg/a", host, "403"},
        {"/msg/a", host + "Cookie: page_key=\r\n", "403"},
        {"/msg/a", host + "Cookie: page_key=" + std::string(server.key.size(), '0') + "\r\n", "403"},
        {"/cindral/games/status?now", host + key, "200"},
        {"/cindral/games/status", host, "403"},
        {"/cache/main-cdn/a.png", host, "403"},
        {"/backup/main-cdn/a.png", host, "403"},
    };
    for (const auto& [path, lines, status] : cases)
        EXPECT_THAT(game.Await(Send("GET " + path + " HTTP/1.1\r\n" + lines + "\r\n")), StartsWith("HTTP/1.1 " + status))
            << path << "\n"
            << lines;
    // GetString brings the key itself, so the guarded list is open to the app's own code.
    EXPECT_EQ(game.Await(server.GetString("/cindral/games/status")), R"({"garden":{}})");
}

TEST_F(WebServer, NoPathLeadsOutOfItsFolderOrHost) {
    // All paths of the remote server hold the secret except those below "/cdn/", which answer 404.
    // A path that climbed out of "/cdn" would therefore show up as a success.
    remote.Serve("/*", "SECRET");
    remote.Serve("/cdn/*", "", 404);
    // Its name begins with "game-wrapper", so a check that only compared the start of the path
    // would let it through.
    Put("game-wrapper-2/a", "SECRET");
    // The backup route reads packaged files, so this gives it the same folder, links included, as
    // the wrapper route.
    common::ApplicationUtils::SetStreamingAssetsPath(PersistentFolder() / "game-wrapper");
    create_symlink(PersistentFolder() / "secret.txt", PersistentFolder() / "game-wrapper/link");
    create_symlink(PersistentFolder() / "game-wrapper-2", PersistentFolder() / "game-wrapper/folder");
    // Among these, "%252e" turns into "%2e" when decoded once and into a dot only if decoded
    // twice. The absolute path would replace the folder when joined to it, and "%00" could cut the
    // name down to "index.js", which exists.
    const std::string hostile[] = {"../secret.txt",
                                   "%2e%2e/secret.txt",
                                   "..%2fsecret.txt",
                                   "%2e%2e%2f%2e%2e%2fsecret.txt",
                                   "%252e%252e%252fsecret.txt",
                                   "..%5csecret.txt",
                                   PersistentFolder() / "secret.txt",
                                   "",
                                   "index.js%00.png",
                                   "link",
                                   "folder/a"};
    for (const std::string route : {"/game-wrapper/", "/cache/main-cdn/", "/fresh-cache/main-cdn/", "/backup/main-cdn/"})
        for (const std::string& path : hostile) EXPECT_THAT(Get(route + path), StartsWith("HTTP/1.1 404")) << route << path;
    // The first two name the remote host directly instead of by its protocol, and the second lies
    // in a folder whose name merely begins like "/cdn". The last has no resource.
    for (const std::string& path : {Format("/cache/http/127.0.0.1:{0}/secret.txt", remote.Port()),
                                    Format("/cache/http/127.0.0.1:{0}/cdn-2/a", remote.Port()), std::string("/secret.txt")})
        EXPECT_THAT(Get(path), StartsWith("HTTP/1.1 404")) << path;
    // Whatever did reach the remote server lay below "/cdn/".
    EXPECT_EQ(remote.Count(), remote.Count("/cdn/*"));
}

TEST_F(WebServer, ServesFilesWholeAndInRanges) {
    Put("video/a.mp4", "0123456789");
    // The file has ten bytes, so "8-1999" is clipped to 8-9. An open range and an unreadable one
    // both give the whole file, and the status is 200 in each case.
    const struct {
        std::string range, line, body;
    } cases[] = {
        {"bytes=0-3", "Content-Range: bytes 0-3/10", "0123"},  {"bytes=5-6", "Content-Range: bytes 5-6/10", "56"},
        {"bytes=8-1999", "Content-Range: bytes 8-9/10", "89"}, {"bytes=4-", "Content-Length: 10", "0123456789"},
        {"nonsense", "Content-Type: video/mp4", "0123456789"},
    };
    for (const auto& [range, line, body] : cases)
        EXPECT_THAT(Get("/video/a.mp4", "Range: " + range + "\r\n"),
                    AllOf(StartsWith("HTTP/1.1 200 OK"), HasSubstr(line), EndsWith("\r\n\r\n" + body)));
    // A range that ends before it starts, and one that starts at 10, just past the last byte,
    // number 9.
    for (const std::string range : {"5-2", "10-20"})
        EXPECT_THAT(Get("/video/a.mp4", "Range: bytes=" + range + "\r\n"), StartsWith("HTTP/1.1 500"));
    EXPECT_THAT(Get("/nobody/a"), AllOf(StartsWith("HTTP/1.1 404 Not Found.\r\n"), EndsWith("\r\n\r\n/nobody/a not found.")));
}

TEST_F(WebServer, FetchesARemoteFileOnceAndNeverABackup) {
    remote.Serve("/cdn/a b.png", "picture");
    EXPECT_THAT(Get("/cache/main-cdn/a%20b.png?v=2"), EndsWith("\r\n\r\npicture"));
    // Another route and no query, yet the stored file is used: the range is cut from it and the
    // remote count stays at 1.
    EXPECT_THAT(Get("/fresh-cache/main-cdn/a%20b.png", "Range: bytes=0-2\r\n"), EndsWith("\r\n\r\npic"));
    ASSERT_EQ(remote.Count(), 1);
    EXPECT_EQ(remote.Requests()[0].url.query, "v=2");

    std::vector<std::string> asked;
    const auto listening = server.cache.OnBackupRequested.Subscribe([&](const std::string& url) { asked.push_back(url); });
    EXPECT_THAT(Get("/backup/main-cdn/b.json"), StartsWith("HTTP/1.1 404"));
    common::ApplicationUtils::SetStreamingAssetsPath(package.Path());
    ASSERT_TRUE(WriteFile(package / "main-cdn/b.json", "kept"));
    EXPECT_THAT(Get("/backup/main-cdn/b.json"), EndsWith("kept"));
    // Both backup requests are announced, the one that found nothing as well as the one that was
    // served.
    EXPECT_EQ(asked, std::vector(2, remote.Url("/cdn/b.json")));
    // Still the single fetch from the beginning, so neither backup request went to the remote
    // server.
    EXPECT_EQ(remote.Count(), 1);
    EXPECT_THAT(Get("/cache/a.js"), StartsWith("HTTP/1.1 404 Not Found."));
}

TEST_F(WebServer, MovesOnFromATakenPortAndTellsItsViews) {
    const int first = server.Port();
    int restarts = 0;
    std::shared_ptr<FileServer> view;
    // Registers anew from within the server's own notification, which works only if the lock is
    // free and the loop there runs over a copy.
    const std::function<void()> restart = [&] { // as a view does
        if (view) server.RemoveResource("/garden", *view);
        server.AddResource("/garden", view = std::make_shared<FileServer>(FileServerRootType::Persistent, restart));
        ++restarts;
    };
    restart();
    server.Stop();
    // Takes the port that Stop has just released, so Start has to move on.
    const auto squatter = TcpListener::Open(first);
    ASSERT_TRUE(server.Start());
    EXPECT_GT(server.Port(), first);
    EXPECT_LE(server.Port(), first + 5);
    // One from the direct call above and one from Start.
    EXPECT_EQ(restarts, 2);

    Put("garden/index.html", "garden");
    // Same prefix but another object, so the registered view stays.
    server.RemoveResource("/garden", FileServer()); // a view that closes late
    EXPECT_THAT(Get("/garden/index.html"), EndsWith("garden"));
}

TEST_F(WebServer, AnswersForARouteThatFailsAndStopsUnderOneThatWaits) {
    // The exception crosses from the main thread to the connection thread and comes back as the
    // 500 body.
    server.gameStatuses = []() -> Task<std::string> { throw std::runtime_error("no list"); };
    EXPECT_THAT(Get("/cindral/games/status"), AllOf(StartsWith("HTTP/1.1 500"), EndsWith("no list")));

    // Left open until after Stop, which keeps the request waiting in the page API.
    const Completion<Response> late;
    bool asked = false;
    server.pageApi = [&](Request) { return asked = true, Task<Response>(late); };
    const Task<std::string> answer = Send(Head("/msg/a", key));
    // Without this wait, Stop could come before the request had reached the page API, and nothing
    // would be waiting.
    ASSERT_TRUE(game.WaitUntil([&] { return asked; }));
    server.Stop();
    // Completing it late must neither crash nor turn into a success for the client.
    late.Complete(Response{});
    EXPECT_THAT(game.Await(answer), Not(StartsWith("HTTP/1.1 200")));
}

TEST_F(WebServer, LeavesTheAppTimeHoweverMuchAPageAsksAtOnce) {
    int answered = 0, most = 0;
    server.pageApi = [&](Request) {
        // Fifty answers of 2 ms would hold up a single frame for 100 ms if they all ran in it.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return ++answered, Ready(Response{});
    };
    std::vector<Task<std::string>> asked;
    for (int i = 0; i < 50; ++i) asked.push_back(Send(Head("/msg/a", key + "Connection: close\r\n")));
    std::this_thread::sleep_for(std::chrono::milliseconds(500)); // so that they come together
    EXPECT_TRUE(game.WaitUntil([&, before = 0]() mutable {
        // Counts the answers since the last check: if answered went from 3 to 6, exchange returns
        // 3 and the difference is 3. The largest one is kept.
        most = std::max(most, answered - std::exchange(before, answered));
        return answered == 50;
    }));
    EXPECT_LE(most, 3); // in one frame
}

TEST(MultiPartEntry, ReadsNamedPartsAndRefusesANameTwice) {
    const auto part = [](const std::string& attributes, const std::string& value) {
        return "--x\r\nContent-Disposition: form-data; " + attributes + "\r\n\r\n" + value + "\r\n";
    };
    // The middle part has no name and is left out, hence two entries. In the third, "filename"
    // stands before "name", so a search for the bare text "name=" would pick the wrong value.
    const auto form =
        MultiPartEntry::Parse(part("name=\"a\"", "1") + part("", "2") + part("filename=\"f\"; name=\"b\"", "3") + "--x--\r\n");
    ASSERT_EQ(form->size(), 2u);
    EXPECT_EQ(form->at("a").Value, "1");
    EXPECT_EQ(form->at("b").Value, "3");
    EXPECT_EQ(form->at("b").Filename, "f");
    EXPECT_FALSE(MultiPartEntry::Parse(part("name=\"a\"", "1") + part("name=\"a\"", "2")));
}
