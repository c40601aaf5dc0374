/*
 * Plays a VideoFile as a graphic, with `time` as the master that both picture and sound follow.
 * Open loads on a worker, Update moves the time on and corrects the speaker, and the Screen's
 * rendering event fetches the picture that belongs to the time, which Draw then fits into the
 * bounds.
 */
#include "engine/video/VideoPlayer.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Texture.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Engine.h"
#include "engine/sound/AudioSource.h"
#include "engine/video/VideoFile.h"

namespace engine {

static constexpr float greatestDrift = 0.2f; // seconds between sound and picture

void VideoPlayer::Created() {
    Graphic::Created();
    speaker = object->GetOrAdd<AudioSource>();
    Engine::Current().Get<Screen>().rendering.Subscribe(*this, &VideoPlayer::FillTexture);
}

Task<Result<>> VideoPlayer::Open(std::filesystem::path file) {
    video = nullptr;
    texture = nullptr;
    playing = false;
    time = 0;
    const int opening = ++openings;
    const auto opened = co_await OnWorker([file] { return VideoFile::Open(file); });
    // If a second Open ran during the wait, the count has gone from 1 to 2, and the first must not
    // replace its video.
    if (opening != openings) co_return Failure{"another video was opened meanwhile"};
    if (!opened) co_return Failure{opened.Why()};
    video = *opened;
    speaker->clip = video->Sound();
    co_return Result<>{};
}

float VideoPlayer::Length() const {
    return video ? video->Length() : 0;
}

void VideoPlayer::Play() {
    if (time >= Length()) Seek(0);
    playing = bool(video);
}

void VideoPlayer::Seek(float seconds) {
    time = std::clamp(seconds, 0.f, Length());
    speaker->Stop();
}

void VideoPlayer::Update() {
    if (playing) time = std::min(time + FrameTime(), Length());
    const bool over = playing && time >= Length();
    if (over) playing = false;
    KeepSoundInStep();
    // Raised last, when playing is off and the sound has stopped, so a handler may call Play,
    // which starts again from 0.
    if (over) ended.Raise();
}

void VideoPlayer::KeepSoundInStep() {
    if (!playing || GetClock().scale <= 0) return speaker->Stop();
    speaker->pitch = GetClock().scale;
    const bool inStep = speaker->IsPlaying() && std::abs(speaker->Time() - time) < greatestDrift;
    // A sound of 10 s is not started again after 9.8, so one that is shorter than the film stays
    // silent at its end.
    if (inStep || time > speaker->clip.Length() - greatestDrift) return;
    speaker->Stop();
    speaker->SetTime(time);
    speaker->Play();
}

void VideoPlayer::FillTexture() {
    // A fresh video already stands at its first picture, so MoveTo may report no change; without a
    // texture it is written all the same.
    if (!video || !Running() || (!video->MoveTo(time) && texture)) return;
    const Pixels& picture = video->Picture();
    if (!texture) texture = std::make_shared<RenderTexture>(picture.width, picture.height);
    texture->GetTexture().Write(picture, 0, 0, 0);
}

void VideoPlayer::Draw(Painter& painter) const {
    if (!texture) return;
    // The smaller ratio keeps the whole picture visible: 200 by 100 in a room of 400 by 400 gives
    // 2 and 4, so it is drawn 400 by 200.
    const Vector room = Bounds().Size() / texture->Size();
    const Vector size = texture->Size() * std::min(room.x, room.y);
    // Mirrored, since the picture's top row is the texture's lowest.
    painter.Quad(texture->GetSprite(), painter.Placed(), Box::Around(Bounds().Centre(), {size.x, -size.y}));
}

}
