// A small HTTP/1.1 server on the loopback addresses. Each connection has a thread to itself, so a handler may block.
// No client can use up its threads, descriptors or memory for good: see ServerLimits.
#pragma once
#include "engine/network/HttpHeaders.h"
#include "engine/network/Tcp.h"
#include "engine/network/Url.h"
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

namespace engine {

struct ServerRequest {
    // The first decoded value of that name in the query.
    std::optional<std::string> Parameter(std::string_view name) const;

    std::string method;
    Url url;
    std::string path; // decoded, so "%2F.." can have brought dots back: see FileBelow
    HttpHeaders headers;
    std::string body;
    int connection = 0; // connections are counted from 1
};

// Bytes of an open file. They go out without passing through the program's memory.
struct FileBody {
    // All of it. Fails for what is no plain file.
    static Result<FileBody> Open(const std::filesystem::path& path);

    std::shared_ptr<const Descriptor> file;
    std::int64_t first = 0, count = 0;
};

struct ServerAnswer {
    int status = 200;
    std::optional<std::string> reason; // control characters become blanks
    std::string body;
    HttpHeaders headers;                    // the length is added; "Connection: close" is obeyed
    std::optional<FileBody> file;           // in place of the body
    std::optional<std::size_t> cutOffAfter; // hangs up after so many bytes of the body
    std::function<void()> beforeCutOff;
    // In place of the body, for one whose length nobody knows yet: it goes on until this gives none.
    std::function<std::optional<std::string>()> nextPiece;
};

struct ServerLimits {
    int clients = 200;          // at once; for the next, the one that has longest sent no whole request is hung up on
    double requestSeconds = 30; // for all of one request to arrive
    double stallSeconds = 30;   // for a client that has stopped reading its answer
    std::size_t head = 64 << 10;
    std::int64_t body = 64 << 20;
    std::int64_t allBodies = 128 << 20;
};

// "application/octet-stream" for an ending that it does not know.
std::string MediaTypeOf(const std::filesystem::path& file);

class HttpServer {
public:
    // A handler that throws answers 500.
    using Handler = std::function<ServerAnswer(const ServerRequest&)>;

    // Port 0 takes a free one.
    static Result<std::unique_ptr<HttpServer>> Start(int port, Handler handler, ServerLimits limits = {});
    // Hangs up on all clients, and waits for the handlers that still run.
    ~HttpServer();

    int Port() const { return listener->Port(); }

private:
    HttpServer(std::unique_ptr<TcpListener> listener, Handler handler, ServerLimits limits);
    bool AddThread();
    void TakeClients();
    // The connection's number; none if the server is ending.
    std::optional<int> Admit(TcpConnection& connection);
    void Note(TcpConnection& connection, bool waits);
    void GiveWayTo(const TcpConnection* newcomer);
    void Serve(TcpConnection& connection, int number);
    ServerAnswer AnswerTo(const ServerRequest& request) const;

    const std::unique_ptr<TcpListener> listener;
    const Handler handler;
    const ServerLimits limits;
    std::atomic<std::int64_t> bodyBytes = 0;

    std::mutex lock;
    // Since when each keeps us waiting for a whole request; none while it is answered.
    std::map<TcpConnection*, std::optional<std::chrono::steady_clock::time_point>> clients;
    std::vector<std::jthread> threads;
    int connections = 0;
    bool ending = false;
};

}
