/*
 * Runs a local HTTP server and decides who gets what from it. Requests arrive on connection
 * threads in HandleRequest, which wraps Route: the Host and Origin checks come first, then files
 * go out through the registered resources, while the cache, the status list and the page API also
 * demand the key. The last two are answered through the door, on the main thread. The lock guards
 * the port and the resources, which both sides touch.
 */
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webserver/MultiPartEntry.h"
#include "common/log/DebugTarv.h"
#include "engine/device/DeviceId.h"
#include "engine/network/Http.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Takes equally long wherever they differ.
bool IsSameSecret(std::string_view a, std::string_view b) {
    // Different lengths end here, so the loop can use one index for both.
    if (a.size() != b.size()) return false;
    int difference = 0;
    // Equal characters give 0, and the OR keeps any bit that ever differed: 'a' against 'b' leaves
    // 3, whatever follows.
    for (std::size_t i = 0; i < a.size(); ++i) difference |= a[i] ^ b[i];
    return difference == 0;
}

// A view also sends the key with what a foreign frame asks for, or a foreign host redirects to, and then often without an
// Origin. But it says who is behind a request; and only a script has a use for the page API, never a link, frame or picture.
bool KeyIsBorrowed(const Request& request, bool forPageApi) {
    // Missing headers count as harmless, so that clients that do not send them get through. A page
    // on another port of localhost is "same-site", not "same-origin", and is refused.
    const std::string site = request.headers.Find("Sec-Fetch-Site").value_or("none");
    if (site != "same-origin" && site != "none") return true;
    return forPageApi && request.headers.Find("Sec-Fetch-Dest").value_or("empty") != "empty";
}

// Parses only to find out whether it can; the result is dropped. A body of another content type is
// not looked at.
bool IsBrokenForm(const Request& request) {
    if (!Contains(request.headers.Find("Content-Type").value_or(""), "multipart/form-data")) return false;
    return !MultiPartEntry::Parse(request.body);
}

}

void EmbeddedWebServerComponent::Settings(SettingList& list) {
    list("startOnAwake", startOnAwake);
    list("port", port);
    list("logRequests", logRequests);
}

void EmbeddedWebServerComponent::Created() {
    instance = this;
    // Set before Start, because the connection threads read the key without the lock.
    if (key.empty()) key = RandomHexDigits(32);
    for (const char* prefix : {"/game-wrapper", "/video"}) AddResource(prefix, std::make_shared<FileServer>());
    if (startOnAwake) Start();
}

bool EmbeddedWebServerComponent::Start() {
    Stop();
    // Stop has shut the old door, and the new server needs an open one.
    door = {};
    // From 8179 this tries 8179 to 8184, six ports. A success overwrites the port, so the next
    // Start begins at the one last held.
    const int last = port + MaxIncrementPortCount;
    std::string why;
    for (int tried = port; tried <= last; ++tried) {
        const std::lock_guard held(lock); // a request that comes at once must see the port
        // The longest body holds one preference. The main thread reads them.
        auto started =
            HttpServer::Start(tried, [this](const Request& request) { return HandleRequest(request); }, {.body = 4 << 20});
        why = started.Why();
        if (!started) continue;
        server = std::move(*started);
        // With port 0 the real number is first known here, and both Origin and the Host check
        // depend on it.
        port = server->Port();
        break;
    }
    // The lock is free again by now. It has to be, since resources may call AddResource and
    // RemoveResource while they are told, and both take it.
    if (server) OnServerRestarted();
    else
        DebugTarv::LogErrorFormat(DebugTag::Critical,
                                  "[WebServer.Start] Не получилось поднять локальный сервер! Заняты порты с {0} по {1}. "
                                  "SocketException message: {2}",
                                  port, last, why);
    return bool(server);
}

void EmbeddedWebServerComponent::OnServerRestarted() {
    DebugTarv::Log(DebugTag::Client, Format("Start server on the port: {0}", port));
    const auto told = resources; // views register anew when they are told
    // The copied pointers also keep a resource alive while its own Restart replaces it in the map.
    for (const auto& [prefix, resource] : told) resource->Restart();
}

void EmbeddedWebServerComponent::Stop() {
    // A connection thread may be waiting at the door for the main thread. Shutting it first lets
    // that thread go before the server is taken down.
    door.Shut();
    server.reset();
}

std::string EmbeddedWebServerComponent::Origin() const {
    return Format("http://localhost:{0}", port);
}

void EmbeddedWebServerComponent::AddResource(const std::string& prefix, std::shared_ptr<const IWebResource> resource) {
    const std::lock_guard held(lock);
    resources[prefix] = std::move(resource);
}

void EmbeddedWebServerComponent::RemoveResource(const std::string& prefix, const IWebResource& resource) {
    const std::lock_guard held(lock);
    // The address must match too: a view that closes after its successor has registered erases
    // nothing.
    std::erase_if(resources, [&](const auto& entry) { return entry.first == prefix && entry.second.get() == &resource; });
}

