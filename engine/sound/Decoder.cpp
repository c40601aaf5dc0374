/*
 * Turns a clip's encoded bytes into float samples with libsndfile, and samples into the bytes of a
 * wave file. The library reads and writes through callbacks on Memory, which treats a string as a
 * file with a position. A Decoder keeps the clip, whose bytes Memory only views, and counts its
 * own position in frames; whatever fails moves that position to the end, so callers see a clip
 * that is over rather than an error.
 */
#include "engine/sound/Decoder.h"
#include <algorithm>
#include <mutex>
#include <sndfile.h>

namespace engine {
namespace {

// Bytes that the library takes for a file.
struct Memory {
    std::string_view bytes;
    std::string* written = nullptr;
    sf_count_t at = 0;

    static Memory& Of(void* self) { return *static_cast<Memory*>(self); }
    static sf_count_t Size(void* self) { return sf_count_t(Of(self).bytes.size()); }
    static sf_count_t Tell(void* self) { return Of(self).at; }

    static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
        const sf_count_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(self) : Size(self);
        // Staying within 0 and the size matters: copy and replace throw when they start beyond the
        // end.
        return Of(self).at = std::clamp<sf_count_t>(start + offset, 0, Size(self));
    }
    static sf_count_t Read(void* into, sf_count_t count, void* self) {
        Memory& memory = Of(self);
        const auto copied = sf_count_t(memory.bytes.copy(static_cast<char*>(into), count, memory.at));
        memory.at += copied;
        return copied;
    }
    static sf_count_t Write(const void* from, sf_count_t count, void* self) {
        Memory& memory = Of(self);
        // Overwrites what is there and appends the rest: 8 bytes at 40 of 44 replace 4 and leave
        // 48. The view is taken again, as the string may have grown and moved.
        memory.bytes = memory.written->replace(memory.at, count, static_cast<const char*>(from), count);
        memory.at += count;
        return count;
    }

    SNDFILE* Open(int mode, SF_INFO& info) {
        static SF_VIRTUAL_IO calls{Size, Seek, Read, Write, Tell};
        static std::mutex opening; // opening writes the library's globals
        const std::lock_guard held(opening);
        return sf_open_virtual(&calls, mode, &info, this);
    }
};

}

// Kept on the heap because the library holds the address of the Memory inside; moving a Decoder
// leaves it where it is.
struct Decoder::File {
    Memory memory;
    SF_INFO info{};
    SNDFILE* handle = nullptr;

    ~File() {
        if (handle) sf_close(handle);
    }
};

Decoder::Decoder(AudioClip of) : clip(std::move(of)), file(std::make_unique<File>()) {
    file->memory.bytes = clip.data->bytes;
    file->handle = file->memory.Open(SFM_READ, file->info);
}

Decoder::~Decoder() = default;
Decoder& Decoder::operator=(Decoder&&) = default;

// Gives 0 for bytes that did not open, for an unknown length and for more than two channels, as
// Playback queues only mono or stereo.
std::int64_t Decoder::Frames() const {
    const bool lengthKnown = file->info.frames != SF_COUNT_MAX;
    return file->handle && lengthKnown && Channels() <= 2 ? file->info.frames : 0;
}

int Decoder::FramesPerSecond() const {
    return file->info.samplerate;
}

int Decoder::Channels() const {
    return file->info.channels;
}

// Reading on in sequence costs no seek. A frame at or past the end, or a failed seek, puts the
// position at the end.
void Decoder::Seek(std::int64_t frame) {
    if (frame == position) return;
    const bool found = frame < Frames() && sf_seek(file->handle, frame, SEEK_SET) >= 0;
    position = found ? frame : Frames();
}

std::vector<float> Decoder::Read(int frames) {
    if (position >= Frames()) return {};
    std::vector<float> samples(std::size_t(frames) * Channels());
    const sf_count_t read = std::max<sf_count_t>(0, sf_readf_float(file->handle, samples.data(), frames));
    samples.resize(read * Channels());
    position = read > 0 ? position + read : Frames(); // a damaged file ends early
    return samples;
}

std::string EncodeWave(std::span<const float> samples, int framesPerSecond, int channels) {
    std::string bytes;
    Memory memory{bytes, &bytes};
    SF_INFO info{.samplerate = framesPerSecond, .channels = channels, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    if (SNDFILE* handle = memory.Open(SFM_WRITE, info)) {
        sf_write_float(handle, samples.data(), sf_count_t(samples.size()));
        // Closing completes the header with the final length, so it must come before the bytes are
        // returned. If opening failed, they are empty.
        sf_close(handle);
    }
    return bytes;
}

}
