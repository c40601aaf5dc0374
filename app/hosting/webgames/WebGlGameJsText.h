// The wrapper: a script that runs in every web game's page. It is a bundle like any other, and is read once for each start.
#pragma once
#include "engine/flow/Task.h"

namespace app {

struct WebContent;

class WebGlGameJsText : public engine::Owner {
public:
    explicit WebGlGameJsText(WebContent& webContent) : webContent(webContent) {}

    // Waits until the packaged wrapper has been unpacked, whenever that is asked for.
    engine::Task<> LoadWrapperContent();
    // For a page that is about to open: a link can start one before start-up has come to that.
    engine::Task<> Require();

    std::string JsText;

private:
    WebContent& webContent;
};

}
