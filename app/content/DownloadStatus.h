// How far one download is. Its transfer writes it, and any thread may read it.
#pragma once
#include "common/Exception.h"
#include "engine/base/Names.h"
#include <atomic>
#include <memory>

namespace engine {
struct HttpProgress;
}

namespace app {

NAMED_ENUM(HttpResult, DEFAULT, Success, HttpError, NetworkError, UnknownError);

// None after a success.
using DownloadError = std::optional<common::Exception>;

struct DownloadStatus {
    // For what is installed without a download.
    static std::shared_ptr<const DownloadStatus> InProgress();
    static std::shared_ptr<const DownloadStatus> Complete();

    // From 0 to 1.
    double Percentage() const { return ProgressPercentage / 100.0; }
    void UpdateStatus(const engine::HttpProgress& progress);
    void CompleteDownload(bool isCanceled, DownloadError exception);

    std::atomic<int> ProgressPercentage = 0;
    std::atomic<std::int64_t> TotalBytes = 0, ReceivedBytes = 0;
    std::atomic<bool> IsComplete = false, IsCanceled = false;
    DownloadError Exception; // to be read only once IsComplete is set
};

}
