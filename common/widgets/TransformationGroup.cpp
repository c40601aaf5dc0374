/*
 * Swings the scale and angle of several bodies along a cosine. Update advances one shared
 * lifetime, from which the values are worked out afresh, so no error builds up in the bodies.
 */
#include "common/widgets/TransformationGroup.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

void MinMaxLerper::Settings(SettingList& list) {
    list("_minValue", _minValue);
    list("_maxValue", _maxValue);
    list("_lerpTime", _lerpTime);
}

float MinMaxLerper::GetProgress(double time) const {
    // With a time of 2 this gives 1 at 0, 0.5 at 1, 0 at 2 and 1 again at 4. Zero is caught before
    // the division.
    return _lerpTime == 0 ? 1 : float(std::cos(pi * time / _lerpTime) + 1) / 2;
}

float MinMaxLerper::GetValue(double time) const {
    return Between(_minValue, _maxValue, GetProgress(time));
}

void MinMaxTransformLerper::Settings(SettingList& list) {
    list("_body", _body);
    list("_zRotationLerper", _zRotationLerper);
    list("_scaleLerper", _scaleLerper);
}

void MinMaxTransformLerper::UpdateRotationZ(double time) const {
    _body->rotation = _zRotationLerper.GetValue(time);
}

void MinMaxTransformLerper::UpdateScale(double time) const {
    _body->zScale = _scaleLerper.GetValue(time);
    _body->scale = Vector::Both(_body->zScale);
}

void TransformationGroup::Settings(SettingList& list) {
    list("_elements", _elements);
}

void TransformationGroup::Update() {
    // Scaling the step rather than the sum lets a new TimeScale change the speed without a jump.
    _lifetime += FrameTime() * TimeScale;
    for (const MinMaxTransformLerper& element : _elements) {
        if (!element._body) continue;
        element.UpdateScale(_lifetime);
        element.UpdateRotationZ(_lifetime);
    }
}

}
