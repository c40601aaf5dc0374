// Downloads one file, and tells those who follow downloads: progress bars, network statistics, analytics.
#pragma once
#include "app/content/DownloadStatus.h"
#include "engine/flow/SharedEvent.h"
#include "engine/network/Http.h"
#include "engine/storage/Json.h"
#include <map>

namespace app {

// In bytes. What is read whole on the main thread, such as a configuration or a list, is a document.
inline constexpr std::int64_t largestDocument = 8 << 20, largestFile = 512 << 20;

struct HttpResponseReport {
    std::string host, path;
    double time = 0; // milliseconds
    HttpResult result = HttpResult::DEFAULT;
    std::optional<std::int64_t> statusCode;
    std::optional<std::string> errorBody;
};

// For any thread. The events are raised on the transfer's thread; their handlers must not wait for the main thread.
class WebClientHelper {
public:
    using Text = const std::string&;
    using Status = std::shared_ptr<const DownloadStatus>;

    engine::SharedEvent<Text> DownloadBegin;
    engine::SharedEvent<Text, const Status&> ProgressPercentage; // twice a second at most
    engine::SharedEvent<bool, Text> DownloadComplete;            // whether it succeeded
    engine::SharedEvent<Text, Text> HttpRequestStarted;          // host and path
    engine::SharedEvent<const HttpResponseReport&> HttpResponseArrived;
    engine::SharedEvent<const engine::Json&> DownloadingFailed; // {"url": …, "msg": …}

    // Blocks. Gives up when nothing has come for `timeout` seconds, or hardly anything for half a minute.
    // The output is replaced by a whole file, or left as it was.
    [[nodiscard]] DownloadError DownloadFile(Text url, Text output, double timeout, std::int64_t largest = largestFile);
    // The downloads under way, by their address as it was given.
    std::map<std::string, Status> DownloadingFiles() const;
    void RaiseDownloadingFailed(Text url, Text msg) const;

    // For the app's end: transfers give up, now and from now on, and that is not reported as a failure.
    void Stop() const { cancellation.Cancel(); }
    bool IsStopping() const;

private:
    struct Outcome {
        engine::HttpResponse response;
        DownloadError error;
    };
    Outcome DownloadFileMethod(Text url, Text output, double timeout, std::int64_t largest);
    void ReportProgress(Text url, const Status& status) const;

    engine::HttpCancellation cancellation;
    mutable std::mutex lock;
    std::map<std::string, Status> downloading;
};

}
