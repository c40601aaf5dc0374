/*
 * Runs a blocking transfer into a file and tells listeners about its stages. DownloadFile checks
 * the address and reports the request and its outcome; in between, DownloadFileMethod keeps a
 * status in the table of running downloads and reports progress. The mutex guards that table alone
 * and is held neither during the transfer nor while an event is raised. Exceptions from listeners
 * are logged and go no further.
 */
#include "app/content/WebClientHelper.h"
#include "app/content/UrlProtocols.h"
#include "app/network/WebProxyProvider.h"
#include "common/log/Logger.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"

using namespace engine;
using common::Exception;

namespace app {

namespace {

using Time = std::chrono::steady_clock;
constexpr auto progressInterval = std::chrono::milliseconds(500);
constexpr double firstSeconds = 30;
constexpr std::int64_t slowestPace = 1 << 10;

// A listener's mistake must not fail a download, nor leave it in the table.
template <class Event, class... Arguments> void Tell(const Event& event, const Arguments&... arguments) {
    try {
        event.Raise(arguments...);
    } catch (...) {
        LogFailure(std::current_exception(), "a listener to downloads failed");
    }
}

std::string DurationText(double seconds) {
    // Fractions of a second are dropped: 3725.9 becomes 3725, which reads "01:02:05".
    const int whole = int(seconds);
    return Format("{0:00}:{1:00}:{2:00}", whole / 3600, whole / 60 % 60, whole % 60);
}

// No error means success. Inactivity gets a message with the time limit; other failures are
// wrapped, with the cause attached both as an exception and as text.
DownloadError ErrorOf(const HttpResponse& response, const std::string& url, double timeout) {
    if (response.Succeeded()) return std::nullopt;
    if (response.failure == HttpFailure::Inactivity) {
        const auto message = Format("Failed to download file, timeout reached: {0}. url={1}", DurationText(timeout), url);
        return Exception(message).With("url", url);
    }
    const Exception cause("WebException", response.Error());
    return Exception("DownloadException", cause.Message())
        .CausedBy(std::make_exception_ptr(cause))
        .With("url", url)
        .With("timeout", DurationText(timeout))
        .With("innerException [0] message:", cause.Message())
        .With("innerException [0] StackTrace:", cause.StackTrace());
}

// The cases are tried in order. Only an answer that arrived without success carries a status code,
// and only a network error carries a body, which names the failure.
void Classify(const HttpResponse& response, HttpResponseReport& report) {
    if (response.Succeeded()) {
        report.result = HttpResult::Success;
    } else if (response.Arrived()) {
        report.result = HttpResult::HttpError;
        report.statusCode = response.status;
    } else if (response.failure == HttpFailure::Inactivity) {
        report.result = HttpResult::UnknownError;
    } else {
        report.result = HttpResult::NetworkError;
        report.errorBody = "webException.Status = " + NameOf(response.failure);
    }
}

}

DownloadError WebClientHelper::DownloadFile(Text url, Text output, double timeout, std::int64_t largest) {
    const auto started = Time::now();
    const auto uri = Url::Parse(url);
    // A malformed address returns before the first event, so listeners hear nothing of it, not
    // even through DownloadingFailed.
    if (!uri) return Exception("InvalidUrl", uri.Why());
    HttpResponseReport report{.host = UrlProtocols::HostWithProtocol(*uri), .path = uri->path};
    Tell(HttpRequestStarted, report.host, report.path);

    const auto [response, error] = DownloadFileMethod(url, output, timeout, largest);
    // After a cancellation HttpRequestStarted has no HttpResponseArrived to match it, and
    // DownloadingFailed stays silent. DownloadBegin and DownloadComplete have both been raised by
    // then.
    if (response.failure == HttpFailure::Cancelled) return error;
    report.time = std::chrono::duration<double, std::milli>(Time::now() - started).count();
    Classify(response, report);
    Tell(HttpResponseArrived, report);
    if (error) {
        constexpr auto text =
            "[WebClientHelper.DownloadFileAsync] {0} when try webClient.DownloadFileTaskAsync(address:{1}, e: {2}.";
        RaiseDownloadingFailed(url, Format(text, *error, url, error->Message()));
    }
    return error;
}

WebClientHelper::Outcome WebClientHelper::DownloadFileMethod(Text url, Text output, double timeout, std::int64_t largest) {
    // The table and the progress handler share this object, so whoever got it from
    // DownloadingFiles can still read it after the entry is erased.
    const auto status = std::make_shared<DownloadStatus>();
    Tell(DownloadBegin, url);
    std::unique_lock held(lock);
    downloading[url] = status;
    // Released before the transfer, or DownloadingFiles would block until the download ends.
    held.unlock();

    auto lastReport = Time::now();
    const auto onProgress = [&](HttpProgress progress) {
        status->UpdateStatus(progress);
        // The status is updated on each call, but listeners are told only when more than 500 ms
        // have passed since the last report. With calls at 200, 400 and 600 ms the first report
        // comes at 600 ms; a file that is done sooner has none.
        if (Time::now() - lastReport <= progressInterval) return;
        lastReport = Time::now();
        ReportProgress(url, status);
    };
    const HttpResponse response = SendHttp({.url = url,
                                            .file = output,
                                            .largest = largest,
                                            .timeout = firstSeconds,
                                            .inactivityTimeout = timeout,
                                            .slowestPace = slowestPace,
                                            .proxy = WebProxyProvider(false).GetWebProxy(),
                                            .cancellation = cancellation,
                                            .onProgress = onProgress});

    const DownloadError error = ErrorOf(response, url, timeout);
    if (!error) status->ProgressPercentage = 100; // also if the server never told the size
    // The status is completed before the event is raised and the entry erased, so a listener to
    // DownloadComplete sees the final state.
    status->CompleteDownload(response.failure == HttpFailure::Inactivity || response.failure == HttpFailure::Cancelled, error);
    Tell(DownloadComplete, !error, url);
    // Locked again only after the event, because a listener may call DownloadingFiles and the
    // mutex is not recursive.
    held.lock();
    downloading.erase(url);
    return {response, error};
}

void WebClientHelper::ReportProgress(Text url, const Status& status) const {
    Tell(ProgressPercentage, url, status);
    common::Logger::Log(Format("downloaded {0} of {1} bytes. {2} % complete... for url={3}", status->ReceivedBytes.load(),
                               status->TotalBytes.load(), status->ProgressPercentage.load(), url));
}

std::map<std::string, WebClientHelper::Status> WebClientHelper::DownloadingFiles() const {
    const std::lock_guard held(lock);
    // The map is a copy, but its statuses are shared and go on changing while the transfers run.
    return downloading;
}

void WebClientHelper::RaiseDownloadingFailed(Text url, Text msg) const {
    Tell(DownloadingFailed, Json(Json::Members{{"url", url}, {"msg", msg}}));
}

bool WebClientHelper::IsStopping() const {
    return cancellation.Cancelled() || WorkersShouldStop();
}

}
