// Hands a web or mail address to the desktop's own program for it. Main thread only.
#pragma once
#include "engine/base/Result.h"
#include "engine/flow/Event.h"
#include <functional>

namespace app::UrlOpener {

// Every other kind of address is refused: it could start a program, or show a file.
engine::Result<> Open(const std::string& url);
// With an address for which the desktop has no program; that may turn out a little later.
inline engine::Event<const std::string&> Unopened;

// Nothing is opened until somebody says how, so that no test starts a browser. The program sets OpenOnDesktop.
using Opener = std::function<engine::Result<>(const std::string& url)>;
void SetOpener(Opener opener);
engine::Result<> OpenOnDesktop(const std::string& url);

}
