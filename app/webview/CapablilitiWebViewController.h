// Finds out what the device's web view cannot do: opens a packaged page out of sight, and passes on its one message.
#pragma once
#include "engine/storage/JsonRecord.h"
#include "engine/web/WebView.h"

namespace app {

struct WebviewCapabilities {
    std::string Message, UserAgent;
    std::vector<std::string> Unsupported;
    void Describe(engine::JsonMembers& members);
};

class CapablilitiWebViewController : public engine::Component {
public:
    static constexpr char CAPABILITY_INITED_FLAG[] = "CapabilitiesInited";
    static inline engine::Event<const WebviewCapabilities&> OnDataLoaded;

    void Settings(engine::SettingList& list) override;

    // Unless it has its answer from an earlier run, or is at work.
    void LoadWebViewOnce();
    engine::Task<> LoadWebView();
    void StopShowWebView();

private:
    void CallFromJS(const std::string& text);

    std::string directoryName; // of the package: holds "listing.txt", the files to copy into the storage
    std::string httpFileName;  // the page, in the storage
    engine::Ref<engine::WebView> webViewObject;
};

}
