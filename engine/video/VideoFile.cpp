/*
 * Decodes a video's pictures and sound with FFmpeg. Open makes one Stream for each kind, both
 * reading the file on their own: the sound is decoded whole and its Stream dropped, while the
 * pictures' Stream stays open. That one runs a frame ahead, with the next picture waiting in
 * `frame` and the current one in `shown`. MoveTo steps or seeks until they lie on either side of
 * the wanted moment, and Convert turns the shown one into RGBA.
 */
#include "engine/video/VideoFile.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {

static constexpr int soundRate = 44100, soundChannels = 2;
static constexpr double furthestToDecode = 1; // seconds; beyond that, seeking is quicker

// The best stream of one kind, with a reader of its own.
struct VideoFile::Stream {
    // Each early return destroys the half-made Stream, whose destructor copes with the parts that
    // are still null.
    static std::unique_ptr<Stream> Open(const std::filesystem::path& file, AVMediaType kind) {
        auto stream = std::make_unique<Stream>();
        AVDictionary* options = nullptr;
        // A playlist in a video's place could make it read other files and addresses.
        av_dict_set(&options, "format_whitelist", "matroska,webm,mov,mp4,ogg", 0);
        // The prefix keeps a colon in the file's name from being read as another protocol.
        const int opened = avformat_open_input(&stream->format, ("file:" + file.string()).c_str(), nullptr, &options);
        av_dict_free(&options);
        if (opened < 0 || avformat_find_stream_info(stream->format, nullptr) < 0) return nullptr;

        const AVCodec* decoder = nullptr;
        const int index = av_find_best_stream(stream->format, kind, -1, -1, &decoder, 0);
        if (index < 0) return nullptr;
        stream->own = stream->format->streams[index];
        stream->codec = avcodec_alloc_context3(decoder);
        stream->codec->pkt_timebase = stream->own->time_base;
        if (avcodec_parameters_to_context(stream->codec, stream->own->codecpar) < 0) return nullptr;
        return avcodec_open2(stream->codec, decoder, nullptr) < 0 ? nullptr : std::move(stream);
    }

    ~Stream() {
        sws_freeContext(scaler);
        av_frame_free(&shown);
        av_frame_free(&frame);
        av_packet_free(&packet);
        avcodec_free_context(&codec);
        avformat_close_input(&format);
    }

    // Into `frame`; false at the end, or at damage.
    bool Decode() {
        while (true) {
            // EAGAIN means that the decoder wants more packets first. Any other error, the end
            // included, gives false.
            if (const int got = avcodec_receive_frame(codec, frame); got != AVERROR(EAGAIN)) return got == 0;
            // At the end of the file an empty packet makes the decoder hand out the frames it
            // still holds back.
            if (av_read_frame(format, packet) < 0) avcodec_send_packet(codec, nullptr);
            else if (packet->stream_index == own->index) avcodec_send_packet(codec, packet);
            av_packet_unref(packet);
        }
    }

    std::int64_t Start() const { return own->start_time == AV_NOPTS_VALUE ? 0 : own->start_time; }
    // Counted from the stream's own start: with a time base of 1/1000 and a start of 500, a stamp
    // of 1500 is second 1.
    double FrameTime() const { return double(frame->best_effort_timestamp - Start()) * av_q2d(own->time_base); }

    void SeekBefore(double seconds) {
        // Backward lands on a key frame at or before the moment, from which MoveTo decodes on. The
        // flush drops frames left from the old place.
        av_seek_frame(format, own->index, Start() + std::int64_t(seconds / av_q2d(own->time_base)), AVSEEK_FLAG_BACKWARD);
        avcodec_flush_buffers(codec);
    }

