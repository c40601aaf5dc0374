/*
 * Answers HTTP/1 requests on threads that each accept a client, serve it to its end and accept
 * again. A RequestReader cuts requests out of the byte stream, the handler turns each into an
 * answer, and WriteAnswer sends it and says whether the connection may go on. `clients` holds for
 * each open connection the time since when it has waited, or nothing while it is being answered.
 * The lock guards that map, the threads and `ending`. When clients take up all threads, one more
 * is started, or an idle client has to go.
 */
#include "engine/network/HttpServer.h"
#include "engine/base/Guarded.h"
#include "engine/base/Strings.h"
#include <fcntl.h>
#include <sys/stat.h>

namespace engine {

namespace {

using Time = std::chrono::steady_clock;
constexpr std::string_view lineEnd = "\r\n", headEnd = "\r\n\r\n";

std::optional<ServerRequest> ParseHead(std::string_view head, int port) {
    const auto lines = Split(head, lineEnd);
    const auto words = Split(lines[0], " ");
    if (words.size() != 3 || !IsHttpToken(words[0]) || !words[2].starts_with("HTTP/1.")) return std::nullopt;
    const std::string& target = words[1];
    // A target that is only a path gets a host in front so that the URL parser takes it; a full
    // URL is accepted as it is.
    const auto url = Url::Parse(target.starts_with('/') ? "http://127.0.0.1:" + std::to_string(port) + target : target);
    if (!url) return std::nullopt;

    // Decoded only after parsing, so "/a%3Fb" is the path "/a?b" and does not start a query.
    ServerRequest request{.method = words[0], .url = *url, .path = PercentDecode(url->path)};
    for (const std::string& line : std::span(lines).subspan(1))
        if (!request.headers.AddLine(line)) return std::nullopt;
    return request;
}

// None if it is no length, or if two lines disagree.
std::optional<std::int64_t> BodyLength(const HttpHeaders& headers) {
    // No such line means no body. Repeated lines must match as text: "5" twice passes, "5" and
    // "05" do not.
    const std::string text = headers.Find("Content-Length").value_or("0");
    for (const auto& [name, value] : headers)
        if (value != text && EqualsIgnoringCase(name, "Content-Length")) return std::nullopt;
    // Lets only digits through to the parser, so a sign as in "-1" is no length.
    return text.find_first_not_of("0123456789") == text.npos ? ParseInteger(text) : std::nullopt;
}

bool SaysClose(const HttpHeaders& headers) {
    return EqualsIgnoringCase(headers.Find("Connection").value_or(""), "close");
}

// True if the connection can carry another answer, so false after a failed write and after a body
// sent in pieces.
bool WriteAnswer(TcpConnection& connection, const ServerAnswer& answer, double stallSeconds, bool withBody = true) {
    std::string reason = answer.reason.value_or(answer.status < 400 ? "OK" : "Error");
    // A line break in the reason would end the status line early, so control characters become
    // spaces.
    std::ranges::replace_if(
        reason, [](unsigned char character) { return character < ' ' || character == 127; }, ' ');
    const std::int64_t length = answer.file ? answer.file->count : std::ssize(answer.body);
    std::string head = "HTTP/1.1 " + std::to_string(answer.status) + " " + reason + "\r\n";
    for (const auto& [name, value] : answer.headers) head += name + ": " + value + "\r\n";
    // The size of a body in pieces is not known beforehand, so no length is announced and the
    // closing connection marks its end.
    head += answer.nextPiece ? "Connection: close\r\n\r\n" : "Content-Length: " + std::to_string(length) + "\r\n\r\n";

    // The header keeps the full length even if less is sent: of 100 bytes cut off after 40, the
    // client is told 100 and gets 40. An answer to HEAD sends none.
    const std::int64_t count = withBody ? std::min(std::int64_t(answer.cutOffAfter.value_or(length)), length) : 0;
    if (!connection.Write(head, stallSeconds, count > 0)) return false;
    if (answer.nextPiece) {
        for (auto piece = withBody ? answer.nextPiece() : std::nullopt; piece; piece = answer.nextPiece())
            if (!connection.Write(*piece, stallSeconds)) return false;
        return false; // the end of the connection is the end of the body
    }
    if (answer.file) return connection.WriteFile(*answer.file->file, answer.file->first, count, stallSeconds);
    return connection.Write(std::string_view(answer.body).substr(0, count), stallSeconds);
}

// Reads the requests of one connection, one after the other.
class RequestReader {
public:
    RequestReader(TcpConnection& connection, int port, const ServerLimits& limits, std::atomic<std::int64_t>& allBodies)
        : connection(connection), port(port), limits(limits), allBodies(allBodies) {}
    // Gives the room back however serving ends, by an exception too.
    ~RequestReader() { Reserve(0); }

