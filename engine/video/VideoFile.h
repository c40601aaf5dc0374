// The pictures and the sound of a video file. The one place that calls FFmpeg.
#pragma once
#include "engine/drawing/Pixels.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// One thread at a time may use it.
class VideoFile {
public:
    // Slow, since it decodes all of the sound: call it on a worker.
    static Result<std::shared_ptr<VideoFile>> Open(const std::filesystem::path& file);
    ~VideoFile();

    // In seconds.
    float Length() const { return length; }
    // Empty for a silent film.
    const AudioClip& Sound() const { return sound; }
    // Goes to the picture of this moment, and says whether that is another one than before.
    bool MoveTo(float seconds);
    const Pixels& Picture() const { return picture; }

private:
    struct Stream;

    VideoFile();
    void Convert();

    std::unique_ptr<Stream> pictures;
    AudioClip sound;
    Pixels picture;
    float length = 0;
    double pictureTime = -1;
    bool hasNext = false; // the stream's frame is decoded, and still to be shown
};

}
