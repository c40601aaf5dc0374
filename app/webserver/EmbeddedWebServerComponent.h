// The app's own web server, from which its web views load their pages (see docs/web.md).
// Files go to whoever asks by the right host name; the page API, the status list and the cache also want this start's key.
#pragma once
#include "app/webserver/FileServer.h"
#include "app/webserver/WebServerCacheHandler.h"
#include "engine/scene/Object.h"
#include <map>

namespace app {

class EmbeddedWebServerComponent : public engine::Component {
public:
    static constexpr int DefaultPort = 8179, MaxIncrementPortCount = 5;
    static constexpr char KeyCookie[] = "page_key";
    static engine::Ref<EmbeddedWebServerComponent> Instance() { return instance; }

    // Settings. Port 0 takes any free one; an empty key is drawn by chance.
    bool startOnAwake = true, logRequests = true;
    int port = DefaultPort;
    std::string key;

    // What higher rooms answer. Both are called on the main thread.
    std::function<engine::Task<Response>(Request)> pageApi;
    std::function<engine::Task<std::string>()> gameStatuses; // as JSON
    WebServerCacheHandler cache;

    ~EmbeddedWebServerComponent() override { Stop(); }
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Quitting() override { Stop(); }
    void Destroyed() override { Stop(); }

    // Takes the first free port from `port` on, and tells every resource. False, and a log line, if there is none.
    bool Start();
    void Stop();
    bool IsListening() const { return bool(server); }
    int Port() const { return port; }
    // "http://localhost:8179"
    std::string Origin() const;

    // The prefix is a path's first step, "/garden". A resource replaces the one before it, and removes only itself.
    void AddResource(const std::string& prefix, std::shared_ptr<const IWebResource> resource);
    void RemoveResource(const std::string& prefix, const IWebResource& resource);

    // For code in the app: the text at this path; none, and a log line, on any failure.
    engine::Task<std::optional<std::string>> GetString(std::string path);

private:
    void OnServerRestarted();
    // These run on the connections' threads.
    Response HandleRequest(const Request& request) const;
    Response Route(const Request& request) const;
    bool ComesFromOurPages(const Request& request) const;
    bool HasKey(const Request& request) const;
    Response SimpleHandleRequest(const Request& request) const;

    engine::Task<Response> RespondGamesStatuses() const;

    static inline engine::Ref<EmbeddedWebServerComponent> instance;
    mutable std::mutex lock;
    std::map<std::string, std::shared_ptr<const IWebResource>> resources;
    MainThreadDoor door;
    std::unique_ptr<engine::HttpServer> server;
};

}
