// What every view of one of the app's pages is built on: it has the page's folder served, shows the page, and carries messages
// between it and the services. Each start makes a new page, which hears nothing that was meant for the one before.
#pragma once
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/messages/services/ServiceBase.h"
#include "app/webserver/FileServer.h"
#include "common/runtime/RestartContainer.h"
#include "engine/web/WebView.h"

namespace app {

// The call of the page's CindralIncoming with this message.
std::string IncomingScript(const std::string& json);

class WebViewBase : public engine::Component, public IWebView, public IViewItem, public common::IRestartable {
public:
    static constexpr char WebGameUrlDefault[] = "[webgame]";
    static inline engine::Event<WebViewBase&> BecomeAwake;
    engine::Event<> HidingStarted;

    // A view that overrides one of these calls it too.
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void Destroyed() override;

    // Shows the page in this folder of the storage, in place of the one that it shows.
    void StartUp(std::string path, std::string optionalQuery = "");
    void StartRecent() { StartUp(path, recentOptionalQueryArgs); }
    void RestartWebView() { StartUp(path); }
    void Hide() override;
    void Restart() override { Hide(); }
    // These two keep the page running.
    void Enable() override;
    void Disable() override;
    void SetVisibility(bool visible);
    bool IsVisible() const { return shown; }

    // Dropped while there is no page.
    void SendCindralMsg(const CindralMessage& message) override;
    void InjectMessageHandlerServices(const MessageServices& more);

    std::optional<std::string> Url() const override { return address; }
    int Port() const override;
    std::string Path() const { return "/" + path; }
    // Empty if the file names none.
    std::string ReadVersionFromManifest(const std::string& file) const;

protected:
    virtual MessageServices GetSpecialServices() { return {}; }
    // For a local page that is no web game. The page is loaded if this runs to its end.
    virtual engine::Task<> CallPrepareToShow() { return engine::Ready(); }
    virtual void OnStarted(const std::string& /*address*/) {}
    virtual void OnLoaded(const std::string& /*address*/) { WebViewObjectLoaded = true; }
    virtual void OnError(const std::string& why);
    // Hides the view, and leaves the game.
    virtual void OnDied();
    void ResetMargins();

    // Settings. The address is WebGameUrlDefault, one that begins with "http", or anything else for a page to be prepared.
    std::string url = WebGameUrlDefault;
    int topMargin = 0;
    engine::Ref<engine::Object> inCanvasSubstrate; // active while the page is shown
    FileServerRootType root = FileServerRootType::Persistent;

    engine::Ref<engine::WebView> webViewObject;
    bool WebViewObjectLoaded = false;

private:
    engine::Task<> Show(bool needsDownload);
    void MakePage();
    void ClosePage();
    void HandleWebViewMessage(const std::string& text);
    void ShowSubstrate(bool active);

    MessageServices services;
    std::shared_ptr<const FileServer> fileServer;
    std::string path, address, recentOptionalQueryArgs;
    engine::Task<> showing;
    bool shown = false, keyboardVisible = false;
};

}
