/*
 * Answers HTTP requests from handlers first and from files in folders second, and spoils the
 * answers on order. Receive takes the order that fits a request, records the request, waits if
 * told to, and then builds the proper answer or a bad one. Paths that begin with /devserver/ go to
 * Control instead and are neither recorded nor spoilt. One lock guards the tables that the
 * connections' threads share, and handlers run outside it. A held request sleeps on ordersChanged
 * until its time is up, its order is replaced or removed, or the server stops.
 */
#include "devserver/DevServer.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace devserver {

namespace {

constexpr double aDay = 24 * 60 * 60;
constexpr double dripSeconds = 0.3;

// What a network says that wants to be paid or agreed to first, and a service that reports its trouble as a success.
constexpr char loginPage[] = "<!DOCTYPE html><html><body><form action=\"/login\">Welcome! Please sign in.</form></body></html>";
constexpr char otherDocument[] = R"({"message": "Something went wrong"})";

// A star counts only at the end: "/a*" takes "/a" and "/a/b.png", while "/a*b" stands for just
// that text.
bool Matches(std::string_view pattern, std::string_view path) {
    return pattern.ends_with('*') ? path.starts_with(pattern.substr(0, pattern.size() - 1)) : path == pattern;
}

// The entry of exactly this path, else of the longest pattern that it matches.
auto BestMatch(auto& entries, const std::string& path) {
    // The exact key must come first. By length alone "/a*", with three characters, would beat
    // "/a", with two, for the path "/a".
    auto best = entries.find(path);
    if (best != entries.end()) return best;
    for (auto entry = entries.begin(); entry != entries.end(); ++entry)
        if (Matches(entry->first, path) && (best == entries.end() || entry->first.size() > best->first.size())) best = entry;
    return best;
}

Request WithHostAsFolder(Request request) {
    const std::string host = Split(request.headers.Find("Host").value_or(""), ":").front();
    if (!host.ends_with(".localhost")) return request;
    // Cut at the last dot, so "a.b.localhost:8080" becomes the folder "/a.b".
    const std::string folder = "/" + host.substr(0, host.rfind('.'));
    // Both forms of the path change together: handlers, orders and files are looked up by path,
    // while PretendBackEnd matches its routes on url.path.
    request.path.insert(0, folder);
    request.url.path.insert(0, folder);
    return request;
}

}

Result<Trouble> Trouble::Parse(std::string_view text) {
    Trouble trouble;
    for (const std::string& word : Split(text, ",")) {
        const auto pieces = Split(word, ":");
        // A missing or unreadable number becomes 0, which the ranges below all refuse, so "late"
        // and "late:x" end in the failure.
        const double number = pieces.size() == 2 ? ParseNumber(pieces[1]).value_or(0) : 0;
        if (word == "never") trouble.never = true;
        else if (word == "cut") trouble.cutOff = true;
        else if (word == "stall") trouble.stall = true;
        else if (word == "drip") trouble.drip = true;
        else if (word == "endless") trouble.endless = true;
        else if (word == "empty") trouble.body = "";
        else if (word == "wrong") trouble.body = otherDocument;
        else if (word == "login") trouble.body = loginPage;
        else if (pieces[0] == "late" && number > 0 && number <= aDay) trouble.late = number;
        else if (pieces[0] == "status" && number >= 200 && number < 600) trouble.status = int(number);
        else if (pieces[0] == "times" && number >= 1 && number < 1e9) trouble.times = int(number);
        else
            return Failure{"'" + word +
                           "' is none of late:SECONDS, never, cut, stall, drip, endless, empty, wrong, login, status:CODE, "
                           "times:COUNT"};
    }
    return trouble;
}

DevServer::DevServer(std::filesystem::path folder, int port) : port(port) {
    if (!folder.empty()) AlsoServe(std::move(folder));
    Serve("/connection", "ok"); // the app's probe of whether it is online
    // Comes last, because requests may arrive as soon as the port is open.
    if (const auto started = Start(); !started) throw std::runtime_error(started.Why());
}

DevServer::~DevServer() {
    Stop();
}

