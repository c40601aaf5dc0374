// A small HTTP/1.1 server on the loopback address. Each connection has a thread of its own, so a handler may block.
#pragma once
#include "engine/network/HttpHeaders.h"
#include "engine/network/Tcp.h"
#include "engine/network/Url.h"
#include <atomic>
#include <functional>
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

struct ServerAnswer {
    int status = 200;
    std::string body;
    HttpHeaders headers;                    // the length is added
    std::optional<std::size_t> cutOffAfter; // hangs up after so many bytes of the body
    std::function<void()> beforeCutOff;
};

class HttpServer {
public:
    // A handler that throws answers 500.
    using Handler = std::function<ServerAnswer(const ServerRequest&)>;

    // Port 0 takes a free one.
    static Result<std::unique_ptr<HttpServer>> Start(int port, Handler handler);
    // Hangs up on all clients, and waits for the handlers that still run.
    ~HttpServer();

    int Port() const { return port; }

private:
    struct Client {
        std::unique_ptr<TcpConnection> connection;
        std::atomic<bool> gone = false;
        std::jthread thread;
    };

    HttpServer(std::unique_ptr<TcpListener> listener, Handler handler);
    void AcceptClients();
    void Serve(Client& client, int number) const;
    ServerAnswer AnswerTo(const ServerRequest& request) const;

    std::unique_ptr<TcpListener> listener;
    int port;
    Handler handler;
    std::jthread accepting;
};

}
