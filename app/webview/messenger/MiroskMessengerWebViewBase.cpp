/*
 * Runs the chat one opening at a time. Run starts a load and hands out a completion, and the
 * page's events, wired in MakePage, settle it: OnLoaded with success, HideBecause with a failure.
 * webViewObject doubles as the open flag: MakePage sets it, HideBecause clears it, and Update,
 * SetVisibility and SendMsg test it before they touch the page. After the first load an error is
 * reported but leaves the chat open.
 */
#include "app/webview/messenger/MiroskMessengerWebViewBase.h"
#include "app/webview/WebViewBase.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void MiroskMessengerWebViewBase::Settings(SettingList& list) {
    list("inCanvasSubstrate", inCanvasSubstrate);
    list("topMargin", topMargin);
    list.Operation("Hide", [this] { Hide(); });
}

void MiroskMessengerWebViewBase::Created() {
    CindralMessagesBroadcaster::Instance().AddMessenger(this);
}

void MiroskMessengerWebViewBase::Update() {
    if (!webViewObject) return;
    const float scale = inCanvasSubstrate ? inCanvasSubstrate->WorldScale().y : 1;
    // The page takes whole numbers while topMargin is in canvas units: 50 at a world scale of 1.5
    // becomes 75.
    webViewObject->SetMargins({.top = int(std::round(topMargin * scale))});
    if (inCanvasSubstrate) inCanvasSubstrate->SetActive(IsInFront()); // or it would hide what the page gives way to
}

Task<Result<>> MiroskMessengerWebViewBase::Run(const std::string& url, Script codeToInject, HttpHeaders headers) {
    if (url.empty()) {
        constexpr char why[] = "You try to run web view with empty url, this is not allowed";
        LogError(why);
        return Ready<Result<>>(Failure{why});
    }
    if (IsVisible()) return loading;
    // A copy for the caller, because a handler of the events below may hide the chat and open it
    // anew, which replaces loading.
    const Completion<Result<>> outcome = loading = {};
    const std::string address = Replace(url, " ", "%20");
    const auto parsed = engine::Url::Parse(address);
    trusted = parsed && (parsed->scheme == "https" || parsed->IsLoopback());
    script = std::move(codeToInject);

    ShowingStarted.Raise();
    otherPagesAside = WebView::StepAside();
    MakePage();
    webViewObject->Load({address, std::move(headers)});
    if (inCanvasSubstrate) inCanvasSubstrate->SetActive(true);
    OnShow.Raise();
    return outcome;
}

void MiroskMessengerWebViewBase::MakePage() {
    // In an object of its own: what a parent refuses holds for one opening (page_api::Visit).
    webViewObject = WebView::AddTo(object->Add("Opening").Add("MiroskMessengerWebViewBase"));
    webViewObject->SetVisible(true);
    webViewObject->loaded.Subscribe(*this, [this](const std::string&) { OnLoaded(); });
    webViewObject->loadFailed.Subscribe(*this, &MiroskMessengerWebViewBase::Fail);
    webViewObject->died.Subscribe(*this, [this] { HideBecause("The page's process has ended"); });
    webViewObject->loadStarted.Subscribe(*this, [this](const std::string& address) {
        if (Contains(address, "close_current_webview")) Hide();
    });
    webViewObject->messageCame.Subscribe(*this, [this](const std::string& text) {
        if (trusted) OnMessage.Raise(text);
    });
}

void MiroskMessengerWebViewBase::OnLoaded() {
    if (const std::string code = trusted && script ? script() : ""; !IsBlank(code)) webViewObject->Evaluate(code);
    loading.Complete();
}

void MiroskMessengerWebViewBase::Fail(const std::string& why) {
    if (why.empty()) return;
    OnErrorMessage.Raise(why);
    if (!loading.Done()) HideBecause(why);
}

void MiroskMessengerWebViewBase::Hide() {
    HideBecause("The messenger was closed before it had loaded");
}

void MiroskMessengerWebViewBase::HideBecause(const std::string& why) {
    if (!IsVisible()) return;
    // Kept before the events go out: a handler of OnHide may call Run, and the failure must still
    // go to the opening that ended.
    const Completion<Result<>> outcome = loading;
    // The field is empty before the destruction begins, so a Hide called from there returns at
    // once. The parent is the object named Opening that MakePage added for this page.
    std::exchange(webViewObject, nullptr)->object->Parent()->Destroy();
    otherPagesAside.reset();
    HidingStarted.Raise();
    if (inCanvasSubstrate) inCanvasSubstrate->SetActive(false);
    OnHide.Raise();
    outcome.Complete(Failure{why});
}

void MiroskMessengerWebViewBase::SetVisibility(bool visible) {
    // Does not end the opening: IsVisible stays true while IsInFront follows the page.
    if (webViewObject) webViewObject->SetVisible(visible);
}

void MiroskMessengerWebViewBase::SendMsg(const std::string& json) {
    if (webViewObject && trusted) webViewObject->Evaluate(IncomingScript(json));
}

}