    // None if the client has gone, took too long, or was refused.
    std::optional<ServerRequest> Next() {
        // The last body keeps its room until its answer has been written, which is when the next
        // request is asked for.
        Reserve(0);
        // The time for a request includes the wait for its first byte, so it also limits how long
        // a connection may idle.
        began = Time::now();
        while (!Contains(unread, headEnd) && unread.size() <= limits.head)
            if (!ReadMore()) return std::nullopt;
        // If the end is missing, find gives npos, which is above any limit, so this catches an
        // endless head as well as one that is too long.
        if (unread.find(headEnd) > limits.head) return Refuse(431);
        auto request = ParseHead(Take(unread.find(headEnd)), port);
        // Drops the blank line. What follows stays in `unread`: the body, or already the next
        // request.
        Take(headEnd.size());
        if (!request) return Refuse(400);
        // Only bodies of a known length are read, so a chunked one is asked to come with a length.
        if (request->headers.Find("Transfer-Encoding")) return Refuse(411);

        const auto length = BodyLength(request->headers);
        if (!length) return Refuse(400);
        if (*length > limits.body) return Refuse(413);
        // Small bodies are not counted, so that those who hog the room cannot shut everybody else out.
        if (*length > std::int64_t(limits.head) && !Reserve(*length)) return Refuse(503);
        while (std::ssize(unread) < *length)
            if (!ReadMore()) return std::nullopt;
        request->body = Take(std::size_t(*length));
        return request;
    }

private:
    bool ReadMore() {
        // The limit is for the whole request and not for one read: of 10 seconds with 7 gone, the
        // next read gets 3, however often bytes drip in.
        const double left = limits.requestSeconds - std::chrono::duration<double>(Time::now() - began).count();
        return left > 0 && connection.Read(unread, left);
    }

    // Needs at least `count` bytes in `unread`, or substr throws. Taking 2 of "abcdef" returns
    // "ab" and leaves "cdef".
    std::string Take(std::size_t count) {
        std::string taken = std::exchange(unread, unread.substr(count));
        taken.resize(count);
        return taken;
    }

    // In place of what was reserved before.
    bool Reserve(std::int64_t bytes) { return (allBodies += bytes - std::exchange(reserved, bytes)) <= limits.allBodies; }

    std::nullopt_t Refuse(int status) {
        // A Reserve that went over the limit has still added its bytes, so they are taken off
        // here, before the writing that may be slow.
        Reserve(0);
        WriteAnswer(connection, {.status = status, .headers = {{"Connection", "close"}}}, limits.stallSeconds);
        connection.CloseGently(2);
        return std::nullopt;
    }

    TcpConnection& connection;
    const int port;
    const ServerLimits& limits;
    std::atomic<std::int64_t>& allBodies;
    std::int64_t reserved = 0;
    Time::time_point began;
    std::string unread;
};

}

std::optional<std::string> ServerRequest::Parameter(std::string_view wanted) const {
    for (const auto& [name, value] : ParseQuery(url.query.value_or("")))
        if (name == wanted) return value;
    return std::nullopt;
}

Result<FileBody> FileBody::Open(const std::filesystem::path& path) {
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)); // a named pipe would block
    struct stat about {};
    // Asks the open descriptor and not the path, so kind and size are those of the very file that
    // will be sent, even if the path is replaced meanwhile.
    if (!file || fstat(file.Number(), &about) != 0) return Failure{std::generic_category().message(errno)};
    if (!S_ISREG(about.st_mode)) return Failure{"not a file"};
    return FileBody{.file = std::make_shared<Descriptor>(std::move(file)), .count = about.st_size};
}

std::string MediaTypeOf(const std::filesystem::path& file) {
    static const std::map<std::string, std::string> types{
        {".html", "text/html"},        {".htm", "text/html"},         {".txt", "text/plain"},
        {".css", "text/css"},          {".xml", "text/xml"},          {".js", "application/javascript"},
        {".json", "application/json"}, {".wasm", "application/wasm"}, {".mjs", "application/javascript"},
        {".zip", "application/zip"},   {".svg", "image/svg+xml"},     {".png", "image/png"},
        {".jpg", "image/jpeg"},        {".jpeg", "image/jpeg"},       {".gif", "image/gif"},
        {".webp", "image/webp"},       {".ico", "image/x-icon"},      {".ogg", "audio/ogg"},
        {".mp3", "audio/mpeg"},        {".wav", "audio/wav"},         {".m4a", "audio/mp4"},
        {".mp4", "video/mp4"},         {".webm", "video/webm"},       {".ttf", "font/ttf"},
        {".otf", "font/otf"},          {".woff", "font/woff"},        {".woff2", "font/woff2"}};
    // Only the last extension counts, in either case: "A.PNG" is image/png, "a.tar.gz" is looked
    // up as ".gz" and gets the general type.
    const auto type = types.find(ToLower(file.extension().string()));
    return type == types.end() ? "application/octet-stream" : type->second;
}

