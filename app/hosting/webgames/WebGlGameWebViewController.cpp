#include "app/hosting/webgames/WebGlGameWebViewController.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/messages/WebGameFileAudioPlayer.h"
#include "app/messages/services/SpecialServices.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"
#include "engine/network/Url.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// The page is told the account's token, so nobody on the way may be able to replace it.
std::optional<std::string> DevUrlOf(const std::string& gameId) {
    const Result<Url> url = Url::Parse(GameHelper::FindWebGlGame(gameId).value_or(GameData()).DevUrl.value_or(""));
    if (!url || !url->IsWeb()) return std::nullopt;
    if (url->scheme == "https" || url->IsLoopback() || AdminData::IS_DEV) return url->ToString();
    DebugTarv::LogWarning(DebugTag::Client,
                          "[WebGlGameWebViewController.Run] the developer's address is not safe: " + url->Origin());
    return std::nullopt;
}

// In radians a second. The device has no gyroscope; a developer turns it with the keys.
std::string RotationRate() {
    const Input& input = Engine::Current().Get<Input>();
    const auto rate = [&](Key up, Key down) { return AdminData::IS_DEV ? input.Pressed(up) - input.Pressed(down) : 0; };
    return Format("({0:F2}, {1:F2}, {2:F2})", rate(Key::Home, Key::End), 0, rate(Key::Left, Key::Right));
}

}

void WebGlGameWebViewController::Settings(SettingList& list) {
    WebViewBase::Settings(list);
    list("walker", walker);
}

void WebGlGameWebViewController::Run(GameSession launch, const std::string& version, std::string wrapperScript) {
    session = std::move(launch);
    wrapper = std::move(wrapperScript);
    gyroscope = GameParamsUtils::NeedsGyroscope(session.gameParams);
    paused = CindralMessagesBroadcaster::ShouldPause();
    url = DevUrlOf(session.gameId).value_or(WebGameUrlDefault);
    session.Announce(version);
    StartUp(session.gameId);
    WebGameRun.Raise(session.gameId);
}

MessageServices WebGlGameWebViewController::GetSpecialServices() {
    return {std::make_shared<WebGlGameServiceSpecial>(), std::make_shared<TileCatalogWebGlGameServiceSpecial>()};
}

// The child would be left alone there, past the parental gate. What has no origin, such as "about:blank", is not the game either.
void WebGlGameWebViewController::OnStarted(const std::string& address) {
    const auto own = engine::Url::Parse(Url().value_or("")), next = engine::Url::Parse(address);
    if (!own || (next && next->Origin() == own->Origin())) return;
    DebugTarv::LogWarning(DebugTag::Client, "[WebGlGameWebViewController.OnStarted] the game leaves for " +
                                                (next ? next->Origin() : address.substr(0, address.find(':'))));
    OnDied();
}

// An error page may have taken the game's place.
void WebGlGameWebViewController::OnError(const std::string& why) {
    WebViewBase::OnError(why);
    if (IsPageLoaded()) webViewObject->Evaluate(wrapper);
}

// Also when the game has reloaded itself, or gone on to another of its pages.
void WebGlGameWebViewController::OnLoaded(const std::string& address) {
    webViewObject->Evaluate(wrapper);
    WebViewBase::OnLoaded(address);
    if (paused) SendCindralMsg(PauseGameMessage(false)); // it could not hear that before
    else SetVisibility(true);
}

void WebGlGameWebViewController::SendCindralMsg(const CindralMessage& message) {
    WebViewBase::SendCindralMsg(message);
    const auto* pause = message.As<PauseGameMessage>();
    if (!pause) return;
    paused = !pause->active;
    SetVisibility(!paused && WebViewObjectLoaded);
    ResetMargins();
}

void WebGlGameWebViewController::Hide() {
    WebGameFileAudioPlayer::Instance().ClearAll();
    WebViewBase::Hide();
}

void WebGlGameWebViewController::Update() {
    WebViewBase::Update();
    if (webViewObject && backButton) webViewObject->onTop = backButton->Get<Rect>();
    // Behind the page nobody sees him, but an old computer would draw a fifth fewer pictures of it.
    if (walker) walker->speed = IsPageLoaded() && webViewObject->Visible() ? 0 : 1;
    if (gyroscope && IsPageLoaded())
        webViewObject->Evaluate("window.onCustomGyroscopeRotationRate && window.onCustomGyroscopeRotationRate" + RotationRate());
}

}
