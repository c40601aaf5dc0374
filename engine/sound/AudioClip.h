// A sound that can be played: a cheap value, shared by its copies. An empty one is silence.
#pragma once
#include "engine/base/Result.h"
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>

namespace engine {

class Node;
class Resources;

// It stays packed and is decoded while it plays, so long music loads as quickly as a click.
class AudioClip {
public:
    struct Data {
        static std::shared_ptr<const Data> Load(Resources& resources, const std::string& path);

        std::string name, bytes;
        std::int64_t frames = 0;
        int framesPerSecond = 0, channels = 0;
    };

    AudioClip() = default;
    // Ogg (Vorbis or Opus), MP3, WAV or FLAC. Empty if there is no such resource.
    static AudioClip Load(Resources& resources, std::string_view path);
    // The file that Load would read.
    static std::optional<std::filesystem::path> FindFile(const Resources& resources, std::string_view path);
    // Any thread may call these three.
    static Result<AudioClip> FromFile(const std::filesystem::path& file);
    static Result<AudioClip> FromBytes(std::string name, std::string bytes);
    // Samples run from -1 to 1, with the channels interleaved.
    static AudioClip FromSamples(std::string name, std::span<const float> samples, int framesPerSecond, int channels = 1);

    explicit operator bool() const { return bool(data); }
    bool operator==(const AudioClip&) const = default;
    // Of a file: its name without folder and ending.
    std::string Name() const { return data ? data->name : ""; }
    // In seconds.
    float Length() const { return data ? float(double(data->frames) / data->framesPerSecond) : 0; }

private:
    friend class Decoder;
    explicit AudioClip(std::shared_ptr<const Data> data) : data(std::move(data)) {}

    std::shared_ptr<const Data> data;
};

// In a file: a resource's path, or null.
void Read(AudioClip& clip, const Node& from);

}
