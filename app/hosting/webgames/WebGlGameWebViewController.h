// The view in which a web game runs. Its page shows only once it has loaded, and gives way to the app's screens during a pause.
#pragma once
#include "app/hosting/GameSession.h"
#include "app/webview/WebViewBase.h"
#include "engine/figures/Figure.h"

namespace app {

class WebGlGameWebViewController : public WebViewBase, public IRunsGame {
public:
    // With the game's id.
    static inline engine::Event<const std::string&> WebGameRun;

    // The wrapper is a script for the page. It must bear being run twice.
    void Run(GameSession session, const std::string& version, std::string wrapper);
    // A rectangle of the app's that lies over the page: the child's way back, whatever the page does.
    void KeepOnTop(engine::Ref<engine::Object> button) { backButton = std::move(button); }
    bool IsPageLoaded() const { return webViewObject && WebViewObjectLoaded; }

    void Settings(engine::SettingList& list) override;
    GameSession& Session() override { return session; }
    std::string GetConfigUrl() const override { return session.ResolvedConfigUrl(); }
    void SendCindralMsg(const CindralMessage& message) override;
    void Hide() override;
    void Update() override;

private:
    MessageServices GetSpecialServices() override;
    void OnStarted(const std::string& address) override;
    void OnLoaded(const std::string& address) override;
    void OnError(const std::string& why) override;

    GameSession session;
    std::string wrapper;
    engine::Ref<engine::Object> backButton;
    engine::Ref<engine::Figure> walker; // keeps the child company until the page is there
    bool gyroscope = false, paused = false;
};

}
