/*
 * Sends an HTTP request with libcurl and blocks the calling thread until the answer is whole or
 * has failed. SendHttp checks the request and hands it to a Transfer, which sets the options and
 * then takes turns between moving data, checking limits and a short poll. libcurl calls back into
 * the Transfer with headers and body on that same thread. Whatever goes wrong is recorded by Fail
 * in the response, and a recorded failure ends both the callbacks and the loop. Sessions are
 * pooled between transfers, so that their connections can be used again.
 */
#include "engine/network/Http.h"
#include "engine/flow/Threads.h"
#include "engine/network/Url.h"
#include "engine/storage/Files.h"
#include <curl/curl.h>

namespace engine {

namespace {

using Time = std::chrono::steady_clock;

// The longest sleep between two looks at the cancellation and the clocks.
constexpr int pollMilliseconds = 20;
constexpr long mostRedirects = 20;
constexpr std::size_t mostIdleSessions = 16;
constexpr std::size_t fewestBytes = 64;
constexpr const char* webProtocols = "http,https";

// A session holds its open connections, and serves one transfer at a time.
class Sessions {
public:
    // Never freed: a thread may still be sending when the process ends.
    static Sessions& Shared() {
        static auto& sessions = *new Sessions;
        return sessions;
    }

    // The session belongs to the caller alone until GiveBack, since a multi handle must not be
    // used by two threads at once. The one returned last goes out first.
    CURLM* Take() {
        const std::lock_guard held(lock);
        if (idle.empty()) return curl_multi_init();
        CURLM* session = idle.back();
        idle.pop_back();
        return session;
    }

    // With 16 idle already, the session is freed, and its connections close with it.
    void GiveBack(CURLM* session) {
        const std::lock_guard held(lock);
        if (idle.size() < mostIdleSessions) idle.push_back(session);
        else curl_multi_cleanup(session);
    }

private:
    // Runs once, inside the initialisation of the static, and before the first easy handle:
    // Transfer declares `session` above `handle`, so Shared is called first.
    Sessions() { curl_global_init(CURL_GLOBAL_DEFAULT); }

    std::mutex lock;
    std::vector<CURLM*> idle;
};

HttpFailure FailureOf(CURLcode code) {
    switch (code) {
    case CURLE_URL_MALFORMAT: return HttpFailure::InvalidRequest;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY: return HttpFailure::NameResolutionFailure;
    case CURLE_COULDNT_CONNECT: return HttpFailure::ConnectFailure;
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_PEER_FAILED_VERIFICATION: return HttpFailure::SecureChannelFailure;
    // SendHttp lets only http and https through, so a protocol refused here was the target of a
    // redirect.
    case CURLE_UNSUPPORTED_PROTOCOL:
    case CURLE_TOO_MANY_REDIRECTS: return HttpFailure::RedirectFailure;
    case CURLE_OPERATION_TIMEDOUT: return HttpFailure::Timeout;
    default: return HttpFailure::ReceiveFailure;
    }
}

// A limit of 0 is never over.
bool IsOver(double seconds, Time::time_point since) {
    return seconds > 0 && std::chrono::duration<double>(Time::now() - since).count() >= seconds;
}

class Transfer {
public:
    // libcurl keeps pointers to this object, to its error buffer and to the request's body, so the
    // request must outlive the transfer, and copying is ruled out.
    Transfer(const HttpRequest& request, const Url& url) : request(request) {
        SetRoute(url);
        SetMethod();
        SetHeaders();
        Set(CURLOPT_HEADERFUNCTION, &Receive<&Transfer::TakeHeader>);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Receive<&Transfer::TakeBody>);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_ERRORBUFFER, errorText);
        curl_multi_add_handle(session, handle);
    }
    Transfer(const Transfer&) = delete;