    std::vector<float> AllSamples() {
        AVChannelLayout layout;
        av_channel_layout_default(&layout, soundChannels);
        SwrContext* resampler = nullptr;
        swr_alloc_set_opts2(&resampler, &layout, AV_SAMPLE_FMT_FLT, soundRate, &codec->ch_layout, codec->sample_fmt,
                            codec->sample_rate, 0, nullptr);
        std::vector<float> samples;
        for (const bool ready = resampler && swr_init(resampler) == 0; ready && Decode();) {
            const std::size_t before = samples.size();
            // An upper bound for each channel. The list grows by that much and is then cut to what
            // was really made: 940 samples are 1880 floats.
            const int room = std::max(swr_get_out_samples(resampler, frame->nb_samples), 0);
            samples.resize(before + room * soundChannels);
            auto* into = reinterpret_cast<std::uint8_t*>(samples.data() + before);
            const int made =
                swr_convert(resampler, &into, room, const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
            samples.resize(before + std::max(made, 0) * soundChannels);
        }
        swr_free(&resampler);
        return samples;
    }

    AVFormatContext* format = nullptr;
    AVStream* own = nullptr;
    AVCodecContext* codec = nullptr;
    AVPacket* packet = av_packet_alloc();
    AVFrame *frame = av_frame_alloc(), *shown = av_frame_alloc();
    SwsContext* scaler = nullptr;
};

// Defined here, where Stream is complete, as its unique_ptr needs.
VideoFile::VideoFile() = default;
VideoFile::~VideoFile() = default;

Result<std::shared_ptr<VideoFile>> VideoFile::Open(const std::filesystem::path& file) {
    av_log_set_level(AV_LOG_QUIET);
    const std::shared_ptr<VideoFile> video(new VideoFile);
    video->pictures = Stream::Open(file, AVMEDIA_TYPE_VIDEO);
    if (!video->pictures || !(video->hasNext = video->pictures->Decode())) return Failure{"no video: " + file.string()};
    // FFmpeg counts in microseconds, so 90500000 becomes 90.5 s; an unknown duration is negative
    // and becomes 0.
    video->length = std::max(float(video->pictures->format->duration) / AV_TIME_BASE, 0.f);
    // The first frame sets the size for good, and Convert scales later ones to it. It must be set
    // before MoveTo writes into the picture.
    video->picture = Pixels(video->pictures->frame->width, video->pictures->frame->height);
    video->MoveTo(0);
    if (const auto sound = Stream::Open(file, AVMEDIA_TYPE_AUDIO))
        video->sound = AudioClip::FromSamples(file.stem(), sound->AllSamples(), soundRate, soundChannels);
    return video;
}

bool VideoFile::MoveTo(float seconds) {
    const double wanted = seconds + 1e-3; // times in files are rounded
    // With the next frame at 2.04 s, 2.5 is reached by decoding on, and 3.5 by a seek. Going back
    // needs a seek too, unless the moment still belongs to the picture shown.
    if (wanted < pictureTime || (hasNext && wanted > pictures->FrameTime() + furthestToDecode)) {
        pictures->SeekBefore(wanted);
        hasNext = pictures->Decode();
    }
    bool moved = false;
    for (; hasNext && pictures->FrameTime() <= wanted; hasNext = pictures->Decode()) {
        pictureTime = pictures->FrameTime();
        // Swapping copies no pixels, and the older frame is reused for the next decoding. Of all
        // the frames passed, only the last is converted.
        std::swap(pictures->frame, pictures->shown);
        moved = true;
    }
    if (moved) Convert();
    return moved;
}

void VideoFile::Convert() {
    const AVFrame& from = *pictures->shown;
    // Makes a new scaler only if the frame's size or format has changed.
    pictures->scaler = sws_getCachedContext(pictures->scaler, from.width, from.height, AVPixelFormat(from.format), picture.width,
                                            picture.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    picture.rgba.reserve(picture.rgba.size() + 64); // the scaler writes in blocks, which may reach past the last row
    std::uint8_t* const rows[4] = {reinterpret_cast<std::uint8_t*>(picture.rgba.data())};
    const int strides[4] = {picture.width * 4};
    if (pictures->scaler) sws_scale(pictures->scaler, from.data, from.linesize, 0, from.height, rows, strides);
}

}
