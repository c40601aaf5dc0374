/*
 * Shows the splash and lets start-up know when its time is over. ShowStartScreen sets up the
 * splash, waits a fixed time and then sets the flag that AnimationFinished returns. A press on the
 * help button comes back through a callback to ShowMessenger, which runs beside that wait as a
 * task of its own.
 */
#include "app/ui/start/StartScreenController.h"
#include "app/records/AppSettings.h"
#include "app/ui/start/ISupportMessenger.h"
#include "app/ui/start/LoadingSceneAnimationsController.h"
#include "app/ui/start/SupportController.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Scope.h"
#include "engine/sound/AudioSource.h"

using namespace engine;
using namespace common;

namespace app {

static void PlayJingle(Object& on, Language language) {
    AudioSource& source = on.GetOrAdd<AudioSource>();
    source.clip =
        AudioClip::Load(on.GetScope().resources, language == Language::Rus ? "StartScreen/jingle-ru" : "StartScreen/jingle-en");
    source.PlayDelayed(AppSettings::JINGLE_DELAY / 1000.f);
}

// Start-up waits for it: the catalog would turn the device, and play, under the chat.
static Task<> VisitAndReport(UIWindowManager& windows) {
    SupportController::MessengerOpened.Raise();
    co_await VisitSupportOverWindows(windows, "splash-screen");
    SupportController::MessengerClosed.Raise();
}

StartScreenController::StartScreenController(UIWindowManager& windowManager, SplashSource source)
    : _windowManager(windowManager), source(std::move(source)) {}

Task<> StartScreenController::ShowStartScreen() {
    // A failing splash is only logged, so the wait and the flag still follow.
    try {
        ShowSplash();
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[StartScreenController.ShowStartScreen] {0}", error.what());
    }
    co_await Seconds(ANIM_DURATION / 1000.0);
    animationFinished = true;
    // The window manager may have gone during the wait.
    if (_windowManager) _windowManager->ReleaseCamera();
}

void StartScreenController::ShowSplash() {
    // Comes first, so that the later ReleaseCamera has its match even if a step below throws.
    _windowManager->RetainCamera();
    // Must be set before the splash is made, as a logo that plays at once reads it when created.
    if (source.jingle) LoadingSceneAnimationsController::startLanguage = *source.jingle;
    if (source.makeLocalizer) _windowManager->SetLocalizer(source.makeLocalizer());
    // The callback may outlive this controller, so it holds a Ref and checks it.
    if (source.showSplash)
        source.showSplash(*_windowManager, HELP_BUTTON_DELAY, [self = Ref(this)] {
            if (self) self->ShowMessenger();
        });
    if (source.jingle) PlayJingle(*_windowManager->object, *source.jingle);
}

void StartScreenController::ShowMessenger() {
    // Further presses are ignored while a visit is running.
    if (visit.Done()) visit = VisitAndReport(*_windowManager);
}

}
