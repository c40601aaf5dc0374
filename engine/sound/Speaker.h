// Where sound goes, and the single sounds on their way there. The one place that calls OpenAL.
#pragma once
#include "engine/sound/Decoder.h"
#include <deque>

namespace engine {

// The sound card; or, without one, a mixer in memory that moves only when it is told to.
class Speaker {
public:
    explicit Speaker(bool useSoundCard);
    ~Speaker();

    // Mixes this much in memory, and gives its root mean square. A sound card moves by itself, and gives 0.
    float Advance(float seconds);

private:
    struct Device;
    std::unique_ptr<Device> device;
    double framesOwed = 0;
};

// One clip that is being played, decoded a little ahead. It needs a Speaker for as long as it lives.
class Playback {
public:
    Playback(const AudioClip& clip, float fromSeconds);
    ~Playback();

    struct Manner {
        float gain = 1, pitch = 1;
        bool loop = false, held = false;
    };
    // Starts it, and then keeps it fed: once a frame at least.
    void Follow(const Manner& manner);
    void Seek(float seconds);
    float Time() const;
    bool Over() const;
    // All is decoded, and just enough left to add the next clip without a gap. That must have the same rate and channels.
    bool EndsSoon() const;
    void GoOnWith(const AudioClip& next);

private:
    struct Piece {
        unsigned buffer;
        std::int64_t start, frames;
    };
    void LeaveSource();
    void RenewSource();
    void DropPieces(int count);
    bool QueuePiece();
    bool QueuedLessThan(float seconds) const;
    bool QueuedPastEnd() const;
    int Ask(int what) const;

    Decoder decoder;
    unsigned source = 0;
    std::deque<Piece> queued;
    bool loop = false;
};

}
