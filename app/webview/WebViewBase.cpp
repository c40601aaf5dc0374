#include "app/webview/WebViewBase.h"
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/Loops.h"
#include "app/messages/WebGameFileAudioPlayer.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "common/log/Assert.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;

namespace app {

using Server = EmbeddedWebServerComponent;

std::string IncomingScript(const std::string& json) {
    return "CindralIncoming(" + Json(json).Compact() + ");";
}

void WebViewBase::Settings(SettingList& list) {
    list("url", url);
    list("topMargin", topMargin);
    list("inCanvasSubstrate", inCanvasSubstrate);
    list("root", root);
}

void WebViewBase::Created() {
    RestartContainer::Register(this);
    services = ServiceBase::CommonServices();
    InjectMessageHandlerServices(GetSpecialServices());
    CindralMessagesBroadcaster::Instance().AddWebView(this);
    BecomeAwake.Raise(*this);
}

// The page follows the screen's size by itself.
void WebViewBase::Update() {
    const bool now = Engine::Current().Get<Display>().keyboardHeight > 0;
    if (std::exchange(keyboardVisible, now) != now) ResetMargins();
}

void WebViewBase::Destroyed() {
    RestartContainer::UnRegister(this);
    ClosePage();
}

void WebViewBase::StartUp(std::string folder, std::string optionalQuery) {
    Assert::IsNotNullOrEmpty(folder, "a page needs a folder");
    ClosePage();
    path = std::move(folder);
    recentOptionalQueryArgs = std::move(optionalQuery);
    fileServer = std::make_shared<FileServer>(root, [view = Ref(*this)] {
        if (view) view->RestartWebView();
    });
    if (const Ref<Server> server = Server::Instance()) server->AddResource(Path(), fileServer);

    const bool remote = url.starts_with("http");
    const std::string page = remote ? url : Format("http://localhost:{0}/{1}/index.html", Port(), path);
    address = WebViewQueryStringHelper::UpdateUrlQueryString(page, path, recentOptionalQueryArgs);
    DebugTarv::Log(DebugTag::Client, "[WebViewBase.StartUp] Run on url: " + address);
    showing = Show(!remote && url != WebGameUrlDefault);
}

Task<> WebViewBase::Show(bool needsDownload) {
    shown = true;
    object->SetActive(true);
    ShowSubstrate(true);
    MakePage();
    if (needsDownload) {
        if (!co_await CallPrepareToShow()) {
            DebugTarv::LogWarning(DebugTag::Client, "[WebViewBase.Show] " + object->name + " canceled!");
            co_return;
        }
        const std::string version = ReadVersionFromManifest(ApplicationUtils::PersistentDataPath() + Path() + "/manifest.json");
        DebugTarv::Log(DebugTag::Client, SenderName() + ".RunWebView() version " + version);
    }

    WebRequest request{.url = Replace(address, " ", "%20")};
    if (const Ref<Server> server = Server::Instance(); server && address.starts_with(server->Origin() + "/")) {
        // Whoever has the port of a server that does not run is not to be shown, let alone given the key.
        if (!server->IsListening()) {
            co_await NextFrame();
            co_return OnDied();
        }
        request.cookies = {{Server::KeyCookie, server->key}};
    }
    webViewObject->Load(request);
    webViewObject->SetVisible(true);
    CrashlyticsEventsHandler::LogCheckpoint((path.empty() ? SenderName() : path) + "_Runned");
}

void WebViewBase::MakePage() {
    WebViewObjectLoaded = false;
    webViewObject = WebView::AddTo(object->Add(SenderName()));
    webViewObject->messageCame.Subscribe(*this, &WebViewBase::HandleWebViewMessage);
    webViewObject->loadStarted.Subscribe(*this, &WebViewBase::OnStarted);
    webViewObject->loaded.Subscribe(*this, &WebViewBase::OnLoaded);
    webViewObject->loadFailed.Subscribe(*this, &WebViewBase::OnError);
    webViewObject->died.Subscribe(*this, &WebViewBase::OnDied);
    ResetMargins();
}

void WebViewBase::ClosePage() {
    showing.Stop();
    if (webViewObject) webViewObject->object->Destroy();
    const auto served = std::exchange(fileServer, nullptr);
    if (const Ref<Server> server = Server::Instance(); server && served) server->RemoveResource(Path(), *served);
}

void WebViewBase::Hide() {
    HidingStarted.Raise();
    shown = false;
    ShowSubstrate(false);
    StopRoutines();
    ClosePage();
}

void WebViewBase::OnError(const std::string& why) {
    DebugTarv::LogWarning(DebugTag::Critical, "[WebViewBase.OnError] " + why);
    if (!WebViewObjectLoaded) OnDied(); // a page that never came has no way out of its own
}

void WebViewBase::OnDied() {
    DebugTarv::LogError(DebugTag::Critical, "[WebViewBase.OnDied] the page " + path + " is gone");
    WebGameFileAudioPlayer::Instance().ClearAll();
    Hide();
    if (GameIterator::Instance) Loops::Session().backButtonPressed();
}

void WebViewBase::Enable() {
    SetVisibility(true);
    ShowSubstrate(true);
}

void WebViewBase::Disable() {
    SetVisibility(false);
    ShowSubstrate(false);
}

void WebViewBase::SetVisibility(bool visible) {
    if (webViewObject) webViewObject->SetVisible(visible);
}

void WebViewBase::ShowSubstrate(bool active) {
    if (inCanvasSubstrate) inCanvasSubstrate->SetActive(active);
}

void WebViewBase::ResetMargins() {
    if (webViewObject) webViewObject->SetMargins({.top = topMargin});
}

void WebViewBase::HandleWebViewMessage(const std::string& text) {
    OfferToServices(services, *this, text, [view = Ref(*this), asker = webViewObject](const CindralMessage& answer) {
        if (view && asker) view->SendCindralMsg(answer);
    });
}

void WebViewBase::SendCindralMsg(const CindralMessage& message) {
    if (!webViewObject) return;
    DebugTarv::Log(DebugTag::Client, "[Messages] Cindral->" + SenderName() + ": " + message.ForLog());
    webViewObject->Evaluate(IncomingScript(message.Serialize()));
}

void WebViewBase::InjectMessageHandlerServices(const MessageServices& more) {
    services.insert(services.end(), more.begin(), more.end());
}

int WebViewBase::Port() const {
    return Server::Instance() ? Server::Instance()->Port() : Server::DefaultPort;
}

std::string WebViewBase::ReadVersionFromManifest(const std::string& file) const {
    const Result<std::string> text = ReadFile(file);
    const Result<Json> manifest = text ? Json::Parse(*text) : Failure{text.Why()};
    if (manifest) return (*manifest)["version"].AsText();
    DebugTarv::LogErrorFormat(DebugTag::Critical, "{0}.ReadVersionFromManifest exception: {1}", SenderName(), manifest.Why());
    return "";
}

}