Task<std::optional<std::string>> EmbeddedWebServerComponent::GetString(std::string path) {
    // The answer if no server runs; the request is then not sent at all.
    HttpResponse response{.failure = HttpFailure::ConnectFailure, .why = "the server does not run"};
    // Goes through the real server like a page would, with the key as a cookie, so the guarded
    // paths work as well.
    if (server) response = co_await SendHttpAsync({.url = Origin() + path, .headers = {{"Cookie", KeyCookie + ("=" + key)}}});
    if (response.Succeeded()) co_return response.body;
    DebugTarv::LogError(DebugTag::Client, "[EmbeddedWebClient.GetString] exception: " + response.Error());
    co_return std::nullopt;
}

Response EmbeddedWebServerComponent::HandleRequest(const Request& request) const {
    Response response;
    try {
        response = Route(request);
    } catch (const std::exception& failure) {
        // A failing route still gets an answer, with the exception's text as its body.
        response = ResponseHelper::Respond(500, "Internal Server Error", failure.what());
    }
    // Added after routing, so that refusals and errors carry these headers too.
    response.headers.Add("Connection", "Close");
    response.headers.Add("Cross-Origin-Resource-Policy", "same-origin"); // a foreign page's <script> sends no Origin
    response.headers.Add("X-Frame-Options", "SAMEORIGIN");               // nor does its <iframe>
    if (response.status > 399)
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[WebServer.ProcessRequest] {0} {1}", response.status, request.url.path);
    if (logRequests) DebugTarv::Log(DebugTag::Client, std::to_string(response.status) + " " + request.url.ToString());
    return response;
}

Response EmbeddedWebServerComponent::Route(const Request& request) const {
    // Decided by request.path and not by the raw address, so "/%6dsg/a" counts as "/msg/a" and
    // needs the key.
    const bool forCache = WebServerCacheHandler::IsCanHandle(request.path);
    const bool forStatuses = request.path.starts_with("/cindral/games/status");
    const bool forPageApi = request.path.starts_with("/msg/");
    if (!ComesFromOurPages(request)) return ResponseHelper::Respond(403, "Forbidden");
    if (!forCache && !forStatuses && !forPageApi) return SimpleHandleRequest(request);

    if (!HasKey(request) || KeyIsBorrowed(request, forPageApi)) return ResponseHelper::Respond(403, "Forbidden");
    // Comes after the key check, so that a stranger's form is not parsed.
    if (IsBrokenForm(request)) return ResponseHelper::Respond(400, "Bad Request");
    if (forCache) return cache.Handle(request, door);
    if (forStatuses) return door.Ask([this] { return RespondGamesStatuses(); });
    // The request is copied into the lambda, because a shut door can end this call before the page
    // API's task is done.
    return door.Ask([this, request] { return pageApi ? pageApi(request) : Ready(ResponseHelper::RespondNoRoute(request)); });
}

// A foreign site can point a name of its own at this machine, but cannot make a browser lie about Host or Origin.
bool EmbeddedWebServerComponent::ComesFromOurPages(const Request& request) const {
    // Held just long enough to copy the port, which Start may be changing.
    std::unique_lock held(lock);
    const std::string ourPort = ":" + std::to_string(port);
    held.unlock();
    const std::string host = request.headers.Find("Host").value_or("");
    if (host != "localhost" + ourPort && host != "127.0.0.1" + ourPort && host != "[::1]" + ourPort) return false;
    const auto origin = request.headers.Find("Origin");
    return !origin || *origin == "http://" + host;
}

bool EmbeddedWebServerComponent::HasKey(const Request& request) const {
    const std::string wanted = KeyCookie + ("=" + key);
    // "a=b; page_key=K" splits into "a=b" and " page_key=K", hence the Trim before comparing.
    const auto cookies = Split(request.headers.Find("Cookie").value_or(""), ";");
    return std::ranges::any_of(cookies, [&](const std::string& cookie) { return IsSameSecret(Trim(cookie), wanted); });
}

Response EmbeddedWebServerComponent::SimpleHandleRequest(const Request& request) const {
    std::unique_lock held(lock);
    const auto entry = resources.find(GetFolderRoot(request.path));
    // The shared pointer keeps the resource alive if it is removed meanwhile, so the lock need not
    // be held while it answers.
    const auto resource = entry == resources.end() ? nullptr : entry->second;
    held.unlock();
    return resource ? resource->HandleRequest(request) : ResponseHelper::RespondNoRoute(request);
}

Task<Response> EmbeddedWebServerComponent::RespondGamesStatuses() const {
    // Without a handler the page gets an empty JSON object, not an error.
    std::string statuses = "{}";
    if (gameStatuses) statuses = co_await gameStatuses();
    DebugTarv::Log(DebugTag::Client, "[EmbeddedWebServerComponent.RespondGamesStatuses] WebGLGameStatuses: \n " + statuses);
    co_return ResponseHelper::RespondJson(statuses);
}

}
