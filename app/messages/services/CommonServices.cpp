/*
 * Answers three groups of page messages: analytics, web game progress and the handshake. Each
 * handler tests the message's type, acts on it and returns true, or returns false so that the
 * caller knows it was not meant for it. Nothing is kept between calls; the host's slots are looked
 * up anew for each message.
 */
#include "app/messages/services/CommonServices.h"
#include "app/messages/InitializeRecord.h"
#include "app/messages/PageHost.h"
#include "app/messages/WebGameFileAudioPlayer.h"
#include "app/messages/WebViewAnalytic.h"

using namespace engine;

namespace app {

// In bytes, 1,048,576. A text of exactly this size still passes.
static constexpr std::size_t largestProgress = 1 << 20;

bool AnalyticsService::HandleWebViewMsg(IViewItem&, const MessageBase& message, const Reply&) {
    if (const auto* event = message.As<SendAnalyticsEventIncomingMessage>()) WebViewAnalytic::Send(event->eventName, event->data);
    else if (const auto* one = message.As<SetAnalyticsUserPropertyIncomingMessage>())
        WebViewAnalytic::SetUserProperty(one->propertyName, one->data);
    else if (const auto* several = message.As<SetAnalyticsUserPropertiesIncomingMessage>())
        for (const auto& [name, value] : several->properties) WebViewAnalytic::SetUserProperty(name, value);
    else return false;
    return true;
}

// A launch is claimed here as well as by the catalog service. This one stands earlier in the
// common list, so the old game's sounds end before the new game is chosen.
bool WebGlGameService::HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) {
    const PageHost::Games& games = PageHost::Current().games;
    const auto* save = message.As<SaveProgressIncomingMessage>();
    // Progress that is too large is answered with false at once and does not reach the host.
    if (save && save->progress.size() > largestProgress) reply(SavedProgressMessage(false));
    else if (save) games.SaveProgress(view, save->progress, reply);
    else if (message.Is<LoadProgressIncomingMessage>()) games.LoadProgress(view, reply);
    else if (message.Is<LaunchGameMessage>() || message.Is<ExitGameIncomingMessage>())
        WebGameFileAudioPlayer::Instance().ClearAll();
    else return false;
    return true;
}

bool LifecycleService::HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) {
    if (message.Is<LcJsReadyMessage>()) reply(InitializeRecord::For(view));
    else if (message.Is<LcInitializedMessage>()) reply(LcSetVisibleMessage());
    else return false;
    return true;
}

}
