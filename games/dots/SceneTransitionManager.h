// Moves the camera and switches between the game's three areas: the room with the easel, the wall, and the gallery.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Camera;
class Drawable;
class Figure;
}
namespace shared {
class CameraFit;
}

namespace dots {

enum class Area { Room, Wall, Catalog };

class SceneTransitionManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { figureScale = figure->scale; }
    void LateUpdate() override;

    // At once, with the camera drawn back.
    void Show(Area area);
    engine::Task<> ZoomToMolbert();
    // Into the paper and out again: the picture then hangs on the wall, and its frame celebrates.
    engine::Task<> HangOnWall();

private:
    void Activate(Area area);

    engine::Ref<engine::Camera> camera;
    engine::Ref<shared::CameraFit> fit;
    engine::Ref<engine::Object> room, wall, catalog, figure;
    engine::Ref<engine::Drawable> molbert;
    engine::Ref<engine::Figure> frame;
    float cameraMolbertSize = 4, cameraToMolbertMoveTime = 1, zoomToMolbertDelay = 1;
    float cameraZoomedWallSize = 2.46f, cameraZoomInWallTime = 1, cameraZoomOutWallTime = 0.5f;
    float zoomedInFigureScaleOnWall = 0.7f, zoomedOutFigureScaleOnWall = 0.9f, fadeOutMolbertTime = 0.2f;

    engine::Vector figureScale;
    // The camera's size lies between the one that fits the screen and the one that shows half of `nearView` to each side of
    // its middle, so it holds when the window changes.
    float zoom = 0;
    engine::Vector nearView;
};

}
