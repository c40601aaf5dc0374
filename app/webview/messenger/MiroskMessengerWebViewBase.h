// The view of the support chat: a remote page under a bar of the app's. Each opening has a fresh page without a cache.
// The page gets the script and messages, and is heard, only if it came over https or from this machine.
#pragma once
#include "app/messages/CindralMessagesBroadcaster.h"
#include "engine/web/WebView.h"

namespace app {

class MiroskMessengerWebViewBase : public engine::Component, public IWebViewBase {
public:
    // Asked after every load, so that it holds the token of that moment.
    using Script = std::function<std::string()>;

    engine::Event<> ShowingStarted, OnShow, HidingStarted, OnHide;
    engine::Event<const std::string&> OnMessage, OnErrorMessage;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Ends when the first page has loaded or failed, or the view is hidden before that. An open chat stays as it is.
    engine::Task<engine::Result<>> Run(const std::string& url, Script codeToInject = {}, engine::HttpHeaders headers = {});
    void Hide();
    // Tells of it, and hides a page that has not loaded yet.
    void Fail(const std::string& why);
    bool IsVisible() const { return bool(webViewObject); }
    bool IsInFront() const { return webViewObject && webViewObject->Visible(); }
    void SetVisibility(bool visible);
    void SendMsg(const std::string& json) override;

private:
    void MakePage();
    void OnLoaded();
    void HideBecause(const std::string& why);

    engine::Ref<engine::Object> inCanvasSubstrate;
    float topMargin = 0; // in the units of the substrate's canvas

    engine::Ref<engine::WebView> webViewObject;
    engine::Completion<engine::Result<>> loading;
    std::shared_ptr<void> otherPagesAside;
    Script script;
    bool trusted = false;
};

}