Result<std::unique_ptr<HttpServer>> HttpServer::Start(int port, Handler handler, ServerLimits limits) {
    auto listener = TcpListener::Open(port);
    if (!listener) return Failure{listener.Why()};
    std::unique_ptr<HttpServer> server(new HttpServer(std::move(*listener), std::move(handler), limits));
    // The new thread may admit a client at once, which reads `threads`, so the lock is held while
    // it is added. It is released before `server` goes on failure, as the destructor takes it
    // again.
    if (const std::lock_guard held(server->lock); !server->AddThread()) return Failure{"the server's thread cannot start"};
    return server;
}

HttpServer::HttpServer(std::unique_ptr<TcpListener> listener, Handler handler, ServerLimits limits)
    : listener(std::move(listener)), handler(std::move(handler)), limits(limits) {}

HttpServer::~HttpServer() {
    // First no new clients, then the open ones are closed so that threads blocked on them come
    // back. A client accepted in between is turned away by `ending`. The lock is let go before the
    // threads are cleared, because they need it to take their clients off the map.
    listener->Close();
    {
        const std::lock_guard held(lock);
        ending = true;
        for (const auto& [client, since] : clients) client->Close();
    }
    threads.clear();
}

// The caller holds the lock. False means that the system gives no more threads, and the server
// goes on with those it has.
bool HttpServer::AddThread() {
    try {
        threads.emplace_back([this] { TakeClients(); });
        return true;
    } catch (const std::system_error&) {
        return false;
    }
}

// Every thread accepts for itself, and stays for the next client: none is started or handed anything on a request's way.
void HttpServer::TakeClients() {
    while (const auto connection = listener->Accept()) {
        const auto number = Admit(*connection);
        if (!number) return;
        Guarded("a connection failed", [&] { Serve(*connection, *number); });
        // The entry goes while the connection still lives, so whoever holds the lock can close any
        // client in the map.
        const std::lock_guard held(lock);
        clients.erase(connection.get());
    }
}

std::optional<int> HttpServer::Admit(TcpConnection& connection) {
    const std::lock_guard held(lock);
    if (ending) return std::nullopt;
    clients[&connection] = Time::now();
    // Equal counts mean that no thread is left to accept. The first client on the only thread thus
    // starts a second one; at the limit, or if no thread can start, a waiting client is closed
    // instead.
    if (clients.size() == threads.size() && (std::ssize(threads) >= limits.clients || !AddThread())) GiveWayTo(&connection);
    return ++connections;
}

void HttpServer::Note(TcpConnection& connection, bool waits) {
    const std::lock_guard held(lock);
    clients[&connection] = waits ? std::optional(Time::now()) : std::nullopt;
    // There is no newcomer to spare here, so the connection just answered may be the one that is
    // closed.
    if (waits && clients.size() == threads.size()) GiveWayTo(nullptr);
}

// No thread is left for the next client, so the one that has waited longest without a request is hung up on. If all are being
// answered, the next one has to wait.
void HttpServer::GiveWayTo(const TcpConnection* newcomer) {
    // The newcomer counts as waiting too, and would be hung up on at once if all others were busy;
    // hence it is passed over.
    TcpConnection* longest = nullptr;
    for (const auto& [client, since] : clients)
        if (client != newcomer && since && (!longest || *since < *clients[longest])) longest = client;
    if (longest) longest->Close();
}

void HttpServer::Serve(TcpConnection& connection, int number) {
    // One reader for the whole connection, because it may already hold the start of the next
    // request.
    RequestReader reader(connection, Port(), limits, bodyBytes);
    while (auto request = reader.Next()) {
        // Marked as busy before the handler runs, so that GiveWayTo leaves it alone until the
        // answer is out.
        Note(connection, false);
        request->connection = number;
        const ServerAnswer answer = AnswerTo(*request);
        if (!WriteAnswer(connection, answer, limits.stallSeconds, request->method != "HEAD")) break;
        // Reached only after a complete write with a known length; a body in pieces has left the
        // loop above.
        if (answer.beforeCutOff) answer.beforeCutOff();
        if (answer.cutOffAfter || SaysClose(request->headers) || SaysClose(answer.headers)) break;
        Note(connection, true);
    }
}

// The answer is checked before a byte of it is sent, so a handler that throws or sets a malformed
// header can still be replaced by a plain 500.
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
