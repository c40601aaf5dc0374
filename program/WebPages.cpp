/*
 * Puts off loading webkit.so, sought beside the running program, until a view is first made; if
 * that fails, a fault is logged and a DeadWebView stands in.
 */
#include "program/WebPages.h"
#include "engine/base/Log.h"
#include "engine/web/DeadWebView.h"
#include <dlfcn.h>

using namespace engine;

namespace program {

// What the module installs takes its place.
static WebView& MakeFirst(Object& object) {
    const auto file = std::filesystem::read_symlink("/proc/self/exe").replace_filename("webkit.so");
    // RTLD_NOW makes an unresolved function fail here, where there is a fallback, and not at some
    // later call.
    void* module = dlopen(file.c_str(), RTLD_NOW);
    void* install = module ? dlsym(module, "InstallWebKit") : nullptr;
    if (!install) {
        Log(LogLevel::Fault, std::string("no page can be shown: ") + dlerror());
        return object.Add<DeadWebView>();
    }
    reinterpret_cast<void (*)()>(install)();
    return WebView::AddTo(object);
}

void ShowPagesWithWebKit() {
    WebView::SetMaker(MakeFirst);
}

}
