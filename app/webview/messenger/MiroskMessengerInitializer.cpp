/*
 * Shows the messenger's page and carries messages between it and the app's services. Created ties
 * the view's events to this object, RunWebView builds the address and starts the view, and Open
 * waits for that while watching the network. The orientation noted before showing is restored when
 * the view starts to hide. The page's messages go to the common services, and their answers return
 * through the same view.
 */
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "app/accounts/MiroskManager.h"
#include "app/accounts/timer/TimerInitializer.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/messages/services/ServiceBase.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/records/AppSettings.h"
#include "app/ui/screens/UIManager.h"
#include "common/log/DebugTarv.h"
#include "engine/device/Display.h"
#include "engine/network/Url.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

struct MessengerViewItem : IViewItem {
    std::string SenderName() const override { return "MiroskMessengerInitializer"; }
};

// Harmless between quotes of any kind.
std::string EscapedForScript(const std::string& text) {
    const std::string json = Json(text).Compact();
    // Writing the text as JSON escapes double quotes, backslashes and line breaks, and the outer
    // quotes are then cut off.
    std::string escaped = json.substr(1, json.size() - 2);
    // These marks come after the JSON step, which would otherwise double their backslashes: a'b
    // becomes a\'b. The "$" matters between backquotes, where it can start an expression.
    for (const char* mark : {"'", "`", "$"}) escaped = Replace(escaped, mark, std::string("\\") + mark);
    return escaped;
}

}

std::string MessengerContextProvider::GetContext(const std::string& webModule) {
    // The JSON is encoded as a whole, so its quotes and braces do not break the address.
    return "context=" +
           PercentEncode(Json(Json::Members{{"web_module", webModule}, {"store", NameOf(AppUtils::Store)}}).Compact());
}

void MiroskMessengerInitializer::Created() {
    Instance = this;
    view = object->Get<MiroskMessengerWebViewBase>();
    view->OnMessage.Subscribe(*this, &MiroskMessengerInitializer::HandlePageMessage);
    view->ShowingStarted.Subscribe(*this, [this] { Turn(ScreenOrientation::Portrait); });
    // Turns back as soon as hiding starts, and notes the moment in real time.
    view->HidingStarted.Subscribe(*this, [this] {
        Turn(orientationBefore);
        closedAt = GetClock().realTime;
    });
}

Task<Result<>> MiroskMessengerInitializer::RunWebView(const std::string& context, HttpHeaders headers) {
    // Refuses with a ready failure, not a throw, so the caller handles it like a page that did not
    // load.
    if (TimerInitializer::PlayIsOver()) return Ready<Result<>>(Failure{"play time is over"});
    // Noted only while closed. A second run over an open messenger would otherwise store its
    // portrait, and hiding would not turn the screen back.
    if (!IsOpen()) orientationBefore = Engine::Current().Get<Display>().Orientation();
    std::string url = Replace(Loops::Config()->Client.MessengerConfig().Url.value_or(""), "{0}", "prod");
    // A page may have chosen the context, and must not make another host of the address with it.
    if (!url.empty() && !IgnoreContext) url += "&" + PercentEncode(context, "%&=+");
    // Passed as a function, so the token is read when the view asks for the code, not when the run
    // begins.
    return view->Run(
        url, [this] { return CodeToInject(); }, std::move(headers));
}

Task<> MiroskMessengerInitializer::Open(std::string webModule) {
    bool failed = false; // rather than closed by the parent, who grew tired of waiting
    // Held in a variable so that it listens for the whole wait. It sets a local of this coroutine,
    // so it must not outlast it.
    const Subscription failing = view->OnErrorMessage.Subscribe([&](const std::string&) { failed = true; });
    const Task<Result<>> opening = RunWebView(webModule.empty() ? "" : MessengerContextProvider::GetContext(webModule));
    for (; !opening.Done(); co_await NextFrame()) {
        // A silent one would keep the page loading for minutes.
        const ConnectionStatusManager* connection = PageHost::Current().connection;
        // Checked on each frame until the opening is done. The loop does not leave here but waits
        // for the view to end the opening.
        if (connection && connection->LatestProbeFailed()) view->Fail("the network is gone");
    }
    const Result<> opened = opening.Answer();
    if (opened) co_return;
    DebugTarv::LogWarning(DebugTag::Critical, "[MiroskMessengerInitializer.Open] " + opened.Why());
    // Both a failure and a closing by the parent arrive here and are logged, but Unreachable is
    // raised only if the view reported an error.
    if (failed) Unreachable.Raise();
}

std::string MiroskMessengerInitializer::CodeToInject() const {
    // Without a manager or a token the placeholder becomes empty and the code is still injected.
    const std::string token = MiroskManager::Instance ? MiroskManager::Instance->AuthToken() : "";
    const std::string code = GetScope().resources.Text("MessengerCodeToInject").value_or("");
    return Replace(code, "{0}", token.empty() ? "" : EscapedForScript("OAuth " + token));
}

void MiroskMessengerInitializer::HandlePageMessage(const std::string& text) {
    const auto message = MessageBase::Deserialize(text);
    if (!message) return;
    // Closing is dealt with here, before the services are offered anything.
    if (message->Is<SystemCloseWvMessage>()) return view->Hide();
    MessengerViewItem sender;
    // Captures the view itself and tests it at each answer, since a service may reply when the
    // view is gone. The log gets ForLog, not the text that was sent.
    OfferToServices(ServiceBase::CommonServices(), sender, *message, [view = view](const CindralMessage& answer) {
        if (view) view->SendMsg(answer.Serialize());
        DebugTarv::Log(DebugTag::Client, "[Messages] Cindral->MiroskMessengerInitializer: " + answer.ForLog());
    });
}

void MiroskMessengerInitializer::Turn(ScreenOrientation orientation) const {
    // The UIManager goes first when there is one, and the display is asked directly only without
    // it.
    if (UIManager::Instance) UIManager::Instance->ForceRotateScreen(orientation);
    else Engine::Current().Get<Display>().Request(orientation);
}

}
