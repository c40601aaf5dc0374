/*
 * Collects events and user properties from any thread and hands them to every destination in turn.
 * Events always go into the queue, which Update empties once a frame. The user calls go through
 * OnMainThread, which runs them at once on the main thread after Init and queues them otherwise.
 * So a property set there can reach the destinations before an event logged earlier in the same
 * frame.
 */
#include "app/analytics/AnalyticsManager.h"
#include "app/analytics/RegexUtils.h"
#include "common/collections/DictUtils.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Guarded.h"
#include "engine/flow/Threads.h"

using namespace engine;
using namespace common;

namespace app {

AnalyticsManager::AnalyticsManager() {
    Instance = this;
}

AnalyticsManager::~AnalyticsManager() {
    // A newer hub may have taken Instance by now, and must keep it.
    if (Instance == this) Instance = nullptr;
}

void AnalyticsManager::Init(std::vector<AnalyticsSubManagerBase*> destinations) {
    subManagers = std::move(destinations);
    TellAll(&AnalyticsSubManagerBase::Ini);
    // Set last, so that a property which a destination sets while it starts is queued, and does
    // not reach others that have not started yet.
    initialized = true;
}

void AnalyticsManager::LogEvent(const std::string& eventName, const Parameters& parameters) {
    OnLogEvent.Raise(eventName, parameters);
    // The capture is written out to get a copy that can be changed: a plain capture of the const
    // reference would stay const even in a mutable lambda.
    Enqueue([this, eventName, parameters = parameters]() mutable {
        std::erase_if(parameters, [](const auto& one) { return one.second.IsNull(); });
        RegexUtils::TryToReplaceEmailOrPhoneFromDictValues(parameters);
        TellAll([&](AnalyticsSubManagerBase& one) { one.LogEvent(eventName, parameters); });
    });
}

void AnalyticsManager::Update() {
    if (!initialized) return;
    // What is logged meanwhile waits for the next frame: a destination that logs cannot keep this going.
    std::vector<Call> due;
    {
        // The lock covers only the swap. Threads can log while the destinations work, and a call
        // that logs in its turn can take the lock again.
        const std::lock_guard held(queueLock);
        due.swap(queue);
    }
    for (const Call& call : due) call();
}

void AnalyticsManager::SetupUser(const std::string& userId) {
    OnMainThread([this, userId] { TellAll([&](AnalyticsSubManagerBase& one) { one.SetupUser(userId); }); });
}

void AnalyticsManager::SetUserProperty(const std::string& name, Json value, bool isAB) {
    // The map of cached properties has no lock, so it is changed on the main thread alone. The
    // lambda copies the value before the next line moves it away.
    if (!isAB) OnMainThread([this, name, value] { CacheUserProperty(name, value); });
    SetUserProperties({{name, std::move(value)}});
}

void AnalyticsManager::CacheUserProperty(const std::string& name, Json value) {
    if (CheckWarning(name.empty(), "The name of a user property is empty")) return;
    DictUtils::SafeAdd(userProperties, name, std::move(value));
}

void AnalyticsManager::Change(PropertyKind kind, Parameters properties) {
    // Done on the calling thread, so the queue already holds the cleaned values.
    RegexUtils::TryToReplaceEmailOrPhoneFromDictValues(properties);
    OnMainThread([this, kind, properties = std::move(properties)] {
        TellAll([&](AnalyticsSubManagerBase& one) { one.SetUserProperties(kind, properties); });
    });
}

void AnalyticsManager::SetGuid(const std::string& guid) {
    // Unlike the user calls, this one does not wait for Init: a guid given earlier is dropped with
    // an error, so it has to come afterwards.
    if (!initialized) return DebugTarv::LogError(DebugTag::Client, "[AnalyticsManager.SetGuid] _subManagers is null!");
    TellAll([&](AnalyticsSubManagerBase& one) { one.SetGuid(guid); });
}

void AnalyticsManager::OnApplicationPause(bool paused) {
    // The first "not paused" is the app's start.
    if (!paused && std::exchange(focusOnStart, false)) return;
    TellAll([&](AnalyticsSubManagerBase& one) { one.Pause(paused); });
}

void AnalyticsManager::Enqueue(Call call) {
    const std::lock_guard held(queueLock);
    queue.push_back(std::move(call));
}

void AnalyticsManager::OnMainThread(Call call) {
    // Before Init there are no destinations yet, and a call run at once would reach nobody.
    if (initialized && IsMainThread()) call();
    else Enqueue(std::move(call));
}

void AnalyticsManager::TellAll(const std::function<void(AnalyticsSubManagerBase&)>& tell) const {
    // Guarded goes around each destination and not around the loop, to keep trouble in one from
    // the rest.
    for (AnalyticsSubManagerBase* one : subManagers) Guarded("an analytics destination", [&] { tell(*one); });
}

void AnalyticsEventsListenerDelegate::LogEvent(const std::string& eventName, const EventParameters& parameters) {
    AnalyticsManager* hub = AnalyticsManager::Instance;
    if (hub && hub->Initialized()) hub->LogEvent(eventName, parameters);
}

}
