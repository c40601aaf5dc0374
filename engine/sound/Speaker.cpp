/*
 * Plays decoded clips through OpenAL, on a sound card or in memory. A Playback cuts its clip into
 * buffers, queues them on an OpenAL source, and is fed by Follow once a frame; Speaker::Advance
 * then mixes the frame if there is no card. Position is worked out from the queued pieces and the
 * decoder. To jump, to hold or to end, a Playback gives its source up to a shared list of fading
 * ones, which Advance empties, and goes on with a new one.
 */
#include "engine/sound/Speaker.h"
#include "engine/base/Log.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <numeric>
#include <thread>
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace engine {

static constexpr int mixedPerSecond = 48000;
// A clip of 12000 frames a second is cut into pieces of 3000.
static constexpr int piecesPerSecond = 4;
// What lies ahead keeps a sound card playing through a long frame; it is decoded one piece a frame.
static constexpr float secondsAtOnce = 0.5f, secondsAhead = 3;
static constexpr std::size_t mostPieces = 64; // for a loop of a few samples
static constexpr int framesToFade = 6;        // a sound card takes a few to notice

namespace {

// What is cut off at full wave would tick. So its source plays on for a moment, while OpenAL takes it down to a gain of 0.
struct Fading {
    ALuint source;
    std::vector<ALuint> buffers;
    int framesLeft;
};
std::vector<Fading> allFading;

// Passing framesToFade ends all of them at once, as none has more left. The source goes first,
// since OpenAL does not delete a buffer that is still queued on one.
void EndFading(int framesPassed) {
    for (Fading& one : allFading) one.framesLeft -= framesPassed;
    std::erase_if(allFading, [](const Fading& one) {
        if (one.framesLeft > 0) return false;
        alDeleteSources(1, &one.source);
        alDeleteBuffers(ALsizei(one.buffers.size()), one.buffers.data());
        return true;
    });
}

}

struct Speaker::Device {
    ALCdevice* handle = nullptr;
    ALCcontext* context = nullptr;
    bool inMemory = false;

    // When no context can be made, the device is closed here and context stays null, which tells
    // the destructor that nothing is left to close.
    bool Open(ALCdevice* opened, const ALCint* format) {
        handle = opened;
        context = handle ? alcCreateContext(handle, format) : nullptr;
        if (handle && !context) alcCloseDevice(handle);
        return context && alcMakeContextCurrent(context);
    }
};

Speaker::Speaker(bool useSoundCard) : device(std::make_unique<Device>()) {
    if (useSoundCard && device->Open(alcOpenDevice(nullptr), nullptr)) return;
    if (useSoundCard) LogWarning("There is no sound card; sounds are played unheard.");
    const ALCint format[] = {
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, mixedPerSecond, 0};
    device->inMemory = device->Open(alcLoopbackOpenDeviceSOFT(nullptr), format);
}

Speaker::~Speaker() {
    if (!device->context) return;
    // A card needs real time to play the fade; in memory nobody would hear it.
    if (!device->inMemory && !allFading.empty()) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    // While the context is still current, as deleting needs it. Then the context has to go before
    // its device.
    EndFading(framesToFade);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(device->context);
    alcCloseDevice(device->handle);
}

float Speaker::Advance(float seconds) {
    EndFading(1);
    if (!device->inMemory) return 0;
    framesOwed += double(seconds) * mixedPerSecond;
    const int frames = int(std::lround(framesOwed));
    if (frames <= 0) return 0;
    // The rounding is carried over, so that it never adds up: 0.0101 seconds are 484.8 frames, 485
    // are mixed, and -0.2 is owed to the next call.
    framesOwed -= frames;
    std::vector<float> samples(std::size_t(frames) * 2);
    alcRenderSamplesSOFT(device->handle, samples.data(), frames);
    return std::sqrt(std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.f) / float(samples.size()));
}

Playback::Playback(const AudioClip& clip, float fromSeconds) : decoder(clip) {
    Seek(fromSeconds);
}

Playback::~Playback() {
    LeaveSource();
}

void Playback::LeaveSource() {
    if (!source) return;
    // The state is asked while source is still set. One that is not playing has nothing to fade
    // and goes at the next EndFading. The buffers go along, because they are still queued.
    Fading left{source, {}, Ask(AL_SOURCE_STATE) == AL_PLAYING ? framesToFade : 0};
    for (const Piece& piece : std::exchange(queued, {})) left.buffers.push_back(piece.buffer);
    alSourcef(std::exchange(source, 0), AL_GAIN, 0);
    allFading.push_back(std::move(left));
}

void Playback::RenewSource() {
    LeaveSource();
    alGenSources(1, &source);
    if (source) return;
    // Gives up every fade at once to make room. A faint tick is better than a sound that does not
    // start.
    EndFading(framesToFade);
    alGenSources(1, &source); // stays 0 when too many play at once
}

int Playback::Ask(int what) const {
    ALint answer = 0;
    alGetSourcei(source, what, &answer);
    return answer;
}

