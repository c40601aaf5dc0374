// Stands where no page can be shown, and dies in its first frame.
#pragma once
#include "engine/web/WebView.h"

namespace engine {

class DeadWebView : public WebView {
public:
    void Update() override {
        SetEnabled(false);
        died.Raise();
    }

private:
    void Navigate(const WebRequest&) override {}
    void Run(const std::string&, const std::string&) override {}
};

}
