// The engine's HTTP client and this server, each tried on the other.
#include "engine/network/Http.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace devserver;

namespace {

struct Http : testing::Test {
    // The server is already running here and its folder may still be missing, which is fine
    // because files are looked up at each request.
    Http() { EXPECT_TRUE(WriteFile(folder / "served/a b.txt", "0123456789")); }
    HttpResponse Get(std::string_view path) { return SendHttp({.url = server.Url(path)}); }

    // Declared before the server, so that it is destroyed after it.
    TemporaryFolder folder;
    DevServer server{folder / "served"};
};

TEST_F(Http, CarriesMethodsHeadersAndBodiesOverOneConnection) {
    server.Handle("/echo/*", [](const Request& request) {
        return Answer{.status = 201, .body = request.method + request.body, .headers = {{"Seen", *request.headers.Find("x-id")}}};
    });
    // Two MiB, a zero byte and three letters, 2097156 bytes in all: the zero byte must not end the
    // body on either side.
    const std::string body = std::string(2 << 20, 'x') + '\0' + "end";
    for (const std::string method : {"POST", "PUT", "DELETE", "GET"}) {
        const auto answer = SendHttp({.method = method, .url = server.Url("/echo/1"), .headers = {{"X-Id", "7"}}, .body = body});
        EXPECT_EQ(answer.status, 201);
        EXPECT_TRUE(answer.body == method + body);
        EXPECT_EQ(answer.headers.Find("seen"), "7");
    }
    // The last of the four requests still has the number 1, so the client has kept its connection
    // instead of opening one for each.
    EXPECT_EQ(server.Requests().back().connection, 1);
    // The line break would turn one header into two, so the client has to refuse the request.
    const auto smuggled = SendHttp({.url = server.Url("/"), .headers = {{"A", "1\r\nB: 2"}}});
    EXPECT_EQ(smuggled.failure, HttpFailure::InvalidRequest);
}

TEST_F(Http, TheFolderIsServedAndNothingBesideIt) {
    ASSERT_TRUE(WriteFile(folder / "secret", "secret"));
    EXPECT_EQ(Get("/a b.txt?r=1").body, "0123456789");
    // The file does exist one folder up, so the 404 shows that the decoded "/../" does not lead
    // out of the served folder.
    EXPECT_EQ(Get("/..%2Fsecret").status, 404);
    EXPECT_EQ(Get("/missing").Error(), "HTTP 404");
}

TEST_F(Http, AFileIsReplacedOnlyByAWholeAnswer) {
    const auto file = folder / "target/file";
    ASSERT_TRUE(WriteFile(file, "old"));
    HttpRequest request{.url = server.Url("/a b.txt"), .file = file};
    // "cut" and "stall" deliver 5 of the 10 bytes. "empty" has status 200, and yet an answer
    // without a body must not replace the file.
    for (const char* how : {"cut", "status:500", "stall", "drip", "empty"}) {
        server.Misbehave("/*", *Trouble::Parse(how));
        request.inactivityTimeout = 0.5;
        EXPECT_FALSE(SendHttp(request).Succeeded()) << how;
        EXPECT_EQ(*ReadFile(file), "old") << how;
    }
    server.Behave();
    HttpProgress progress;
    request.inactivityTimeout = 0;
    request.onProgress = [&](HttpProgress now) { progress = now; };
    EXPECT_TRUE(SendHttp(request).Succeeded());
    EXPECT_EQ(*ReadFile(file), "0123456789");
    EXPECT_EQ(progress.received, 10);
    EXPECT_EQ(progress.total, 10);
    // One entry means that neither the failed tries nor the good one left a partial file beside
    // the target.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "target"), {}), 1);
}

TEST_F(Http, WaitingEndsByTimeCancellationOrTheEnginesEnd) {
    server.Misbehave("/*", {.never = true});
    EXPECT_EQ(SendHttp({.url = server.Url("/"), .timeout = 0.05}).failure, HttpFailure::Timeout);
    EXPECT_EQ(SendHttp({.url = server.Url("/"), .inactivityTimeout = 0.05}).failure, HttpFailure::Inactivity);

    server.Misbehave("/*", {.drip = true, .endless = true});
    // A byte comes every 0.3 seconds, within the 0.5 allowed, and still the request must fail: a
    // mere trickle does not count as activity.
    EXPECT_EQ(SendHttp({.url = server.Url("/"), .inactivityTimeout = 0.5}).failure, HttpFailure::Inactivity);
    server.Misbehave("/*", {.never = true});

    HttpFailure atTheEnd = HttpFailure::None;
    {
        TestScene scene;
        const HttpRequest request{.url = server.Url("/cancelled")};
        const auto sending = SendHttpAsync(request);
        // Cancelling waits until the server has counted the request, so that it meets one that is
        // really under way.
        ASSERT_TRUE(scene.WaitUntil([&] { return server.Count("/cancelled") == 1; }));
        request.cancellation.Cancel();
        EXPECT_EQ(scene.Await(sending).failure, HttpFailure::Cancelled);
        // The end of the scene must cancel this request and let the worker finish before atTheEnd
        // is read. That is why the variable lives outside the scene's block.
        StartOnWorker([&] { atTheEnd = Get("/").failure; });
    }
    EXPECT_EQ(atTheEnd, HttpFailure::Cancelled);
}

// A server that never comes to an end, whether it tells a length or not, and whatever its status.
TEST_F(Http, NoAnswerIsLongerOrSlowerThanTheRequestAllows) {
    struct Case {
        std::string head;
        std::size_t piece;
        bool toFile;
        HttpFailure failure;
    };
    // The limit below is 3 MiB, which the fourth piece of 1 MiB exceeds. The third case sends
    // single bytes, so only its announced length can make it fail that way. The last sends at most
    // 100 bytes a second and is nowhere near the limit after half a second, so time must end it.
    const Case cases[] = {
        {"200 OK\r\n", 1 << 20, false, HttpFailure::ReceiveFailure},
        {"200 OK\r\n", 1 << 20, true, HttpFailure::ReceiveFailure},
        {"200 OK\r\nContent-Length: 9000000000000\r\n", 1, true, HttpFailure::ReceiveFailure},
        {"404 Gone\r\n", 1 << 20, true, HttpFailure::ReceiveFailure},
        {"200 OK\r\n", 1, false, HttpFailure::Timeout},
    };
    for (const auto& [head, piece, toFile, failure] : cases) {
        const auto listener = TcpListener::Open(0);
        // Ends when the client hangs up and a write fails. It is joined at the end of each round,
        // before the listener that it uses is destroyed.
        const std::jthread endless([&] {
            const auto client = (*listener)->Accept();
            std::string request;
            client->Read(request, 10);
            client->Write("HTTP/1.1 " + head + "\r\n", 10);
            while (client->Write(std::string(piece, 'x'), 10)) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        });
        const HttpRequest request{.url = "http://127.0.0.1:" + std::to_string((*listener)->Port()),
                                  .file = toFile ? folder / "large" : "",
                                  .largest = 3 << 20,
                                  .timeout = 0.5,
                                  .slowestPace = 1000};
        EXPECT_EQ(SendHttp(request).failure, failure) << head;
        EXPECT_FALSE(exists(folder / "large"));
    }
}

TEST_F(Http, RedirectsLeadToTheWebOnlyAndKeepWhatIsPut) {
    server.Handle("/go", [](const Request& request) {
        return Answer{.status = 302, .body = "moved", .headers = {{"Location", *request.Parameter("to")}}};
    });
    // Decoding the parameter turns "%2520" into "%20", so the Location header holds a properly
    // escaped path.
    EXPECT_EQ(Get("/go?to=/a%2520b.txt").body, "0123456789");
    EXPECT_EQ(Get("/go?to=file:///etc/passwd").failure, HttpFailure::RedirectFailure);
    EXPECT_EQ(SendHttp({.url = "file:///etc/passwd"}).failure, HttpFailure::InvalidRequest);

    server.Handle("/save", [](const Request& request) { return Answer{.body = request.method + " " + request.body}; });
    // Many clients turn a redirected POST into a GET after a 302. A PUT has to arrive with its
    // method and its body.
    EXPECT_EQ(SendHttp({.method = "PUT", .url = server.Url("/go?to=/save"), .body = "progress"}).body, "PUT progress");
}

TEST_F(Http, OnlyAGivenProxyIsUsedAndNeverForLoopback) {
    DevServer proxy;
    proxy.Serve("/*", "proxied");
    setenv("http_proxy", proxy.Url().c_str(), 1);
    EXPECT_EQ(Get("/a b.txt").body, "0123456789");
    unsetenv("http_proxy");
    EXPECT_EQ(SendHttp({.url = server.Url("/a b.txt"), .proxy = proxy.Url()}).body, "0123456789");
    // The proxy answers any path itself, so this host name need not resolve.
    EXPECT_EQ(SendHttp({.url = "http://far.example.test/a", .proxy = proxy.Url()}).body, "proxied");
}

TEST_F(Http, TheServerTakesOrdersAndComesBackOnItsPort) {
    EXPECT_EQ(Get("/devserver/misbehave?path=/a*&how=nonsense").status, 400);
    EXPECT_EQ(Get("/devserver/misbehave?path=/a*&how=status:503,times:1").status, 200);
    EXPECT_EQ(Get("/a b.txt").status, 503);
    server.Stop();
    EXPECT_EQ(Get("/a b.txt").failure, HttpFailure::ConnectFailure);
    ASSERT_TRUE(server.Start());
    EXPECT_EQ(Get("/a b.txt").status, 200);
    // The requests for status 503 and 200 make two. Orders to /devserver/ are not recorded, the
    // refused connection never arrived, and the record outlives Stop.
    EXPECT_EQ(Get("/devserver/count?path=/a*").body, "2\n");
}

}
