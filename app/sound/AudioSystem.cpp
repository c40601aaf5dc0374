/*
 * Plays, pauses and stops clips by looking them up in the installed database and handing them to
 * one player per channel. A play by id becomes a command in CommandFor, and Play passes it to the
 * player that PlayerOf finds or makes. Until a database is installed and Started has set the
 * mixer, plays return 0 and stops do nothing. Ids listed as deleted are sifted out before the
 * database is asked, so they cause no warnings.
 */
#include "app/sound/AudioSystem.h"
#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/sound/players/FxPlayer.h"
#include "app/sound/players/MusicPlayer.h"
#include "app/sound/players/VoicePlayer.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace app {

namespace {

constexpr char noDatabase[] = "no audio database is installed";

std::unique_ptr<AudioPlayerBase> CreateAudioPlayer(AudioSystem& service, AudioChannelType type) {
    // PlayerOf has turned away types that IsAudioChannel refuses. GetAudioSourceByType must know
    // each type that passes, or this dereferences null: a new channel needs its case in that
    // switch.
    const IAudioSystem::Sources& sources = *service.GetAudioSourceByType(type);
    const std::string group = service.GetAudioMixerGroupByType(type).value_or("");
    if (type == AudioChannelType::FX) return std::make_unique<FxPlayer>(service, sources, group);
    if (type == AudioChannelType::Voice) return std::make_unique<VoicePlayer>(service, sources, group);
    // Music and ambience share a kind of player, but each channel gets its own instance with its
    // own sources and mixer group.
    return std::make_unique<MusicPlayer>(service, sources, group);
}

}

// Both are defined here because the header only declares AudioPlayerBase, and destroying the map
// of unique_ptr needs the complete type.
AudioSystem::AudioSystem() = default;
AudioSystem::~AudioSystem() = default;

void AudioSystem::Settings(SettingList& list) {
    list("musicSource", musicSource);
    list("ambientSource", ambientSource);
    list("voiceSource", voiceSource);
    list("fxSource", fxSource);
}

void AudioSystem::Created() {
    // A second service leaves before it loads the list or registers for restarts, so the first
    // stays the instance.
    if (instance) return object->Destroy();
    instance = this;
    LoadIgnoredClipKeys();
    common::RestartContainer::Register(this);
}

void AudioSystem::Started() {
    // The wrapper holds a null mixer up to here, which keeps IsReady false until the first frame
    // even if a database is installed earlier.
    SetMixer(&Mixer::Current());
}

void AudioSystem::LoadIgnoredClipKeys() {
    const auto text = GetScope().resources.Text(PathToDeletedClipsKeys);
    // Without a list the set stays empty and no clip is ignored. An unreadable list has the same
    // effect, but with a warning.
    if (!text) return;
    const auto keys = FromJsonText<std::set<std::string>>(*text);
    ignoredClipKeys = keys.Or({});
    if (keys) return;
    LogWarning(Format("[AudioSystem.LoadIgnoredClipKeys] deserialize exception: {0};\ntext from path: {1};\ntext = {2}",
                      keys.Why(), PathToDeletedClipsKeys, *text));
}

void AudioSystem::Restart() {
    for (const auto& [type, player] : players) player->Restart();
}

bool AudioSystem::IsReady() const {
    return database && database->IsReady() && mixer.IsReady();
}

void AudioSystem::InitDefaultDatabase(const std::string& language) {
    InitDefaultDatabase(language, ResourceAudioDatabase::LOCAL_AUDIO_DATABASE_DIRECTORY);
}

void AudioSystem::InitDefaultDatabase(const std::string& language, const std::string& path) {
    Initialise(std::make_shared<ResourceAudioDatabase>(GetScope().resources, language, path));
}

AudioPlayerBase* AudioSystem::PlayerOf(AudioChannelType type) {
    if (!IsReady()) return nullptr;
    if (!IsAudioChannel(type)) {
        LogWarning("Such audio player type unsupported: " + NameOf(type));
        return nullptr;
    }
    // For a new channel operator[] puts in a null pointer, which the next line fills. The player
    // then stays until the service goes, also when another database is installed.
    auto& player = players[type];
    if (!player) player = CreateAudioPlayer(*this, type);
    return player.get();
}

