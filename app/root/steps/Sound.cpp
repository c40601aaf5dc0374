// The sound service: first with the packaged sounds, then with those of the content hosts.
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/root/steps/Steps.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioStartUp.h"
#include "app/sound/AudioSystem.h"
#include "engine/scene/Engine.h"
#include "engine/sound/Mixer.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

Task<> InitializeAudioDatabase(AppManager& app, Cmd::InitializeAudioDatabase command) {
    AudioSystem::Instance()->InitDefaultDatabase(NameOf(command.language));
    co_await NextFrame();
    app.msgs().audioDatabaseInitialized();
}

void SetupAudioConfig(AppManager& app, Cmd::SetupAudioConfig command) {
    const Result<> accepted = AudioContentManager::Instance()->SetupUrls(command.localizedAudioConfig);
    if (!accepted) DebugTarv::LogError(DebugTag::Client, "[AppCommandsHandler.SetupAudioConfig] " + accepted.Why());
    app.msgs().audioConfigSettedUp();
}

Task<> PrepareAudioSystem(AppManager& app, Cmd::PrepareAudioSystem command) {
    const bool offline = app.services->networking.ConnectionStatusManager().Status() == GameConnectionStatus::Offline;
    const Task<bool> installing =
        InstallRemoteSounds(*AudioSystem::Instance(), AudioContentManager::Instance(), command.language, offline);
    // Later it would take the sounds away from what plays by then. The list goes on loading, for the next start.
    if (!co_await app.services->patience.Await(Task<>(installing))) installing.Stop();
    app.msgs().audioSystemPrepared();
}

// Games say themselves what stands still while they are paused. What plays on, and the catalog's music, is not heard.
// Voices wait meanwhile until they can be heard again. That is at once, as the game goes on at once, and times what follows.
void FollowPauses() {
    constexpr float halfLevel = -6;
    Mixer& mixer = Mixer::Current();
    if (CindralMessagesBroadcaster::ShouldPause()) return mixer.Fade(Mixer::master, Mixer::silence, 2);
    mixer.SetDecibels(Mixer::master, std::max(mixer.Decibels(Mixer::master), halfLevel));
    mixer.Fade(Mixer::master, 0, 0.5f);
}

}

void ConnectSound(AppManager& app) {
    if (app.services->timer.IsBlocked()) Mixer::Current().SetDecibels(Mixer::master, Mixer::silence); // no jingle either
    app.services->timer.PauseChanged.Subscribe(app, [](bool) { FollowPauses(); });
    Engine::Current().focusChanged.Subscribe(app, [](bool) { FollowPauses(); });
    AudioContentManager::Instance()->InjectDependencies(app.services->content);
    app.On<Cmd::InitializeAudioDatabase>(InitializeAudioDatabase);
    app.On<Cmd::SetupAudioConfig>(SetupAudioConfig);
    app.On<Cmd::PrepareAudioSystem>(PrepareAudioSystem);
}

}
