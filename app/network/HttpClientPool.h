// The clients through which requests go to the back end: each is taken for one exchange, and given back.
#pragma once
#include "engine/network/Http.h"
#include <mutex>

namespace app {

// A body in UTF-8.
struct HttpContent {
    std::string text;
    std::string mediaType = "application/json";
};

class HttpClientWrapper {
public:
    static constexpr double DEFAULT_TIMEOUT = 10;
    // None if an argument is wrong. A time-out, a cancellation or a broken connection is the response's `failure`.
    using Exchange = engine::Task<std::optional<engine::HttpResponse>>;

    explicit HttpClientWrapper(std::optional<std::string> proxy = {}) : proxy(std::move(proxy)) {}

    // For the main thread.
    Exchange GetAsync(const std::string& url);
    Exchange DeleteAsync(const std::string& url);
    Exchange PostAsync(const std::string& url, const std::optional<HttpContent>& content);
    Exchange PutAsync(const std::string& url, const std::optional<HttpContent>& content);

    // Both hold until the client is released.
    void AddRequestHeader(const std::string& name, const std::optional<std::string>& value);
    void SetTimeout(double seconds) { timeout = seconds; }
    double Timeout() const { return timeout; }

    // Of the latest request.
    bool IsTimedOut() const { return timedOut && *timedOut; }
    void CancelPendingRequests();

    bool IsAvailable() const { return available; }
    void Capture() { available = false; }
    void Release();
    // Cancels what is under way, and all that is sent later.
    void Dispose();

private:
    Exchange Send(const std::string& verb, const std::string& url, const std::optional<HttpContent>& content, bool needsContent);

    const std::optional<std::string> proxy;
    engine::HttpHeaders headers;
    double timeout = DEFAULT_TIMEOUT;
    std::shared_ptr<std::atomic<bool>> timedOut;
    engine::HttpCancellation pending;
    bool available = true, disposed = false;
};

// Any thread may take and release.
class HttpClientPool {
public:
    using Client = std::shared_ptr<HttpClientWrapper>;

    explicit HttpClientPool(std::optional<std::string> proxy = {}) : proxy(std::move(proxy)) {}
    ~HttpClientPool() { DisposeAll(); }

    Client TakeClient();
    void ReleaseClient(const Client& client);
    // The pool can be used again afterwards.
    void DisposeAll();
    std::vector<Client> Clients() const;

private:
    const std::optional<std::string> proxy;
    mutable std::mutex lock;
    std::vector<Client> clients;
};

// A client for as long as this lives, so that a task that is ended midway gives it back too.
class HttpClientLease {
public:
    explicit HttpClientLease(HttpClientPool& pool) : pool(pool), client(pool.TakeClient()) {}
    HttpClientLease(const HttpClientLease&) = delete;
    ~HttpClientLease();

    HttpClientWrapper* operator->() const { return client.get(); }

private:
    HttpClientPool& pool;
    HttpClientPool::Client client;
};

}
