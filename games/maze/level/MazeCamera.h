// The level's camera: flies over the maze, follows the swimmer, and takes a closer look.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/Config.h"

namespace maze {

class MazeCamera : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // At rest.
    void Startup(const CameraCfg& settings, engine::Vector at);
    engine::Task<> PreviewScene(std::vector<PreviewPoint> path);
    void FollowThePlayer();
    void Focus(engine::Vector place);
    engine::Tween ZoomIn(float seconds) { return Zoom(cfg.winOrthographicSize, seconds); }
    engine::Tween ZoomOut(float seconds) { return Zoom(cfg.orthographicSize, seconds); }

private:
    engine::Tween Zoom(float size, float seconds);

    engine::Ref<engine::Object> player;
    float offset = 0; // it rests while its goal is as near as this

    CameraCfg cfg;
    std::function<engine::Vector()> goal;
};

}
