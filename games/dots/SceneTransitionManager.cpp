#include "games/dots/SceneTransitionManager.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/view/CameraFit.h"

using namespace engine;

namespace dots {

void SceneTransitionManager::Settings(SettingList& list) {
    list("camera", camera)("fit", fit)("room", room)("wall", wall)("catalog", catalog);
    list("figure", figure)("molbert", molbert)("frame", frame);
    list("cameraMolbertSize", cameraMolbertSize)("cameraToMolbertMoveTime", cameraToMolbertMoveTime);
    list("zoomToMolbertDelay", zoomToMolbertDelay)("fadeOutMolbertTime", fadeOutMolbertTime);
    list("cameraZoomedWallSize", cameraZoomedWallSize);
    list("cameraZoomInWallTime", cameraZoomInWallTime)("cameraZoomOutWallTime", cameraZoomOutWallTime);
    list("zoomedInFigureScaleOnWall", zoomedInFigureScaleOnWall)("zoomedOutFigureScaleOnWall", zoomedOutFigureScaleOnWall);
}

void SceneTransitionManager::LateUpdate() {
    const float nearSize = std::max(nearView.y, nearView.x / camera->Aspect());
    camera->size = Between(fit->SizeAt(camera->Aspect()), nearSize, zoom);
}

void SceneTransitionManager::Activate(Area area) {
    room->SetActive(area == Area::Room);
    wall->SetActive(area == Area::Wall);
    catalog->SetActive(area == Area::Catalog);
}

void SceneTransitionManager::Show(Area area) {
    zoom = 0;
    camera->object->position = {};
    figure->scale = figureScale;
    molbert->color.a = area == Area::Room ? 1 : 0;
    Activate(area);
}

Task<> SceneTransitionManager::ZoomToMolbert() {
    co_await Seconds(zoomToMolbertDelay);
    nearView = Vector{16 / 9.f, 1} * cameraMolbertSize; // so wide that a narrow screen, too, shows who sits beside it
    camera->object->MoveTo(figure->position, cameraToMolbertMoveTime, Ease::InOutQuad);
    co_await Animate(*this, zoom, 1, cameraToMolbertMoveTime, Ease::InOutQuad);
}

Task<> SceneTransitionManager::HangOnWall() {
    figure->ScaleTo(figureScale * zoomedInFigureScaleOnWall, cameraZoomInWallTime);
    co_await Animate(*this, nearView, Vector{0, cameraZoomedWallSize}, cameraZoomInWallTime);
    Activate(Area::Wall);
    frame->Play("completed_idle");
    molbert->FadeTo(0, fadeOutMolbertTime);
    figure->ScaleTo(figureScale * zoomedOutFigureScaleOnWall, cameraZoomOutWallTime, Ease::InQuad);
    co_await Animate(*this, zoom, 0, cameraZoomOutWallTime, Ease::InQuad);

    shared::Sounds::Of(*this).Play("showFinalPicture");
    CallAfter(*this, 0.5f, [this] { shared::Voice::Of(*this).Say("imageComplete"); });
    co_await frame->Play("completed_win");
}

}