Result<> DevServer::Start() {
    if (server) return {};
    auto started = HttpServer::Start(port, [this](const Request& request) { return Receive(WithHostAsFolder(request)); });
    if (!started) return Failure{started.Why()};
    server = std::move(*started);
    // Replaces a port of 0 by the one that was really given, so that Url works and a Start after
    // Stop asks for the same port.
    port = server->Port();
    return {};
}

void DevServer::Stop() {
    std::unique_lock held(lock);
    stopping = true;
    ordersChanged.notify_all();
    // A held request needs the lock to notice the stop and leave Hold, so it must be free while
    // the server is taken down.
    held.unlock();
    server.reset();
    held.lock();
    // Were this left true, each Hold after a new Start would return false and its request would be
    // cut off.
    stopping = false;
}

std::string DevServer::Url(std::string_view path) const {
    return Format("http://127.0.0.1:{0}{1}", port, path);
}

void DevServer::Handle(const std::string& path, Handler handler) {
    const std::lock_guard held(lock);
    handlers[path] = std::move(handler);
}

void DevServer::Serve(const std::string& path, std::string body, int status) {
    const Answer answer{.status = status, .body = std::move(body), .headers = {{"Content-Type", MediaTypeOf(path)}}};
    Handle(path, [answer](const Request&) { return answer; });
}

void DevServer::Misbehave(const std::string& path, Trouble trouble) {
    const std::lock_guard held(lock);
    // A new object even for equal values: IsOrdered compares addresses, so requests held by the
    // former trouble are let go, and the count of uses starts again at 0.
    orders[path] = {std::make_shared<Trouble>(trouble)};
    ordersChanged.notify_all();
}

void DevServer::DrawTroubles(std::function<Trouble(const std::string& path)> draw) {
    const std::lock_guard held(lock);
    drawTrouble = std::move(draw);
}

void DevServer::Behave(const std::string& path) {
    const std::lock_guard held(lock);
    std::erase_if(orders, [&](const auto& order) { return Matches(path, order.first); });
    ordersChanged.notify_all();
}

std::vector<Request> DevServer::Requests(std::string_view path) const {
    const std::lock_guard held(lock);
    std::vector<Request> matching;
    std::ranges::copy_if(requests, std::back_inserter(matching), [&](const Request& one) { return Matches(path, one.path); });
    return matching;
}

int DevServer::Count(std::string_view path) const {
    const std::lock_guard held(lock);
    return int(std::ranges::count_if(requests, [&](const Request& one) { return Matches(path, one.path); }));
}

void DevServer::ForgetRequests() {
    const std::lock_guard held(lock);
    requests.clear();
}

Answer DevServer::Receive(const Request& request) {
    if (request.path.starts_with("/devserver/")) return Control(request);
    // Taken before the request is recorded, so whoever sees it counted and then changes the orders
    // knows that it has already made its choice.
    const auto trouble = TakeTrouble(request.path);
    {
        const std::lock_guard held(lock);
        requests.push_back(request);
    }
    // Raised without the lock, so that a listener can call methods that take it, such as Count or
    // Behave.
    requestArrived.Raise(request);
    if (!trouble) return ProperAnswer(request);

    // When the trouble is called off, Hold returns true and the answer is built as below. Only a
    // stopping server ends here, hanging up before the first byte of the body.
    if (!Hold(trouble, trouble->never ? aDay : trouble->late)) return {.body = "gone", .cutOffAfter = 0};
    // With a status or a body of its own the trouble replaces the answer, and no handler runs:
    // "status:503" has an empty body, and "login" has status 200.
    const bool proper = !trouble->status && !trouble->body;
    Answer answer = proper ? ProperAnswer(request)
                           : Answer{.status = trouble->status ? trouble->status : 200, .body = trouble->body.value_or("")};
    if (trouble->cutOff || trouble->stall) answer.cutOffAfter = answer.body.size() / 2;
    // The callback shares ownership of the trouble, since Behave may drop the order while the
    // answer is still being sent.
    if (trouble->stall) answer.beforeCutOff = [this, trouble] { Hold(trouble, aDay); };
    if (trouble->drip || trouble->endless)
        answer.nextPiece = [this, trouble, body = answer.body, at = std::size_t(0)]() mutable -> std::optional<std::string> {
            // Hold also returns true when the trouble was called off, which is why the order is
            // looked up once more after it.
            if (!Hold(trouble, dripSeconds)) return std::nullopt;
            if (const std::lock_guard held(lock); !IsOrdered(*trouble))
                return std::nullopt; // half a body, then: nobody waits for it
            if (!trouble->endless && at >= body.size()) return std::nullopt;
            // Without drip the whole body is the first piece, and then come 4096 spaces every 0.3
            // seconds. With drip a body of 10 bytes takes about 3 seconds.
            if (!trouble->drip) return at++ == 0 ? body : std::string(4096, ' ');
            return at < body.size() ? body.substr(at++, 1) : " ";
        };
    return answer;
}

