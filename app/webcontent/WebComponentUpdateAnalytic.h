// The analytics records of one attempt to update a bundle.
#pragma once
#include "app/webcontent/BundleUpdateStrategy.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"

namespace app {

class IWebComponentContext;

// What an attempt has prepared. The names are also the "Method" of the records.
NAMED_ENUM(UpgradeMode, NoWay, Archive, FileByFile, ContentPrepared);

class WebComponentUpdateAnalytic {
public:
    // What is downloaded or installed.
    struct Load {
        UpgradeMode method;
        std::string reason;
        int filesCount;
        std::uint64_t size;
    };

    // With the event's name and its record.
    static inline engine::Event<const std::string&, const common::EventParameters&> Event;

    WebComponentUpdateAnalytic(const IWebComponentContext& context, UpgradeStrategy strategy);

    void StartDownloadingUpdate(const Load& load) const { Send("WebClientUpdateFilesStart", load); }
    void CompleteDownloadingUpdate(const Load& load) const { Send("WebClientUpdateFilesFinish", load); }
    void StartUpdating(const Load& load) const { Send("WebClientUpdateStart", load); }
    void FinishUpdating(const Load& load) const { Send("WebClientUpdateFinish", load); }
    void ErrorDoUpgrade(const std::string& errorMessage, const std::string& errorType) const;
    void NotEnoughStorage(std::uint64_t requiredBytes, const std::string& errorType) const;

private:
    void Send(const char* action, const Load& load) const;
    void Send(const char* action, const common::EventParameters& details) const;

    common::EventParameters commonParams;
};

}
