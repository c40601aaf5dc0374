/*
 * Places sprites by the main camera's view and turns a curve into the points of a line. The
 * placing happens once at the start, while the line is rebuilt in every update.
 */
#include "app/ui/world/SceneEffects.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void PositioningManager::Created() {
    if (Instance) Destroy();
    else Instance = this;
}

Vector PositioningManager::CalculatePositionInCurrentCameraSize(Positions position, Sides side, const Box& bounds,
                                                                Vector offset) {
    const Box view = Camera::Main()->WorldBounds();
    // Relies on the order of the enums: Left is -1 and Right 1, Top 1 and Bottom -1. In the middle
    // it is 0, and the offset has no effect there.
    const Vector towards{float(side) - 1, 1 - float(position)};
    // On the right of a view 20 wide, something 2 wide with an offset of 0.1 stands (20 * 0.9 - 2)
    // / 2 = 8 from the centre.
    return view.Centre() + towards * (view.Size() * (Vector{1, 1} - offset) - bounds.Size()) / 2;
}

void PositionController::Settings(SettingList& list) {
    list("position", position)("side", side)("offset", offset);
}

void PositionController::Started() {
    const Box bounds = object->Get<SpriteRenderer>().WorldBounds();
    object->SetWorldPosition(PositioningManager::CalculatePositionInCurrentCameraSize(position, side, bounds, offset));
}

void LineRendererCurveDrawer::Settings(SettingList& list) {
    list("_lineRenderer", _lineRenderer)("_animationCurve", _animationCurve)("_steps", _steps)("_offsetX", _offsetX);
    list("_offsetY", _offsetY);
}

void LineRendererCurveDrawer::Update() {
    _lineRenderer->points.clear();
    // Four steps give x factors of -1, 0, 1 and 2 and read the curve at 0, 1/3, 2/3 and 1. The max
    // spares a single step a division by zero.
    for (float i = 0, steps = float(_steps); i < steps; ++i)
        _lineRenderer->points.push_back(
            {_offsetX * (i + 1 - steps / 2), _offsetY * _animationCurve.At(i / std::max(steps - 1, 1.f))});
}

void ParticleSystemHelper::Settings(SettingList& list) {
    list("_particleSystem", _particleSystem);
}

}
