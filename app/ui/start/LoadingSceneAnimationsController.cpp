/*
 * Drives the logo figure: picks the skin for the language, plays the opening, reports its end and
 * goes over to the loop. It starts from Created for logos that play by themselves, or from a call
 * to Startup.
 */
#include "app/ui/start/LoadingSceneAnimationsController.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

void LoadingSceneAnimationsController::Settings(SettingList& list) {
    list("jingleAnimator", jingleAnimator)("playsAtOnce", playsAtOnce);
}

void LoadingSceneAnimationsController::Created() {
    if (playsAtOnce) Startup(startLanguage);
}

Task<> LoadingSceneAnimationsController::Startup(Language language) {
    // Ends an earlier run that is still waiting, so it can't report or start its loop over this
    // one.
    EndWaitingTasks();
    // Stays true from here on; StartScreen::Show reads it so as not to play the jingle again.
    inProcess = true;
    SetJingleLocalizedSkin(language);
    jingleAnimator->Reset();
    const Task<> start = jingleAnimator->Play("Start", {.mix = 0});
    jingleAnimator->Advance(0);
    // If the opening was broken off, neither the event nor the loop follows.
    if (!co_await start) co_return;
    OnJingleAnimationCompleted.Raise();
    jingleAnimator->Loop("Long");
}

void LoadingSceneAnimationsController::SetJingleLocalizedSkin(Language language) {
    if (language == Language::Rus || language == Language::Eng)
        return jingleAnimator->SetSkins({language == Language::Rus ? "ru" : "en"});
    DebugTarv::LogWarning(DebugTag::Client,
                          "[LoadingSceneAnimationsController.SetJingleLocalizedSkin] unhandled language: " + NameOf(language));
}

}
