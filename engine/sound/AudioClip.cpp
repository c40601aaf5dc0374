/*
 * Makes clips from packed sound bytes. Resources, files and raw samples all end up in FromBytes,
 * which opens a Decoder once to learn the length, rate and channels, and refuses bytes that yield
 * no frames. From then on the clips share the data as const.
 */
#include "engine/sound/AudioClip.h"
#include "engine/base/Log.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/sound/Decoder.h"
#include "engine/storage/Files.h"

namespace engine {

// A missing file gives null in silence; one that is there but cannot be read or decoded is logged
// as well.
std::shared_ptr<const AudioClip::Data> AudioClip::Data::Load(Resources& resources, const std::string& path) {
    const auto file = FindFile(resources, path);
    if (!file) return nullptr;
    const auto clip = FromFile(*file);
    if (clip) return clip->data;
    LogError(clip.Why());
    return nullptr;
}

AudioClip AudioClip::Load(Resources& resources, std::string_view path) {
    return AudioClip(resources.Load<Data>(path));
}

std::optional<std::filesystem::path> AudioClip::FindFile(const Resources& resources, std::string_view path) {
    return resources.Find(path, {".ogg", ".opus", ".mp3", ".wav", ".flac"});
}

Result<AudioClip> AudioClip::FromFile(const std::filesystem::path& file) {
    auto bytes = ReadFile(file);
    if (!bytes) return Failure{bytes.Why()};
    return FromBytes(file.stem(), std::move(*bytes));
}

Result<AudioClip> AudioClip::FromBytes(std::string name, std::string bytes) {
    const auto data = std::make_shared<Data>(std::move(name), std::move(bytes));
    // This decoder works on data whose counts are still 0, and they are filled in from it below.
    const Decoder decoder{AudioClip(data)};
    if (decoder.Frames() <= 0) return Failure{"'" + data->name + "' is no mono or stereo sound of a known format"};
    data->frames = decoder.Frames();
    data->framesPerSecond = decoder.FramesPerSecond();
    data->channels = decoder.Channels();
    return AudioClip(data);
}

AudioClip AudioClip::FromSamples(std::string name, std::span<const float> samples, int framesPerSecond, int channels) {
    return FromBytes(std::move(name), EncodeWave(samples, framesPerSecond, channels)).Or({});
}

void Read(AudioClip& clip, const Node& from) {
    std::string path;
    if (!from.IsNull()) Read(path, from);
    // Whatever the outcome, the old clip is replaced. Null and an empty path both mean silence and
    // bring no complaint.
    clip = path.empty() ? AudioClip() : AudioClip::Load(from.reading.scope.resources, path);
    if (!clip && !path.empty()) from.Complain("no sound '" + path + "'");
}

}
