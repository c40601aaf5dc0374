// The step of the app's start that changes from the packaged sounds to the remote ones.
#pragma once
#include "app/records/Language.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Task.h"

namespace app {

class AudioContentManager;
class AudioSystem;

// Installs the language's remote sounds and loads the start-up clips. If any of that fails it warns, installs the packaged
// sounds, and answers false. The manager has its store and its addresses by now.
engine::Task<bool> InstallRemoteSounds(AudioSystem& audio, engine::Ref<AudioContentManager> manager, Language language,
                                       bool offline);

}
