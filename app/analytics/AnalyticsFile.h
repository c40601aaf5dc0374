// The analytics services as the destinations see them, and their stand-in on a desktop: a file with one JSON line a call.
#pragma once
#include "common/files/LineLog.h"
#include "common/services/IAnalyticsDelegate.h"

namespace app {

// No call waits for delivery.
class IAnalyticsSdk {
public:
    virtual ~IAnalyticsSdk() = default;
    virtual void Activate(const std::string& apiKey) = 0;
    virtual void ReportEvent(const std::string& eventName, const common::EventParameters& parameters) = 0;
    // Texts, numbers and flags.
    virtual void ReportUserProfile(const common::EventParameters& attributes) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
};

class AnalyticsFile : public IAnalyticsSdk {
public:
    // logs/analytics.jsonl in the data folder.
    static std::filesystem::path Path();

    void Activate(const std::string&) override {}
    void ReportEvent(const std::string& eventName, const common::EventParameters& parameters) override;
    void ReportUserProfile(const common::EventParameters& attributes) override;
    void SetUserId(const std::string& userId) override;

private:
    void Write(engine::Json::Members line);

    common::LineLog file{Path()};
};

}
