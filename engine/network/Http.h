// The HTTP client. Connections are kept for the next request, TLS is verified, and redirects go to http and https only.
#pragma once
#include "engine/base/Names.h"
#include "engine/flow/Task.h"
#include "engine/network/HttpHeaders.h"
#include <atomic>
#include <filesystem>
#include <functional>

namespace engine {

// A wish to stop, from any thread. Copies share it.
class HttpCancellation {
public:
    void Cancel() const { *cancelled = true; }
    bool Cancelled() const { return *cancelled; }

private:
    std::shared_ptr<std::atomic<bool>> cancelled = std::make_shared<std::atomic<bool>>(false);
};

struct HttpProgress {
    std::int64_t received = 0;
    std::int64_t total = -1; // if the server does not tell
};

struct HttpRequest {
    std::string method = "GET";
    std::string url;
    HttpHeaders headers;
    std::optional<std::string> body;
    // Where the body of a 2xx answer goes instead of into memory. The file appears, or is replaced, only once it is whole,
    // and an empty body replaces nothing. That of any other answer is dropped.
    std::filesystem::path file;
    // In bytes. A longer answer fails as soon as that is known, and so does a file that would take nearly all of the free disk.
    std::int64_t largest = 8 << 20;
    // In real seconds: for the whole exchange, and for a silence in it, which a few single bytes do not end. 0 is no limit.
    double timeout = 0;
    double inactivityTimeout = 0;
    // For long downloads: the timeout grows by a second for every so many bytes that have come. 0 leaves it as it is.
    std::int64_t slowestPace = 0;
    // "http://host:port". Loopback addresses never go through it, and the environment's proxy variables are not read.
    std::optional<std::string> proxy;
    bool followsRedirects = true;
    HttpCancellation cancellation;
    // Called on the transfer's thread whenever more of a 2xx answer has come.
    std::function<void(HttpProgress)> onProgress;
};

// Why no whole answer came. An answer with an error status is an answer.
NAMED_ENUM(HttpFailure, None, InvalidRequest, NameResolutionFailure, ConnectFailure, SecureChannelFailure, ReceiveFailure,
           RedirectFailure, FileFailure, Timeout, Inactivity, Cancelled);

struct HttpResponse {
    bool Arrived() const { return failure == HttpFailure::None; }
    bool Succeeded() const { return Arrived() && status >= 200 && status < 300; }
    // For the log: the failure in words, or "HTTP 404"; empty after a success.
    std::string Error() const;

    HttpFailure failure = HttpFailure::None;
    std::string why;
    int status = 0;
    HttpHeaders headers;
    std::string body;
    std::string url; // where the redirects ended
};

// Blocks, so it is for any thread but the main one. Ends as Cancelled when the engine's workers are to stop.
HttpResponse SendHttp(const HttpRequest& request);
// The same on a worker. The transfer outlasts a task that is stopped: cancel the request to end it.
Task<HttpResponse> SendHttpAsync(HttpRequest request);

}
