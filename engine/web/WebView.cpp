/*
 * Keeps the rules shared by whatever view the maker installs. Load notes the origin of its
 * address; scripts and messages then pass for that origin alone. Visibility joins the view's own
 * setting with the holds that StepAside gives out.
 */
#include "engine/web/WebView.h"
#include "engine/network/Url.h"
#include "engine/web/ScriptedWebView.h"

namespace engine {

static WebView::Maker installedMaker = nullptr;

WebView& WebView::AddTo(Object& object) {
    return installedMaker ? installedMaker(object) : object.Add<ScriptedWebView>();
}

void WebView::SetMaker(Maker maker) {
    installedMaker = maker;
}

std::shared_ptr<void> WebView::StepAside() {
    const auto holds = std::make_shared<std::vector<std::shared_ptr<int>>>();
    for (const Ref<WebView>& view : AllScenes().FindAllBelow<WebView>(Search::All)) holds->push_back(view->aside);
    return holds;
}

bool WebView::Visible() const {
    // The view itself is the one owner; each hold from StepAside adds another.
    return visible && aside.use_count() == 1;
}

void WebView::Load(const WebRequest& request) {
    ownOrigin = OriginOf(request.url);
    Navigate(request);
}

void WebView::Evaluate(const std::string& script) {
    if (!ownOrigin.empty()) Run(script, ownOrigin);
}

void WebView::SetVisible(bool now) {
    visible = now;
    Arrange();
}

void WebView::SetMargins(WebMargins now) {
    margins = now;
    Arrange();
}

void WebView::Receive(const std::string& origin, const std::string& text) const {
    // An address that cannot be parsed has an empty origin, and two empty ones would match.
    if (Alive() && !ownOrigin.empty() && origin == ownOrigin) messageCame.Raise(text);
}

std::string WebView::OriginOf(const std::string& url) {
    const auto parsed = Url::Parse(url);
    return parsed ? parsed->Origin() : "";
}

}
