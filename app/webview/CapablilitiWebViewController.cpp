/*
 * Copies a packaged page into the storage, opens it in a web view of one pixel and waits for the
 * page to call back with JSON. A message that can be read is raised as OnDataLoaded and sets a
 * flag in the preferences, which keeps LoadWebViewOnce from asking again in later runs.
 * StopShowWebView ends the attempt at any stage.
 */
#include "app/webview/CapablilitiWebViewController.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/network/Url.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace common;

namespace app {

void WebviewCapabilities::Describe(JsonMembers& members) {
    members("message", Message);
    members("unsupported", Unsupported);
    members("userAgent", UserAgent);
}

void CapablilitiWebViewController::Settings(SettingList& list) {
    list("directoryName", directoryName);
    list("httpFileName", httpFileName);
}

void CapablilitiWebViewController::LoadWebViewOnce() {
    if (!webViewObject && !Preferences::GetInt(CAPABILITY_INITED_FLAG)) LoadWebView();
}

Task<> CapablilitiWebViewController::LoadWebView() {
    // LoadWebView can be called directly, so an earlier attempt and its view must go before a new
    // one starts.
    StopShowWebView();
    webViewObject = WebView::AddTo(object->Add("Capability_WebViewObject"));
    webViewObject->messageCame.Subscribe(*this, &CapablilitiWebViewController::CallFromJS);
    webViewObject->died.Subscribe(*this, &CapablilitiWebViewController::StopShowWebView);
    webViewObject->loaded.Subscribe(*this, [](const std::string& address) {
        DebugTarv::Log(DebugTag::Client, Format("=-=-=-=-=-=-=-= CallOnLoaded[{0}]", address));
    });
    const Vector screen = Engine::Current().screenSize;
    // On a screen of 1080 by 1920 the margins are 1079 and 1919, which leaves one pixel in the
    // corner.
    webViewObject->SetMargins({.right = int(screen.x) - 1, .bottom = int(screen.y) - 1});

    const std::string package = ApplicationUtils::StreamingAssetsPath() + "/",
                      storage = ApplicationUtils::PersistentDataPath() + "/";
    const auto listing = co_await SystemUtils::TryReadFileTextAsync(package + directoryName + "/listing.txt");
    // Without a listing nothing is copied, and the page is loaded from what the storage already
    // holds. A file that fails to copy does not stop the others.
    for (const std::string& line : Split(listing.value_or(""), "\n")) {
        const std::string file = Trim(line);
        if (!file.empty() && co_await SystemUtils::CopyFileAsync(package + file, storage + file))
            DebugTarv::Log(DebugTag::Client, "Complete Write bytes: " + storage + file);
    }
    webViewObject->Load({Url::OfFile(storage + httpFileName).ToString()});
}

void CapablilitiWebViewController::StopShowWebView() {
    // Ends a LoadWebView that is still copying, which would otherwise go on to load into a
    // destroyed view.
    EndWaitingTasks();
    if (webViewObject) webViewObject->object->Destroy();
}

void CapablilitiWebViewController::CallFromJS(const std::string& text) {
    DebugTarv::Log(DebugTag::Client, Format("-----------CallFromJS[{0}]", text));
    StopShowWebView();
    try {
        OnDataLoaded.Raise(*FromJsonText<WebviewCapabilities>(text));
        // Set last, so that after a message that cannot be read LoadWebViewOnce tries again.
        Preferences::SetInt(CAPABILITY_INITED_FLAG, 1);
    } catch (const std::exception&) {
        DebugTarv::LogError(DebugTag::Critical,
                            "[CapablilitiWebViewController.CallFromJS] deserialize to WebviewCapabilities exception. msg = " +
                                text);
    }
}

}
