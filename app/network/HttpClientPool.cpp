/*
 * Lends out reusable HTTP clients and sends their requests on worker threads. A client is taken
 * from the pool, given headers, used for requests and returned, which resets it for the next user.
 * The lease does the returning when it is destroyed. The pool's lock guards its list and the
 * handing out, while requests run outside it.
 */
#include "app/network/HttpClientPool.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"

using namespace engine;

namespace app {

HttpClientWrapper::Exchange HttpClientWrapper::GetAsync(const std::string& url) {
    return Send("Get", url, std::nullopt, false);
}

HttpClientWrapper::Exchange HttpClientWrapper::DeleteAsync(const std::string& url) {
    return Send("Delete", url, std::nullopt, false);
}

HttpClientWrapper::Exchange HttpClientWrapper::PostAsync(const std::string& url, const std::optional<HttpContent>& content) {
    return Send("Post", url, content, true);
}

HttpClientWrapper::Exchange HttpClientWrapper::PutAsync(const std::string& url, const std::optional<HttpContent>& content) {
    return Send("Put", url, content, true);
}

HttpClientWrapper::Exchange HttpClientWrapper::Send(const std::string& verb, const std::string& url,
                                                    const std::optional<HttpContent>& content, bool needsContent) {
    if (url.empty() || (needsContent && !content)) {
        LogError(
            Format("[HttpClientWrapper.{0}Async] {1}", verb, url.empty() ? "Url is null or empty" : verb + "Content is null"));
        // A refused call gives an empty result without reaching the network. A request that was
        // sent gives a response, with the kind of failure in it if it failed.
        return Ready(std::optional<HttpResponse>());
    }
    // The request takes its own copies, so resetting the client's headers or timeout later does
    // not alter one that is under way.
    HttpRequest request{
        .method = ToUpper(verb), .url = url, .headers = headers, .timeout = timeout, .proxy = proxy, .cancellation = pending};
    // A redirected save would arrive as a GET, and a login page would pass for the back end.
    request.followsRedirects = false;
    if (content) {
        request.body = content->text;
        request.headers.Add("Content-Type", content->mediaType + "; charset=utf-8");
    }
    // Each request gets a new flag, shared with its worker. The worker can thus finish after the
    // client was released, and a late older request cannot mark a newer one as timed out.
    timedOut = std::make_shared<std::atomic<bool>>(false);
    return OnWorker([request = std::move(request), timedOut = timedOut] {
        std::optional response = SendHttp(request);
        *timedOut = response->failure == HttpFailure::Timeout;
        return response;
    });
}

// An empty value is accepted; a missing one is logged and leaves the headers as they are.
void HttpClientWrapper::AddRequestHeader(const std::string& name, const std::optional<std::string>& value) {
    if (name.empty()) LogError("[HttpClientWrapper.AddRequestHeader] Name is null or empty");
    else if (!value) LogError("[HttpClientWrapper.AddRequestHeader] Value is null");
    else headers.Add(name, *value);
}

void HttpClientWrapper::CancelPendingRequests() {
    pending.Cancel();
    // A cancelled token would stop the next request too, so a live client gets a new one. A
    // disposed client keeps the cancelled token.
    if (!disposed) pending = {};
}

// Clears what the last user set, so the next one does not send their headers or inherit their
// timeout.
void HttpClientWrapper::Release() {
    available = true;
    headers = {};
    timeout = DEFAULT_TIMEOUT;
    timedOut.reset();
}

void HttpClientWrapper::Dispose() {
    disposed = true;
    pending.Cancel();
}

HttpClientPool::Client HttpClientPool::TakeClient() {
    const std::lock_guard held(lock);
    const auto idle = std::ranges::find_if(clients, &HttpClientWrapper::IsAvailable);
    const Client client = idle != clients.end() ? *idle : clients.emplace_back(std::make_shared<HttpClientWrapper>(proxy));
    // Captured while the lock is held, or two threads could be given the same client. If none is
    // idle, the pool grows by one.
    client->Capture();
    return client;
}

void HttpClientPool::ReleaseClient(const Client& client) {
    if (!client) return LogError("[HttpClientPool.ReleaseClient] Trying to release null client");
    const std::lock_guard held(lock);
    // A client that DisposeAll has already dropped is no longer in the list, and returning it does
    // nothing.
    if (std::ranges::count(clients, client) > 0) client->Release();
}

void HttpClientPool::DisposeAll() {
    const std::lock_guard held(lock);
    // Users may still hold these clients, so their requests are cancelled here rather than left to
    // the destructor.
    for (const Client& client : clients) client->Dispose();
    clients.clear();
}

std::vector<HttpClientPool::Client> HttpClientPool::Clients() const {
    const std::lock_guard held(lock);
    return clients;
}

HttpClientLease::~HttpClientLease() {
    // Cancelling must come first: once released, the client may belong to someone else, whose
    // requests would be cancelled instead.
    client->CancelPendingRequests();
    pool.ReleaseClient(client);
}

}
