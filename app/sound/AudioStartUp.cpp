/*
 * Tries to move the sound service to a language's remote sounds and falls back to the packaged
 * ones. The attempt fetches the description, builds a database, installs it and loads the clips,
 * in that order; the first failure ends it and its reason goes into the warning.
 */
#include "app/sound/AudioStartUp.h"
#include "app/records/AppSettings.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioSystem.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

std::vector<AudioClipData> StartUpClips(Language language) {
    std::vector<AudioClipData> clips = AppSettings::GetPreloadingClipsData(language);
    std::ranges::copy(AppSettings::GetCommonPreloadingClipsData(), std::back_inserter(clips));
    return clips;
}

Task<Result<>> TryRemoteSounds(AudioSystem& audio, Ref<AudioContentManager> manager, Language language, bool offline) {
    const Result<> prepared = co_await manager->PrepareContent(language, offline);
    if (!prepared) co_return prepared;
    const auto database = manager->CreateDatabase();
    if (!database) co_return Failure{database.Why()};
    // Comes before PrepareSounds, which loads into whatever database is installed at that moment.
    audio.Initialise(*database);
    co_return co_await audio.PrepareSounds(StartUpClips(language));
}

}

Task<bool> InstallRemoteSounds(AudioSystem& audio, Ref<AudioContentManager> manager, Language language, bool offline) {
    const Result<> installed = co_await TryRemoteSounds(audio, manager, language, offline);
    if (installed) co_return true;
    DebugTarv::LogWarning(DebugTag::Client, "[AudioStartUp.InstallRemoteSounds] using the packaged sounds: " + installed.Why());
    // If loading the clips was what failed, the remote database is already installed, and this
    // replaces it.
    audio.InitDefaultDatabase(NameOf(language));
    co_return false;
}

}
