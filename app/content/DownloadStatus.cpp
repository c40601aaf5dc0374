/*
 * Fills in a download's status as its transfer advances and ends.
 */
#include "app/content/DownloadStatus.h"
#include "engine/network/Http.h"

namespace app {

std::shared_ptr<const DownloadStatus> DownloadStatus::InProgress() {
    const auto status = std::make_shared<DownloadStatus>();
    status->ProgressPercentage = 50;
    return status;
}

std::shared_ptr<const DownloadStatus> DownloadStatus::Complete() {
    const auto status = std::make_shared<DownloadStatus>();
    status->ProgressPercentage = 100;
    status->IsComplete = true;
    return status;
}

void DownloadStatus::UpdateStatus(const engine::HttpProgress& progress) {
    TotalBytes = progress.total;
    ReceivedBytes = progress.received;
    // 5 of 10 bytes give 50; dividing first would give 0. Without a known total it stays 0.
    ProgressPercentage = progress.total > 0 ? int(progress.received * 100 / progress.total) : 0;
}

void DownloadStatus::CompleteDownload(bool isCanceled, DownloadError exception) {
    Exception = std::move(exception);
    IsCanceled = isCanceled;
    // Set last, so that whoever sees it also sees the exception written before.
    IsComplete = true;
}

}
