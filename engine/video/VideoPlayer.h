// Shows a video as large as its rectangle allows, on its game's clock, with the sound from an AudioSource beside it.
// It is not among the engine's usual components, so that only programs which play videos load FFmpeg.
#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/flow/Event.h"

namespace engine {

class AudioSource;
class RenderTexture;
class VideoFile;

class VideoPlayer : public Graphic {
public:
    // At the end, where it pauses.
    Event<> ended;

    void Created() override;
    void Update() override;
    void Draw(Painter& painter) const override;

    // In place of the video before; paused at its start.
    Task<Result<>> Open(std::filesystem::path file);
    // From the start, if it stands at the end.
    void Play();
    void Pause() { playing = false; }
    bool Playing() const { return playing; }

    // In seconds; 0 without a video.
    float Length() const;
    float Time() const { return time; }
    void Seek(float seconds);

private:
    void KeepSoundInStep();
    void FillTexture();

    std::shared_ptr<VideoFile> video;
    std::shared_ptr<RenderTexture> texture;
    Ref<AudioSource> speaker;
    float time = 0;
    int openings = 0;
    bool playing = false;
};

}
