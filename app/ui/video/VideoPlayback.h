// Plays a video under the video screen's controls, which hide while it runs and come back at a tap.
// Its template is Screens/Video/Player; a program that uses it also calls AddVideoComponents.
#pragma once
#include "app/ui/video/UIVideoPlayerScreen.h"
#include "engine/video/VideoPlayer.h"

namespace engine {
class Components;
}

namespace app {

void AddVideoComponents(engine::Components& components);

class VideoPlayback : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    void Clicked(engine::Touch&) override;
    void Destroyed() override;

    // Ends when the child leaves, or at once if the file is no video; its object is destroyed then.
    engine::Task<engine::Result<>> Watch(std::filesystem::path file);

private:
    void Listen();
    void ShowControls();

    engine::Ref<engine::VideoPlayer> player;
    engine::Ref<UIVideoPlayerScreen> controls;
    float hideControlsAfter = 2.5f, untouchedFor = 0;
    bool seeking = false, resumesAfterSeeking = false;
};

}