    // The order matters: the easy handle leaves the session before it is freed, the header list
    // goes after the handle that points to it, and the session is given back with nothing
    // attached.
    ~Transfer() {
        curl_multi_remove_handle(session, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(headerLines);
        Sessions::Shared().GiveBack(session);
    }

    HttpResponse Run() {
        // What has come is read before the clock is: a program that was held up must not blame the server.
        if (MayGoOn())
            while (Advance() && MayGoOn()) curl_multi_poll(session, nullptr, 0, pollMilliseconds, nullptr);
        // Read after a failure as well, so a response that did not arrive may still carry a
        // status.
        response.status = int(Info<long>(CURLINFO_RESPONSE_CODE));
        if (const char* url = Info<char*>(CURLINFO_EFFECTIVE_URL)) response.url = url;
        if (response.Succeeded() && !request.file.empty()) KeepFile();
        // A member is not moved by a plain return; without this the whole body would be copied.
        return std::move(response);
    }

private:
    // curl_easy_setopt is variadic and converts nothing, so callers must pass exactly a long, a
    // curl_off_t or a pointer, as the option asks.
    template <class T> void Set(CURLoption option, T value) { curl_easy_setopt(handle, option, value); }

    template <class T> T Info(CURLINFO what) const {
        T value{};
        curl_easy_getinfo(handle, what, &value);
        return value;
    }

    // Turns a member function into a libcurl callback. Taking 0 bytes of a piece makes libcurl
    // abort with a write error; Fail ignores that later error, as the true reason is already
    // recorded.
    template <void (Transfer::*take)(std::string_view)>
    static std::size_t Receive(char* data, std::size_t, std::size_t size, Transfer* transfer) {
        transfer->NoteActivity(size);
        (transfer->*take)({data, size});
        return transfer->response.Arrived() ? size : 0;
    }

    void SetRoute(const Url& url) {
        Set(CURLOPT_URL, url.ToString().c_str());
        Set(CURLOPT_PROTOCOLS_STR, webProtocols);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, webProtocols);
        Set(CURLOPT_FOLLOWLOCATION, long(request.followsRedirects));
        Set(CURLOPT_MAXREDIRS, mostRedirects);
        // An empty string switches proxies off, while leaving the option unset would let libcurl
        // read the environment. libcurl copies these strings, so temporaries will do.
        Set(CURLOPT_PROXY, request.proxy.value_or("").c_str());
        Set(CURLOPT_NOPROXY, "localhost,127.0.0.0/8,::1");
        // Keeps libcurl from using signals for its time-outs, which would disturb the other
        // threads of the process.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // giving up must not wait for a name look-up that hangs
    }

