/*
 * Offers the sound calls and a scene change as named operations. The playing ones go through the
 * base's helpers, while stopping asks the sound service itself.
 */
#include "app/sound/views/AudioView.h"
#include "app/sound/AudioSystem.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void AudioView::Settings(SettingList& list) {
    // The lambdas hold a bare pointer to this view, so none of them may run after it is destroyed.
    list.Operation("PlayVoice", [this] { PlayVoice(); });
    list.Operation("StopVoice", [this] { StopVoice(); });
    list.Operation("PlayMusic", [this] { PlayMusic(); });
    list.Operation("PlayFx", [this] { PlayFx(); });
    list.Operation("GoToNextScene", [this] { GoToNextScene(); });
}

void AudioView::PlayVoice() {
    Play({.Type = AudioChannelType::Voice, .ClipId = "demo_voice", .OnEndAction = [] { Log("end"); }});
}

void AudioView::StopVoice() {
    // Names the channel and no clip, so it is not tied to the phrase that PlayVoice started.
    if (const Ref<AudioSystem> audio = AudioSystem::Instance()) audio->StopChannel(AudioChannelType::Voice);
}

void AudioView::PlayMusic() {
    Play({AudioChannelType::Music, "lol"});
}

void AudioView::PlayFx() {
    PlaySimpleFx("click");
}

void AudioView::GoToNextScene() {
    LoadScene(GetScope(), "second");
}

}