Answer DevServer::Control(const Request& request) {
    const std::string path = request.Parameter("path").value_or("*");
    if (request.path == "/devserver/count") return {.body = ToText(Count(path)) + "\n"};
    if (request.path == "/devserver/behave") {
        Behave(path);
        return {};
    }
    if (request.path != "/devserver/misbehave") return {.status = 404};
    const auto trouble = Trouble::Parse(request.Parameter("how").value_or(""));
    if (!trouble) return {.status = 400, .body = trouble.Why() + "\n"};
    Misbehave(path, *trouble);
    return {};
}

Answer DevServer::ProperAnswer(const Request& request) const {
    std::unique_lock held(lock);
    const auto entry = BestMatch(handlers, request.path);
    // Copied under the lock, so that Handle may replace the entry while this one runs.
    const Handler handler = entry == handlers.end() ? nullptr : entry->second;
    held.unlock();
    return handler ? handler(request) : FileAnswer(request);
}

void DevServer::AlsoServe(std::filesystem::path folder) {
    const std::lock_guard held(lock);
    folders.push_back(std::move(folder));
}

std::optional<std::filesystem::path> DevServer::FindFile(const std::string& path) const {
    const std::lock_guard held(lock);
    // With an error code, a path that cannot be examined counts as no file instead of throwing.
    std::error_code ignored;
    for (const std::filesystem::path& folder : folders)
        if (const auto file = FileBelow(folder, path); file && is_regular_file(*file, ignored)) return file;
    return std::nullopt;
}

Answer DevServer::FileAnswer(const Request& request) const {
    const auto file = FindFile(request.path.ends_with('/') ? request.path + "index.html" : request.path);
    if (!file) return {.status = 404};
    if (request.method != "GET" && request.method != "HEAD") return {.status = 405};
    auto content = ReadFile(*file);
    if (!content) return {.status = 500, .body = content.Why()};
    return {.body = std::move(*content), .headers = {{"Content-Type", MediaTypeOf(*file)}}};
}

std::shared_ptr<const Trouble> DevServer::TakeTrouble(const std::string& path) {
    const std::lock_guard held(lock);
    auto entry = BestMatch(orders, path);
    // The draw is kept as an order for this exact path. It runs under the lock, so the function
    // must not call back into this server.
    if (entry == orders.end() && drawTrouble)
        entry = orders.emplace(path, Order{std::make_shared<Trouble>(drawTrouble(path))}).first;
    if (entry == orders.end()) return nullptr;
    Order& order = entry->second;
    // With times = 2 the uses 0 and 1 get the trouble, and the third request finds 2 >= 2 and gets
    // none. The spent order stays in the map, or requests it still holds would be let go and a new
    // trouble could be drawn.
    const bool usedUp = order.trouble->times > 0 && order.used++ >= order.trouble->times;
    return usedUp ? nullptr : order.trouble;
}

// Waits for so long, or until the trouble is called off. False if the server stops meanwhile.
bool DevServer::Hold(const std::shared_ptr<const Trouble>& trouble, double seconds) {
    std::unique_lock held(lock);
    // The condition is checked again at each wake, so a change to another path's order does not
    // end this wait.
    ordersChanged.wait_for(held, std::chrono::duration<double>(seconds), [&] { return stopping || !IsOrdered(*trouble); });
    return !stopping;
}

// The caller holds the lock.
bool DevServer::IsOrdered(const Trouble& trouble) const {
    return std::ranges::any_of(orders, [&](const auto& order) { return order.second.trouble.get() == &trouble; });
}

}