    void SetMethod() {
        const bool isPost = request.method == "POST";
        // A POST without a body still needs both options, or libcurl would ask a read callback for
        // data. The explicit size lets a body contain zero bytes.
        if (request.body || isPost) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body ? request.body->size() : 0));
            Set(CURLOPT_POSTFIELDS, request.body ? request.body->data() : "");
        }
        if (request.method == "HEAD") Set(CURLOPT_NOBODY, 1L);
        else if (!isPost) Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        // The library would follow a redirect with the same method but no body, and so put nothing where the data was.
        if (!isPost) Set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL));
    }

    void SetHeaders() {
        const auto add = [&](const std::string& line) { headerLines = curl_slist_append(headerLines, line.c_str()); };
        // libcurl takes "Name:" as a wish to leave the header out, so an empty value has to be
        // written as "Name;" to be sent.
        for (const auto& [name, value] : request.headers) add(value.empty() ? name + ";" : name + ": " + value);
        // A bare name keeps the library from adding a header of its own.
        for (const std::string name : {"Expect", "Content-Type"})
            if (!request.headers.Find(name)) add(name + ":");
        Set(CURLOPT_HTTPHEADER, headerLines);
    }

    // Checks cancellation, then total time, then silence, and also says no if anything failed
    // earlier. The test for a timeout above 0 is needed because earned seconds would turn "no
    // limit" into a limit.
    bool MayGoOn() {
        if (request.cancellation.Cancelled() || WorkersShouldStop()) Fail(HttpFailure::Cancelled, "the request was cancelled");
        else if (request.timeout > 0 && IsOver(request.timeout + EarnedSeconds(), started))
            Fail(HttpFailure::Timeout, "the request timed out");
        else if (IsOver(request.inactivityTimeout, lastActivity)) Fail(HttpFailure::Inactivity, "the server fell silent");
        return response.Arrived();
    }

    // Bytes that drip in are no sign of life.
    void NoteActivity(std::size_t bytes) {
        // Pieces add up: 40 bytes alone change nothing, but 30 more make 70, which passes 64 and
        // restarts the silence clock. Header bytes count too.
        if ((fresh += bytes) < fewestBytes) return;
        fresh = 0;
        lastActivity = Time::now();
    }

    // With a timeout of 30 and a pace of 1000, 60000 received bytes allow 90 seconds in all.
    double EarnedSeconds() const { return request.slowestPace > 0 ? double(received) / double(request.slowestPace) : 0; }

    // False once the exchange is over.
    bool Advance() {
        int count = 0;
        // An error of the session itself brings no end message; the recorded failure makes MayGoOn
        // stop the loop.
        if (const CURLMcode code = curl_multi_perform(session, &count))
            Fail(HttpFailure::ReceiveFailure, curl_multi_strerror(code));
        // Comes before the look for the end, so that the last bytes are reported too.
        NoteProgress();
        // The session serves one transfer, so any message is about this one.
        const CURLMsg* end = curl_multi_info_read(session, &count);
        if (!end) return true;
        if (const CURLcode code = end->data.result) Fail(FailureOf(code), *errorText ? errorText : curl_easy_strerror(code));
        return false;
    }

    void NoteProgress() {
        // Sent bytes count as activity, or a long upload would pass for a silent server.
        const auto sentNow = Info<curl_off_t>(CURLINFO_SIZE_UPLOAD_T);
        if (std::exchange(sent, sentNow) != sentNow) lastActivity = Time::now();
        // Reports once per round however many pieces came, and not at all if none did.
        if (std::exchange(reported, received) != received && request.onProgress)
            request.onProgress({received, Info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T)});
    }

    // The blank line that ends a head arrives here too; AddLine turns it down because it has no
    // colon.
    void TakeHeader(std::string_view line) {
        if (line.starts_with("HTTP/")) response.headers = {}; // those of a redirect do not count
        else response.headers.AddLine(line);
    }

    void TakeBody(std::string_view piece) {
        came += std::int64_t(piece.size());
        // The announced length is -1 if unknown, and then the bytes so far decide. With a limit of
        // 8 MiB, an announced 10 MiB fails at the first piece, an unannounced one when it passes
        // the limit.
        const auto expected = std::max<std::int64_t>(came, Info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T));
        if (expected > request.largest) return Fail(HttpFailure::ReceiveFailure, "the answer is too large");
        // Only 2xx bytes count as received, so an error page neither reports progress nor earns
        // time. It is kept in memory if no file was asked for.
        const bool wanted = Info<long>(CURLINFO_RESPONSE_CODE) / 100 == 2;
        if (wanted) received = came;
        if (request.file.empty()) response.body += piece;
        else if (wanted) WriteToFile(piece, expected);
    }

    void WriteToFile(std::string_view piece, std::int64_t expected) {
        // File() has to run before `room` is read, because it measures the disk when it first
        // opens the file.
        Result<> written = File().Write(piece);
        if (written && expected > room) written = Failure{"the disk has no room for the answer"};
        if (!written) Fail(HttpFailure::FileFailure, written.Why());
    }

    void KeepFile() {
        std::error_code ignored;
        // If no file exists yet, an empty answer goes on to Commit, where File() makes the partial
        // file that no piece has opened.
        if (received == 0 && exists(request.file, ignored)) return Fail(HttpFailure::ReceiveFailure, "the answer is empty");
        if (const auto kept = File().Commit(); !kept) Fail(HttpFailure::FileFailure, kept.Why());
    }

    PartialFile& File() {
        if (file) return *file;
        file.emplace(request.file);
        std::error_code unknown;
        // If the free space cannot be told, `room` stays without limit. Dividing before
        // multiplying keeps the product in range.
        if (const auto space = std::filesystem::space(request.file.parent_path(), unknown); !unknown)
            room = std::int64_t(space.available / 10 * 9); // the app's own data must still be written
        return *file;
    }

    // The first reason is the true one.
    void Fail(HttpFailure failure, std::string why) {
        if (!response.Arrived()) return;
        response.failure = failure;
        response.why = std::move(why);
    }

    const HttpRequest& request;
    HttpResponse response;
    std::optional<PartialFile> file;
    CURLM* session = Sessions::Shared().Take();
    CURL* handle = curl_easy_init();
    curl_slist* headerLines = nullptr;
    char errorText[CURL_ERROR_SIZE] = "";
    Time::time_point started = Time::now(), lastActivity = started;
    // `came` counts the bytes of any answer's body, `received` those of a 2xx answer, and
    // `reported` is what `received` was at the last look.
    std::int64_t sent = 0, came = 0, received = 0, reported = 0;
    std::int64_t room = INT64_MAX;
    std::size_t fresh = 0;
};

HttpResponse Refused(std::string why) {
    return {.failure = HttpFailure::InvalidRequest, .why = std::move(why)};
}

}

std::string HttpResponse::Error() const {
    if (!Arrived()) return why;
    return Succeeded() ? "" : "HTTP " + std::to_string(status);
}

HttpResponse SendHttp(const HttpRequest& request) {
    const auto url = Url::Parse(request.url);
    if (!url) return Refused(url.Why());
    if (!url->IsWeb()) return Refused("the address is neither http nor https");
    // A line break in a value would otherwise start a header line of its own.
    if (!IsHttpToken(request.method) || !request.headers.AreWellFormed()) return Refused("the method or a header is not valid");
    return Transfer(request, *url).Run();
}

Task<HttpResponse> SendHttpAsync(HttpRequest request) {
    // The work owns the request, since Transfer only refers to it and the caller's may be gone by
    // then.
    return OnWorker([request = std::move(request)] { return SendHttp(request); });
}

}
