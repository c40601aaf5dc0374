// For tests: plays the page in a scripted web view.
#pragma once
#include "app/messages/Messages.h"
#include "engine/web/ScriptedWebView.h"

namespace app {

class TestPage {
public:
    // The page that is shown somewhere, if any.
    TestPage() : view(engine::AllScenes().FindBelow<engine::ScriptedWebView>()) {}
    explicit operator bool() const { return bool(view); }

    void Send(const MessageBase& message) const { view->Send(message.Serialize()); }
    // What the app has sent it, in order; all of it, or the messages of one id.
    std::vector<engine::Json> Heard(std::string_view id = "") const {
        constexpr std::string_view call = "CindralIncoming(";
        std::vector<engine::Json> heard;
        for (const std::string& script : view->scripts) {
            if (!script.starts_with(call)) continue;
            const engine::Json text = *engine::Json::Parse(script.substr(call.size(), script.size() - call.size() - 2));
            const engine::Json message = *engine::Json::Parse(text.AsText());
            if (id.empty() || message["m"].AsText() == id) heard.push_back(message);
        }
        return heard;
    }

    engine::Ref<engine::ScriptedWebView> view;
};

}
