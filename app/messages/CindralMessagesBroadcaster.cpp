/*
 * Keeps three lists of receivers and passes messages on to them. A send from another thread is
 * copied and posted, and the posted task calls Broadcast again, this time past the thread check.
 * AddOnce tidies a list before it adds to it, and TellEach works through a copy of it. The lists
 * have no lock, so the adding methods are for the main thread as well.
 */
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/accounts/timer/TimerInitializer.h"
#include "app/messages/InitializeRecord.h"
#include "engine/base/Guarded.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace app {

template <class Receiver> static void AddOnce(std::vector<Ref<Receiver>>& receivers, const Ref<Receiver>& one) {
    // Drops the empty Refs first. An empty one passed in is still added, but TellEach skips it and
    // the next AddOnce removes it.
    std::erase(receivers, Ref<Receiver>());
    if (std::ranges::find(receivers, one) == receivers.end()) receivers.push_back(one);
}

// Takes a copy, as a receiver may register another.
template <class Receiver, class Tell> static void TellEach(std::vector<Ref<Receiver>> receivers, Tell tell) {
    for (const Ref<Receiver>& one : receivers)
        if (one) Guarded("a broadcast failed", [&] { tell(*one); });
}

CindralMessagesBroadcaster& CindralMessagesBroadcaster::Instance() {
    static CindralMessagesBroadcaster only;
    return only;
}

void CindralMessagesBroadcaster::AddWebView(Ref<IWebView> view) {
    AddOnce(webViews, view);
}

void CindralMessagesBroadcaster::AddMessenger(Ref<IWebViewBase> view) {
    AddOnce(messengers, view);
}

void CindralMessagesBroadcaster::AddMessageHandler(Ref<IMessageHandler> handler) {
    AddOnce(messageHandlers, handler);
}

void CindralMessagesBroadcaster::Broadcast(const CindralMessage& message) {
    // The caller's message may be a temporary that is gone before the task runs, hence the clone.
    // Clone returns a MessageBase, so the cast brings its type back.
    if (!IsMainThread()) return Post([this, copy = message.Clone()] { Broadcast(*copy->As<CindralMessage>()); });
    TellEach(webViews, [&](IWebView& view) { view.SendCindralMsg(message); });
    TellEach(messengers, [&](IWebViewBase& view) { view.SendMsg(message.Serialize()); });
    TellEach(messageHandlers, [&](IMessageHandler& handler) { handler.HandleCindralMsg(message); });
}

void CindralMessagesBroadcaster::SendTimerTimerSet(const TimerData& data) {
    // This record travels as text inside the message's one field, so a receiver parses twice.
    const Json json(
        Json::Members{{"activities", ToJson(data.activities)}, {"progress", data.progress}, {"totalTime", data.totalTime}});
    Broadcast(TimerTimerSetMessage(json.Compact()));
}

bool CindralMessagesBroadcaster::ShouldPause() {
    return TimerInitializer::PlayIsOver() || !Engine::Current().Focused();
}

void CindralMessagesBroadcaster::BroadcastReinitializeMessage() {
    Broadcast(InitializeRecord::ForEverybody());
}

}
