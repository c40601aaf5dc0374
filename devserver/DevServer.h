// Plays the back end and the content hosts for tests and developers, and misbehaves on request. Any thread may use it.
#pragma once
#include "engine/flow/SharedEvent.h"
#include "engine/network/HttpServer.h"
#include <condition_variable>
#include <map>

namespace devserver {

using Request = engine::ServerRequest;
using Answer = engine::ServerAnswer;

// What goes wrong with a path: `server.Misbehave("/a.png", {.status = 503, .times = 1})`.
struct Trouble {
    // "late:2.5", "never", "cut", "stall", "drip", "endless", "empty", "wrong", "login", "status:503", "times:2", or several
    // with commas between.
    static engine::Result<Trouble> Parse(std::string_view text);

    double late = 0;                 // seconds before the answer
    bool never = false;              // no answer until the path is told to behave
    bool cutOff = false;             // hangs up after half of the body
    bool stall = false;              // falls silent after half of the body, and hangs up when told to behave
    bool drip = false;               // takes a third of a second for each byte, and hangs up when told to behave
    bool endless = false;            // the same without an end; alone, it sends some kilobytes at a time
    int status = 0;                  // in place of the answer
    std::optional<std::string> body; // the same; both may be given
    int times = 0;                   // for so many requests; 0 is for all
};

// Wherever a path is given, one that ends in "*" stands for all that begin so. The longest match wins.
// The host NAME.localhost is the folder NAME: a request to it for "/a.png" has the path "/NAME/a.png".
class DevServer {
public:
    using Handler = engine::HttpServer::Handler;

    // Listens at once, on a free port unless one is given; throws if it cannot. Without a folder only handlers answer.
    explicit DevServer(std::filesystem::path folder = {}, int port = 0);
    ~DevServer();

    // Stop hangs up on everybody; Start listens again on the same port.
    void Stop();
    engine::Result<> Start();
    int Port() const { return port; }
    // "http://127.0.0.1:port" and the path.
    std::string Url(std::string_view path = "") const;

    // For what the first folder lacks.
    void AlsoServe(std::filesystem::path folder);
    // Handlers come before the folder, and run side by side on the connections' threads.
    void Handle(const std::string& path, Handler handler);
    void Serve(const std::string& path, std::string body, int status = 200);

    void Misbehave(const std::string& path, Trouble trouble);
    // The first request for a path that has no trouble yet draws one for it. None draws no more.
    void DrawTroubles(std::function<Trouble(const std::string& path)> draw);
    // Ends the troubles that were given for this path or below it, and lets the requests that they hold go on.
    void Behave(const std::string& path = "*");

    // A request is recorded when it arrives, before any trouble.
    std::vector<Request> Requests(std::string_view path = "*") const;
    int Count(std::string_view path = "*") const;
    void ForgetRequests();
    engine::SharedEvent<const Request&> requestArrived;

private:
    Answer Receive(const Request& request);
    Answer Control(const Request& request);
    Answer ProperAnswer(const Request& request) const;
    Answer FileAnswer(const Request& request) const;
    std::optional<std::filesystem::path> FindFile(const std::string& path) const;
    std::shared_ptr<const Trouble> TakeTrouble(const std::string& path);
    bool Hold(const std::shared_ptr<const Trouble>& trouble, double seconds);
    bool IsOrdered(const Trouble& trouble) const;

    struct Order {
        std::shared_ptr<const Trouble> trouble;
        int used = 0;
    };

    int port;
    mutable std::mutex lock;
    std::condition_variable ordersChanged;
    bool stopping = false;
    std::vector<std::filesystem::path> folders;
    std::map<std::string, Handler> handlers;
    std::map<std::string, Order> orders;
    std::function<Trouble(const std::string&)> drawTrouble;
    std::vector<Request> requests;
    std::unique_ptr<engine::HttpServer> server;
};

}
