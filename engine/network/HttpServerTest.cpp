/*
 * Runs the server over real loopback sockets in the test's own process: a test starts one on a
 * free port, often with tightened limits, sends raw bytes through TestClient and looks at what
 * comes back. Reading ends when the server hangs up or is silent for too long, so requests that
 * should succeed carry "Connection: close" to spare the wait. What the server does on its own
 * threads shows with a delay, hence the polling through ComesTrue. Counts and limits of
 * descriptors cover both ends of a connection.
 */
#include "engine/network/HttpServer.h"
#include "engine/base/Strings.h"
#include "engine/network/TestClient.h"
#include "engine/storage/Files.h"
#include <gmock/gmock.h>
#include <list>
#include <sys/resource.h>
#include <unistd.h>

using namespace engine;
using testing::EndsWith;
using testing::StartsWith;

namespace {

const std::string get = "GET / HTTP/1.1\r\nConnection: close\r\n\r\n";

std::string PostOf(std::int64_t length) {
    return Format("POST / HTTP/1.1\r\nConnection: close\r\nContent-Length: {0}\r\n\r\n", length);
}

std::unique_ptr<HttpServer> Echo(ServerLimits limits = {}) {
    return std::move(*HttpServer::Start(0, [](const ServerRequest& asked) { return ServerAnswer{.body = asked.body}; }, limits));
}

bool ComesTrue(const std::function<bool()>& condition) {
    for (int i = 0; i < 3000; ++i, std::this_thread::sleep_for(std::chrono::milliseconds(10)))
        if (condition()) return true;
    return false;
}

int OpenDescriptors() {
    // Reading the directory opens a descriptor that is counted too; each call has this one extra,
    // so comparing two counts stays right.
    return int(std::ranges::distance(std::filesystem::directory_iterator("/proc/self/fd")));
}

}

