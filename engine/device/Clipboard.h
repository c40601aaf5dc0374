// What was copied last. With a window, other programs can paste it.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {

class Clipboard : public System {
public:
    using System::System;

    const std::string& Text() const { return text; }
    void Copy(std::string what) {
        text = std::move(what);
        if (share) share(text);
    }
    std::function<void(const std::string&)> share; // set by a window

private:
    std::string text;
};

}