std::optional<PlayCommand> AudioSystem::CommandFor(const AudioPlayTask& task) {
    // A deleted clip leaves here in silence, while an unknown one gets the database's reason as a
    // warning below.
    if (!IsReady() || IsIgnoredClip(task.ClipId)) return std::nullopt;
    const Result<AudioClip> clip = database->GetClipById(task.Type, task.ClipId);
    if (clip) return PlayCommand{.clips = {*clip}, .loop = task.NeedLoop, .onEnd = task.OnEndAction, .forcePlay = task.ForcePlay};
    LogWarning(clip.Why());
    return std::nullopt;
}

float AudioSystem::Play(AudioChannelType type, const PlayCommand& command) {
    if (!IsReady()) return 0;
    AudioPlayerBase* player = PlayerOf(type);
    // IsReady was checked above, so only an unsupported type gives null here, and the effects
    // player takes over. A caller's own clip sent to Default through PlayClip thus sounds as an
    // effect, after a warning.
    if (!player) player = PlayerOf(AudioChannelType::FX);
    player->Play(command);
    // This is the length of what was asked for, not proof that it sounds: a one-second clip that a
    // busy voice channel or a full effects pool drops still gives 1.
    return command.ClipLength();
}

float AudioSystem::PlayById(const AudioPlayTask& playTask) {
    // This only reports. CommandFor meets the same state, gives none, and the call returns 0.
    if (!IsReady()) LogError("[AudioSystem.PlayById] AudioSystem is not ready!");
    const auto command = CommandFor(playTask);
    return command ? Play(playTask.Type, *command) : 0;
}

float AudioSystem::PlayClip(const AudioPlayTaskClip& task) {
    return Play(task.Type, {.clips = {task.Clip},
                            .loop = task.NeedLoop,
                            .patient = task.Patient,
                            .onEnd = task.OnEndAction,
                            .forcePlay = task.ForcePlay});
}

float AudioSystem::PlayVoiceClip(const AudioClip& clip) {
    return Play(AudioChannelType::Voice, {.clips = {clip}});
}

float AudioSystem::PlayVoiceSequence(const std::vector<std::string>& playSequence, float delayBetweenClips,
                                     std::function<void()> onEndSequenceAction, bool forcePlay) {
    PlayCommand phrase{.onEnd = std::move(onEndSequenceAction), .forcePlay = forcePlay, .delayBetweenClips = delayBetweenClips};
    for (const std::string& id : playSequence) {
        // Must come before CommandFor, which gives none for a deleted clip as well and would drop
        // the phrase. So {"a", deleted, "b"} says "a" and "b", while {"a", "unknown"} says
        // nothing, returns 0 and never calls the end action.
        if (IsIgnoredClip(id)) continue;
        const auto word = CommandFor({AudioChannelType::Voice, id});
        if (!word) return 0;
        phrase.clips.push_back(word->clips.front());
    }
    return phrase.clips.empty() ? 0 : Play(AudioChannelType::Voice, phrase);
}

float AudioSystem::PlayById3D(const AudioPlayTask& playTask, Object& sourceTransform, const SoundSetting3D& setting3D,
                              AudioSystemTrigger endTrigger) {
    auto command = CommandFor(playTask);
    if (!command) return 0;
    // The object, the 3D settings and the trigger travel with the command, so the same Play serves
    // flat and placed sounds.
    command->binding = Binding3D{sourceTransform, setting3D, std::move(endTrigger)};
    return Play(playTask.Type, *command);
}

void AudioSystem::StopChannel(AudioChannelType type) {
    if (AudioPlayerBase* player = PlayerOf(type)) player->Stop();
}

void AudioSystem::StopChannelSmoothly(AudioChannelType type) {
    if (AudioPlayerBase* player = PlayerOf(type)) player->StopSmoothly();
}

void AudioSystem::StopAllAudio() {
    // Visits the channels that have been used. StopChannel looks each up again through PlayerOf,
    // which finds the existing entry and so does not add to the map during the loop.
    for (const auto& [type, player] : players) StopChannel(type);
}

void AudioSystem::StopAllAudioSmoothly() {
    for (const auto& [type, player] : players) StopChannelSmoothly(type);
}