// Nothing can be taken out of a playing queue, so a new source begins empty. It stays silent until
// the next Follow fills and starts it.
void Playback::Seek(float seconds) {
    RenewSource();
    decoder.Seek(std::llround(std::max(0.0, double(seconds)) * decoder.FramesPerSecond()));
}

void Playback::DropPieces(int count) {
    for (; count > 0; --count) {
        alSourceUnqueueBuffers(source, 1, &queued.front().buffer);
        alDeleteBuffers(1, &queued.front().buffer);
        queued.pop_front();
    }
}

// Adds one piece and notes where in the clip it starts. A looping clip goes back to 0 at its end,
// so a queue may hold starts of 6000, 9000, 0. False means that nothing more could be read.
bool Playback::QueuePiece() {
    if (loop && decoder.Position() >= decoder.Frames()) decoder.Seek(0);
    const std::int64_t start = decoder.Position();
    const std::vector<float> samples = decoder.Read(std::max(1, decoder.FramesPerSecond() / piecesPerSecond));
    if (samples.empty()) return false;
    Piece piece{0, start, decoder.Position() - start};
    alGenBuffers(1, &piece.buffer);
    const ALenum format = decoder.Channels() == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32;
    alBufferData(piece.buffer, format, samples.data(), ALsizei(samples.size() * sizeof(float)), decoder.FramesPerSecond());
    alSourceQueueBuffers(source, 1, &piece.buffer);
    queued.push_back(piece);
    return true;
}

// The front piece counts in full, even when part of it has been played.
bool Playback::QueuedLessThan(float seconds) const {
    std::int64_t frames = 0;
    for (const Piece& piece : queued) frames += piece.frames;
    return queued.size() < mostPieces && float(frames) < seconds * float(decoder.FramesPerSecond());
}

// Starts that do not rise show that a loop has begun again; equal ones occur when the whole clip
// is a single piece.
bool Playback::QueuedPastEnd() const {
    return std::ranges::adjacent_find(queued, std::greater_equal(), &Piece::start) != queued.end();
}

void Playback::Follow(const Manner& manner) {
    // When the loop is let go, rounds already queued would still be played. Seeking to the current
    // time throws them away, so that the clip ends with this round.
    if (std::exchange(loop, manner.loop) && !loop && QueuedPastEnd()) Seek(Time());
    const int state = Ask(AL_SOURCE_STATE); // once: a sound card may end it at any moment
    // One that ran dry must forget all that it has played, or it would play that again.
    if (state == AL_STOPPED) RenewSource();
    else if (state == AL_PLAYING && manner.held) Seek(Time());
    else DropPieces(Ask(AL_BUFFERS_PROCESSED));
    if (!source) return;
    const float pitch = std::clamp(manner.pitch, 0.01f, 4.f);
    alSourcef(source, AL_GAIN, std::clamp(manner.gain, 0.f, 1.f));
    alSourcef(source, AL_PITCH, pitch);

    // One piece a frame builds up the three seconds and spreads the decoding out. The loop after
    // it decodes at once what cannot wait: at pitch 4, half a second of sound uses up two seconds
    // of clip.
    if (QueuedLessThan(secondsAhead)) QueuePiece();
    while (QueuedLessThan(secondsAtOnce * std::max(1.f, pitch)) && QueuePiece()) {
    }

    // Starting a source that plays would send it back to the beginning of its queue.
    if (state == AL_PLAYING || manner.held || queued.empty()) return;
    if (queued.front().start > 0) alSourcei(source, AL_SAMPLE_OFFSET, 1); // OpenAL then fades it in
    alSourcePlay(source);
}

float Playback::Time() const {
    const auto seconds = [this](std::int64_t frame) { return float(double(frame) / decoder.FramesPerSecond()); };
    if (queued.empty() || Ask(AL_SOURCE_STATE) == AL_STOPPED) return seconds(decoder.Position());
    // OpenAL counts from the start of the queue. With pieces of 3000 frames that start at 3000 and
    // 6000, an offset of 4000 lies 1000 into the second, at frame 7000 of the clip.
    std::int64_t offset = Ask(AL_SAMPLE_OFFSET);
    for (const Piece& piece : queued) {
        if (offset < piece.frames) return seconds(piece.start + offset);
        offset -= piece.frames;
    }
    return seconds(decoder.Position());
}

bool Playback::EndsSoon() const {
    return !loop && decoder.Position() >= decoder.Frames() && QueuedLessThan(2 * secondsAtOnce);
}

void Playback::GoOnWith(const AudioClip& next) {
    // Must come before the decoder is replaced, as it needs the old length: a piece at 9000 of
    // 12000 moves to -3000, and Time runs from below 0 up to the next clip's start.
    for (Piece& piece : queued) piece.start -= decoder.Frames(); // it lies before the next clip's start
    decoder = Decoder(next);
}

// Without a source it counts as over, so that nobody waits for a sound that cannot play. A queue
// that ran dry before the clip's end is not over; Follow fills it again.
bool Playback::Over() const {
    if (!source) return true;
    const bool silent = queued.empty() || Ask(AL_SOURCE_STATE) == AL_STOPPED;
    return silent && !loop && decoder.Position() >= decoder.Frames();
}

}
