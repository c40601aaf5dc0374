// Opens the support chat: upright, signed in as the parent, and with the same services as the app's own pages.
#pragma once
#include "app/ui/start/ISupportMessenger.h"
#include "app/webview/messenger/MiroskMessengerWebViewBase.h"
#include "engine/device/ScreenOrientation.h"

namespace app {

namespace MessengerContextProvider {
// The part of the chat's address that tells support where help was asked for.
std::string GetContext(const std::string& webModule);
}

class MiroskMessengerInitializer : public engine::Component, public ISupportMessenger {
public:
    static inline engine::Ref<MiroskMessengerInitializer> Instance;

    bool IgnoreContext = false;

    void Created() override;

    // Ends when the page has loaded, or will not.
    engine::Task<engine::Result<>> RunWebView(const std::string& context = "", engine::HttpHeaders headers = {});
    engine::Task<> Open(std::string webModule) override;
    bool IsOpen() const override { return view && view->IsVisible(); }
    bool IsInFront() const override { return view && view->IsInFront(); }
    bool WasJustClosed() const { return GetClock().realTime - closedAt < 10; }
    MiroskMessengerWebViewBase& View() const { return *view; }

private:
    std::string CodeToInject() const;
    void HandlePageMessage(const std::string& text);
    void Turn(engine::ScreenOrientation orientation) const;

    engine::Ref<MiroskMessengerWebViewBase> view;
    engine::ScreenOrientation orientationBefore{};
    double closedAt = -INFINITY;
};

}
