/*
 * Ties the app loop to the running scene: creation wires up the dispatcher and the steps, the
 * start sends the first messages, and each frame ticks the services. Each change of the loop's
 * state passes through one handler, which feeds the history, the crash log and the analytics.
 */
#include "app/root/AppManager.h"
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/loop/AppAnalytics.h"
#include "app/root/steps/Steps.h"
#include "app/texts/LocalizationSystem.h"
#include "common/runtime/FrameManager.h"

using namespace engine;

namespace app {

void AppManager::Created() {
    // Must come before ConnectSteps, because On() stores its executors in this dispatcher.
    dispatcher.emplace(*this, services->loop);
    services->content.known.clock = [this] { return GetClock().realTime; };
    services->loop.StateChanged.Subscribe(*this, &AppManager::HandleAppStateChanged);
    ConnectSteps(*this);
}

void AppManager::Started() {
    // The state the loop begins in is no change and raises no event, so it is recorded by hand,
    // with the same model as before and after.
    HandleAppStateChanged(services->loop.Model(), services->loop.Model(), Msg::none());
    // Play time may be over, or start-up fail, and say so before it comes to these.
    msgs().updateLanguage(services->options.language);
    LocalizationSystem::LoadExistingText(services->options.language);
    msgs().initializeSecrets();
}

void AppManager::Update() {
    // Whatever time the app is away lies between two frames.
    const double now = GetClock().realTime;
    // exchange stores the new time and returns the old one, so the difference is the length of the
    // gap since the last frame, in seconds.
    if (now - std::exchange(latestFrame, now) >= AppSettings::SUSPEND_MINUTES_TO_RESTART * 60) {
        services->signIn.StopPlayingAsGuest(); // the outage may be over
        StartRestartGame();
    }
    common::FrameManager::Update();
    if (services->backend) services->backend->Update();
    services->networking.Update();
}

void AppManager::FocusChanged(bool focused) {
    if (focused && global().RestartOnGetFocus) StartRestartGame();
}

void AppManager::Quitting() {
    services->content.known.StartIsCutShort();
}

void AppManager::HandleAppStateChanged(const AppModel& before, const AppModel& after, const Msg& msg) {
    history.push_back({after, msg});
    CrashlyticsEventsHandler::LogCheckpoint(after.Name());
    AppAnalytics::OnStateChanged(before, after, msg);
}

}
