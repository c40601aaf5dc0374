/*
 * Turns each analytics call into one compact JSON object and adds it to a local log, with Write as
 * the one way into the file.
 */
#include "app/analytics/AnalyticsFile.h"
#include "engine/base/DateTime.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace app {

std::filesystem::path AnalyticsFile::Path() {
    return DataFolder() / "logs/analytics.jsonl";
}

void AnalyticsFile::ReportEvent(const std::string& eventName, const common::EventParameters& parameters) {
    // Without parameters the "params" key is missing, not empty.
    if (parameters.empty()) Write({{"event", eventName}});
    else Write({{"event", eventName}, {"params", parameters}});
}

void AnalyticsFile::ReportUserProfile(const common::EventParameters& attributes) {
    Write({{"profile", attributes}});
}

void AnalyticsFile::SetUserId(const std::string& userId) {
    Write({{"userId", userId}});
}

void AnalyticsFile::Write(Json::Members line) {
    // Put in front, so that every line begins with its time, in UTC.
    line.emplace(line.begin(), "time", DateTime::UtcNow().ToIso());
    // A failure is not logged: that line would come back as an event.
    file.Add(Json(std::move(line)).Compact());
}

}
