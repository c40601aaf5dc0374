/*
 * Acts out page loads without a page: Navigate only notes the request, and the next Update, or a
 * test, raises the events of a load.
 */
#include "engine/web/ScriptedWebView.h"

namespace engine {

void ScriptedWebView::FollowLink(const std::string& url) {
    address = url;
    loadStarted.Raise(url);
    // Whoever hears loadStarted may end the view.
    if (Alive()) FinishLoading();
}

void ScriptedWebView::FinishLoading() {
    loading = false;
    loaded.Raise(address);
}

void ScriptedWebView::FailLoading(const std::string& why) {
    loading = false;
    loadFailed.Raise(why);
}

void ScriptedWebView::Update() {
    if (loading && loadsByItself) FollowLink(request.url);
}

void ScriptedWebView::Navigate(const WebRequest& wanted) {
    request = wanted;
    address = wanted.url;
    loading = true;
}

void ScriptedWebView::Run(const std::string& script, const std::string& origin) {
    if (OriginOf(address) == origin) scripts.push_back(script);
}

}