void AudioSystem::StopPlayClip(AudioChannelType type, const AudioClip& clip) {
    if (AudioPlayerBase* player = PlayerOf(type); player && clip) player->StopById(clip.Name());
}

void AudioSystem::StopPlayClip(AudioChannelType type, const std::string& clipId) {
    WithClipName("StopPlayClip", type, clipId, &AudioPlayerBase::StopById);
}

void AudioSystem::PauseSound(AudioChannelType type, const std::string& clipId) {
    WithClipName("PauseSound", type, clipId, [](auto& player, const auto& name) { player.SetPausedById(name, true); });
}

void AudioSystem::UnPauseSound(AudioChannelType type, const std::string& clipId) {
    WithClipName("UnPauseSound", type, clipId, [](auto& player, const auto& name) { player.SetPausedById(name, false); });
}

// Players know a sound by its clip's name, which need not be its id.
void AudioSystem::WithClipName(std::string_view operation, AudioChannelType type, const std::string& clipId,
                               const std::function<void(AudioPlayerBase&, const std::string&)>& act) {
    AudioPlayerBase* player = PlayerOf(type);
    if (!player || IsIgnoredClip(clipId)) return;
    const Result<AudioClip> clip = database->GetClipById(type, clipId);
    if (!clip) {
        // The channel is looked up separately to name the kind of failure: without a channel no id
        // could have been found.
        const bool hasChannel = database->AudioDatabase().contains(type);
        const char* kind = hasChannel ? "NoClipInDatabaseException" : "NoSoundTypeInDatabaseException";
        Log(Format("[AudioSystem.{0}] exception: {1} {2}", operation, kind, clip.Why()));
    } else if (*clip) {
        // An id may be known while its clip is still empty. Then there is no name to act on, and
        // nothing is done or logged.
        act(*player, clip->Name());
    }
}

AudioChannelStatus AudioSystem::GetChannelStatus(AudioChannelType type) {
    const AudioPlayerBase* player = PlayerOf(type);
    // SystemError covers both a service that is not ready and a type that is no channel.
    return player ? player->GetStatus() : AudioChannelStatus::SystemError;
}

std::optional<AudioLevelSetting> AudioSystem::GetSetting(AudioChannelType type) const {
    return mixer.GetSettingsForSlider(type);
}

std::optional<float> AudioSystem::GetChannelVolume(AudioChannelType type) const {
    return mixer.GetSliderValue(type);
}

std::optional<std::string> AudioSystem::GetAudioMixerGroupByType(AudioChannelType type) const {
    return mixer.GetMixerGroup(type);
}

const IAudioSystem::Sources* AudioSystem::GetAudioSourceByType(AudioChannelType type) const {
    switch (type) {
    case AudioChannelType::FX: return &fxSource;
    case AudioChannelType::Voice: return &voiceSource;
    case AudioChannelType::Music: return &musicSource;
    case AudioChannelType::Ambient: return &ambientSource;
    default: return nullptr;
    }
}

bool AudioSystem::HasClip(AudioChannelType channel, const std::string& clipId) {
    // Needs a database but not a ready service, so it can answer before the first frame. True
    // means that the id is known; its clip may still be empty.
    return database && !IsIgnoredClip(clipId) && database->GetClipById(channel, clipId);
}

void AudioSystem::DropIgnored(std::vector<AudioClipData>& clips) const {
    std::erase_if(clips, [this](const AudioClipData& clip) { return IsIgnoredClip(clip.Id); });
}

Task<Result<>> AudioSystem::PrepareSounds(std::vector<AudioClipData> soundsIds) {
    const auto asked = database; // kept, so that the caller gets its answer even if another is installed meanwhile
    if (!asked) co_return Failure{noDatabase};
    DropIgnored(soundsIds);
    co_return co_await asked->PrepareSounds(std::move(soundsIds));
}

Result<> AudioSystem::ReleaseSounds(std::vector<AudioClipData> soundsIds) {
    if (!database) return Failure{noDatabase};
    DropIgnored(soundsIds);
    return database->ReleaseSounds(soundsIds);
}

void AudioSystem::TakeSnapshot() {
    if (database) database->TakeSnapshot();
}

void AudioSystem::ClearBeforeLastSnapshot() {
    if (database) database->ClearBeforeLastSnapshot();
}

}