TEST(HttpServer, RefusesWhatIsNoSoundRequest) {
    const auto server = Echo({.head = 200, .body = 1000});
    // PostOf sends no body, so 1001 is refused on the announced length alone. Two lengths are
    // refused when they differ, 2 and 3, but pass when both are 2.
    const std::pair<std::string, std::string> cases[] = {
        {"GET  / HTTP/1.1\r\n\r\n", "400"},
        {"GET / HTTP/1.1\r\nno header\r\n\r\n", "400"},
        {"POST / HTTP/1.1\r\nContent-Length: 2\r\ncontent-length: 3\r\n\r\nabc", "400"},
        {"POST / HTTP/1.1\r\nConnection: close\r\nContent-Length: 2\r\nContent-Length: 2\r\n\r\nab", "200"},
        {PostOf(-1), "400"},
        {PostOf(1001), "413"},
        {"POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "411"},
        {"GET / HTTP/1.1\r\nA: " + std::string(200, 'a') + "\r\n\r\n", "431"},
    };
    for (const auto& [request, status] : cases)
        EXPECT_THAT(TestClient(server->Port()).Ask(request), StartsWith("HTTP/1.1 " + status)) << request;
}

TEST(HttpServer, ItsRefusalIsReadAlsoByOneWhoStillSends) {
    const auto server = Echo();
    TestClient client(server->Port());
    // 10 MiB is far beyond the default head limit of 64 KiB, so the refusal comes while bytes
    // still arrive. Closing a socket with unread bytes would reset the connection, which can lose
    // the answer.
    EXPECT_TRUE(client.Send("GET / HTTP/1.1\r\nA: " + std::string(10 << 20, 'a') + "\r\n\r\n"));
    EXPECT_THAT(client.ReadAll(), StartsWith("HTTP/1.1 431"));
}

TEST(HttpServer, JoinsABodyInPiecesAndDropsOneThatEndsEarly) {
    const auto server = Echo();
    TestClient split(server->Port()), cut(server->Port());
    split.Send(PostOf(5) + "he");
    cut.Send(PostOf(10) + "four");
    // Ends only the sending half, so an answer could still arrive; the empty text shows that 4 of
    // 10 bytes earn none.
    cut.StopSending();
    EXPECT_EQ(cut.ReadAll(), "");
    EXPECT_THAT(split.Ask("llo"), EndsWith("\r\n\r\nhello"));
}

TEST(HttpServer, HoldsItsPortOnBothLoopbackAddresses) {
    const auto server = Echo();
    EXPECT_FALSE(TcpListener::Open(server->Port()));
    if (!Contains(ReadFile("/proc/net/if_inet6").Or(""), "00000001 01")) GTEST_SKIP() << "this machine has no ::1";
    EXPECT_THAT(TestClient(server->Port(), AF_INET6).Ask(get), StartsWith("HTTP/1.1 200"));
}

TEST(HttpServer, AnswersHoweverManyHaveSentHalfARequest) {
    // With 600 seconds for a request, no timeout frees a place during the test; only hanging up on
    // those who wait longest can.
    const auto server = Echo({.clients = 4, .requestSeconds = 600});
    const int before = OpenDescriptors();
    {
        std::list<TestClient> crowd;
        for (int i = 0; i < 50; ++i) crowd.emplace_back(server->Port()).Send("GET / HT");
        EXPECT_THAT(TestClient(server->Port()).Ask(get), StartsWith("HTTP/1.1 200"));
        EXPECT_THAT(crowd.back().Ask("TP/1.1\r\nConnection: close\r\n\r\n"), StartsWith("HTTP/1.1 200"));
        EXPECT_LE(OpenDescriptors(), before + 50 + 4);
    }
    EXPECT_THAT(TestClient(server->Port()).Ask(get), StartsWith("HTTP/1.1 200"));
    EXPECT_TRUE(ComesTrue([&] { return OpenDescriptors() <= before; }));
}

TEST(HttpServer, GoesOnAfterTheProcessHadNoDescriptorLeft) {
    if (__has_feature(address_sanitizer)) GTEST_SKIP() << "the sanitizer's checks need descriptors of their own";
    const auto server = Echo();
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    const rlimit few{rlim_t(OpenDescriptors() + 20), usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    std::list<Descriptor> all;
    while (all.emplace_back(dup(0))) {
    }
    all.pop_front();
    TestClient client(server->Port()); // takes the last one
    client.Send(get);
    // The system finishes the handshake before the server accepts, so connecting and sending
    // succeed; only the answer is missing.
    EXPECT_EQ(client.ReadAll(0.2), "");
    setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_THAT(client.ReadAll(), StartsWith("HTTP/1.1 200"));
}

TEST(HttpServer, HangsUpOnAClientThatDrips) {
    const auto server = Echo({.requestSeconds = 0.3});
    TestClient drip(server->Port());
    // A byte every 10 ms is no stall, so only the limit for the whole request can end this.
    EXPECT_TRUE(ComesTrue([&] { return !drip.Send("a"); }));
}

TEST(HttpServer, HangsUpOnAClientThatNeverReads) {
    const auto large = [](const ServerRequest&) { return ServerAnswer{.body = std::string(32 << 20, 'a')}; };
    const auto server = std::move(*HttpServer::Start(0, large, {.clients = 1, .stallSeconds = 0.3}));
    TestClient deaf(server->Port());
    deaf.Send(get);
    // The first request arrived whole, so its client is not one that has to make room; the only
    // place comes free when the stall limit ends the 32 MiB answer.
    EXPECT_THAT(TestClient(server->Port()).Ask("HEAD / HTTP/1.1\r\nConnection: close\r\n\r\n"), StartsWith("HTTP/1.1 200"));
}

TEST(HttpServer, BoundsAllUnfinishedBodiesTogether) {
    // An unfinished body of 1000 leaves 500 of the 1500: another 1000 gets 503, while 2 bytes
    // still fit.
    const auto server = Echo({.requestSeconds = 600, .head = 200, .body = 1000, .allBodies = 1500});
    const auto answerToLarge = [&] { return TestClient(server->Port()).Ask(PostOf(1000) + std::string(1000, 'a')); };
    std::optional<TestClient> hog;
    EXPECT_TRUE(ComesTrue([&] {
        if (!hog || !hog->ReadAll(0).empty()) hog.emplace(server->Port()).Send(PostOf(1000)); // it may be the one that is refused
        return answerToLarge().starts_with("HTTP/1.1 503");
    }));
    EXPECT_THAT(TestClient(server->Port()).Ask(PostOf(2) + "ab"), StartsWith("HTTP/1.1 200"));
    hog.reset();
    EXPECT_TRUE(ComesTrue([&] { return answerToLarge().starts_with("HTTP/1.1 200"); }));
}

TEST(HttpServer, SurvivesAClientThatLeavesInTheMiddleOfAFile) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "film", ""));
    resize_file(folder / "film", 64 << 20);
    const auto film = [&](const ServerRequest&) {
        return ServerAnswer{.reason = "Split\r\nHere: no", .file = *FileBody::Open(folder / "film")};
    };
    const auto server = std::move(*HttpServer::Start(0, film, {.clients = 1}));
    // These clients leave while the file goes out; an unblocked SIGPIPE from that would end the
    // whole test process.
    for (int i = 0; i < 5; ++i) TestClient(server->Port()).Send(get);
    const std::string answer = TestClient(server->Port()).Ask(get);
    const std::string head = "HTTP/1.1 200 Split  Here: no\r\nContent-Length: 67108864\r\n\r\n";
    EXPECT_EQ(answer.substr(0, head.size()), head);
    EXPECT_EQ(answer.size(), head.size() + (64 << 20));
}
