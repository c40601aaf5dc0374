// Unpacks a clip piece by piece. The one place that calls libsndfile.
#pragma once
#include "engine/sound/AudioClip.h"
#include <vector>

namespace engine {

class Decoder {
public:
    explicit Decoder(AudioClip clip);
    ~Decoder();
    Decoder& operator=(Decoder&&);

    // A frame is one sample of each channel. What cannot be played has no frames.
    std::int64_t Frames() const;
    int FramesPerSecond() const;
    int Channels() const;

    std::int64_t Position() const { return position; }
    void Seek(std::int64_t frame);
    // The next samples; none at the end.
    std::vector<float> Read(int frames);

private:
    struct File;
    AudioClip clip;
    std::unique_ptr<File> file;
    std::int64_t position = 0;
};

std::string EncodeWave(std::span<const float> samples, int framesPerSecond, int channels);

}
