// The web view of runs without a display. It shows and fetches nothing: it keeps what it is asked, and a test plays the page.
#pragma once
#include "engine/web/WebView.h"

namespace engine {

class ScriptedWebView : public WebView {
public:
    // Unless a test has said otherwise by then, a load succeeds in the next frame.
    bool loadsByItself = true;
    WebRequest request;
    std::vector<std::string> scripts; // those that ran

    // What the page does.
    void Send(const std::string& text) { Receive(OriginOf(address), text); }
    void FollowLink(const std::string& url);
    void FinishLoading();
    void FailLoading(const std::string& why);

    void Update() override;

private:
    void Navigate(const WebRequest& wanted) override;
    void Run(const std::string& script, const std::string& origin) override;

    std::string address;
    bool loading = false;
};

}
