#include "engine/network/HttpServer.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <list>

namespace engine {

namespace {

constexpr double idleSeconds = 60;
constexpr std::size_t largestHead = 64 << 10;
constexpr std::int64_t largestBody = 64 << 20;
constexpr std::string_view lineEnd = "\r\n", headEnd = "\r\n\r\n";

std::optional<ServerRequest> ParseHead(std::string_view head, int port) {
    const auto lines = Split(head, lineEnd);
    const auto words = Split(lines[0], " ");
    if (words.size() != 3 || !IsHttpToken(words[0]) || !words[2].starts_with("HTTP/1.")) return std::nullopt;
    const std::string& target = words[1];
    const auto url = Url::Parse(target.starts_with('/') ? Format("http://127.0.0.1:{0}{1}", port, target) : target);
    if (!url) return std::nullopt;

    ServerRequest request{.method = words[0], .url = *url, .path = PercentDecode(url->path)};
    for (const std::string& line : std::span(lines).subspan(1))
        if (!request.headers.AddLine(line)) return std::nullopt;
    return request;
}

bool WriteAnswer(TcpConnection& connection, const ServerAnswer& answer, bool withBody = true) {
    std::string head = Format("HTTP/1.1 {0} {1}\r\n", answer.status, answer.status < 400 ? "OK" : "Error");
    for (const auto& [name, value] : answer.headers) head += name + ": " + value + "\r\n";
    head += Format("Content-Length: {0}\r\n\r\n", answer.body.size());
    const std::size_t size = withBody ? answer.cutOffAfter.value_or(answer.body.size()) : 0;
    return connection.Write(head) && connection.Write(std::string_view(answer.body).substr(0, size));
}

// Reads the requests of one connection, one after the other.
class RequestReader {
public:
    RequestReader(TcpConnection& connection, int port) : connection(connection), port(port) {}

    // None if the client has gone, or was refused.
    std::optional<ServerRequest> Next() {
        while (!Contains(unread, headEnd)) {
            if (unread.size() > largestHead) return Refuse(431);
            if (!connection.Read(unread, idleSeconds)) return std::nullopt;
        }
        auto request = ParseHead(Take(unread.find(headEnd)), port);
        Take(headEnd.size());
        if (!request) return Refuse(400);
        if (request->headers.Find("Transfer-Encoding")) return Refuse(411);

        const auto length = ParseInteger(request->headers.Find("Content-Length").value_or("0"));
        if (!length || *length < 0) return Refuse(400);
        if (*length > largestBody) return Refuse(413);
        while (std::ssize(unread) < *length)
            if (!connection.Read(unread, idleSeconds)) return std::nullopt;
        request->body = Take(std::size_t(*length));
        return request;
    }

private:
    std::string Take(std::size_t count) {
        std::string taken = unread.substr(0, count);
        unread.erase(0, count);
        return taken;
    }

    std::nullopt_t Refuse(int status) {
        WriteAnswer(connection, {.status = status});
        return std::nullopt;
    }

    TcpConnection& connection;
    int port;
    std::string unread;
};

}

std::optional<std::string> ServerRequest::Parameter(std::string_view wanted) const {
    for (const auto& [name, value] : ParseQuery(url.query.value_or("")))
        if (name == wanted) return value;
    return std::nullopt;
}

Result<std::unique_ptr<HttpServer>> HttpServer::Start(int port, Handler handler) {
    auto listener = TcpListener::Open(port);
    if (!listener) return Failure{listener.Why()};
    return std::unique_ptr<HttpServer>(new HttpServer(std::move(*listener), std::move(handler)));
}

HttpServer::HttpServer(std::unique_ptr<TcpListener> opened, Handler handler)
    : listener(std::move(opened)), port(listener->Port()), handler(std::move(handler)), accepting([this] { AcceptClients(); }) {}

HttpServer::~HttpServer() {
    listener->Close();
}

void HttpServer::AcceptClients() {
    std::list<Client> clients;
    int count = 0;
    while (auto connection = listener->Accept()) {
        clients.remove_if([](const Client& client) { return client.gone.load(); });
        Client& client = clients.emplace_back(std::move(connection));
        client.thread = std::jthread([this, &client, number = ++count] { Serve(client, number); });
    }
    for (Client& client : clients) client.connection->Close();
}

void HttpServer::Serve(Client& client, int number) const {
    RequestReader reader(*client.connection, port);
    while (auto request = reader.Next()) {
        request->connection = number;
        const ServerAnswer answer = AnswerTo(*request);
        if (!WriteAnswer(*client.connection, answer, request->method != "HEAD")) break;
        if (answer.beforeCutOff) answer.beforeCutOff();
        if (answer.cutOffAfter || EqualsIgnoringCase(request->headers.Find("Connection").value_or(""), "close")) break;
    }
    client.connection->Close();
    client.gone = true;
}

ServerAnswer HttpServer::AnswerTo(const ServerRequest& request) const {
    try {
        ServerAnswer answer = handler(request);
        if (answer.headers.AreWellFormed()) return answer;
        LogError("the answer to " + request.url.path + " has a header that is not valid");
    } catch (...) {
        LogFailure(std::current_exception(), "the answer to " + request.url.path + " failed");
    }
    return {.status = 500};
}

}
