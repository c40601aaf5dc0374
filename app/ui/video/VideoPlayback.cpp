/*
 * Runs one video from opening to leaving. Watch spawns the controls, opens the file and then waits
 * until the controls are gone. Meanwhile Update copies the player's time and state to the
 * controls, and the handlers from Listen pass touches on to the player. While the slider is
 * dragged this turns round: the slider leads and the player follows.
 */
#include "app/ui/video/VideoPlayback.h"
#include "app/ui/screens/UIManager.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void AddVideoComponents(Components& components) {
    components.Add<VideoPlayback, VideoPlayer>();
}

void VideoPlayback::Settings(SettingList& list) {
    list("player", player)("hideControlsAfter", hideControlsAfter);
}

Task<Result<>> VideoPlayback::Watch(std::filesystem::path file) {
    controls = UIManager::Instance->Spawn<UIVideoPlayerScreen>(ScreenNames::VideoPlayer);
    controls->ShowBufferingAnimation();
    const Result<> opened = co_await player->Open(file);
    // The controls may have gone while the file was opening, and then nothing is played. Either
    // way the object is destroyed below, and Destroyed closes controls that are still there.
    if (opened && controls) {
        controls->HideBufferingAnimation();
        controls->SetMaxTime(int(player->Length() * 1000));
        Listen();
        ShowControls();
        player->Play();
        co_await Until([this] { return !controls; });
    }
    object->Destroy();
    co_return opened;
}

void VideoPlayback::Listen() {
    const auto follow = [this] {
        // A share of the length gives the time: 0.5 of 6 seconds seeks to 3.
        player->Seek(controls->GetSliderValue() * player->Length());
        untouchedFor = 0;
    };
    controls->PlayClicked.Subscribe(*this, [this] { player->Play(); });
    controls->PauseClicked.Subscribe(*this, [this] { player->Pause(); });
    controls->BackClicked.Subscribe(*this, [this] { controls->Close(); });
    controls->SliderStartDragging.Subscribe(*this, [this, follow] {
        seeking = true;
        // Must be read before the pause on the next line, or it would be false after each drag.
        resumesAfterSeeking = player->Playing();
        player->Pause();
        follow();
    });
    controls->SliderDragging.Subscribe(*this, follow);
    controls->SliderStopDragging.Subscribe(*this, [this] {
        seeking = false;
        // Let go at the very end, the video stays paused.
        if (resumesAfterSeeking && player->Time() < player->Length()) player->Play();
    });
    player->ended.Subscribe(*this, &VideoPlayback::ShowControls);
}

void VideoPlayback::Update() {
    // Also keeps the division below from a length of zero.
    if (!controls || player->Length() <= 0) return;
    if (!seeking) {
        controls->SetSlider(player->Time() / player->Length());
        player->Playing() ? controls->SetPlayState() : controls->SetPauseState();
    }
    controls->UpdateCurrentTime();
    // Only playing time counts. A pause sets the count back to zero, so the controls stay while
    // the video stands.
    untouchedFor = player->Playing() ? untouchedFor + FrameTime() : 0;
    if (untouchedFor > hideControlsAfter) controls->Hide();
}

void VideoPlayback::Clicked(Touch&) {
    if (controls && controls->IsShowed() && controls->ControlsShown() && player->Playing()) controls->Hide();
    else ShowControls();
}

void VideoPlayback::ShowControls() {
    untouchedFor = 0;
    if (controls) controls->Show();
}

void VideoPlayback::Destroyed() {
    if (controls) controls->ImmediatelyClose();
}

}
