/*
 * Blends the landscape between states of the day, drifts objects across it, and fits shadows and
 * glints to the sun. DayTimeViewer acts when it is called, through tweens that end in a state's
 * colours and places, while the others adjust their objects every frame. Shadow and glint look for
 * a Sun until one is found, and then hold on to it.
 */
#include "games/shared/scenery/Landscape.h"
#include "common/scene/Aspects.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace shared {

static constexpr float dayTransitionTime = 5;

void DayTimeState::Settings(SettingList& list) {
    list("sunPosition", sunPosition)("moonPosition", moonPosition)("skyColor", skyColor)("cloudColor", cloudColor);
    list("mountColor", mountColor)("seaFarColor", seaFarColor)("seaMidColor", seaMidColor)("seaNearColor", seaNearColor);
}

void DayTimeViewer::Settings(SettingList& list) {
    list("states", states)("sky", sky)("farWater", farWater)("midWater", midWater)("nearWater", nearWater);
    list("mountains", mountains)("clouds", clouds)("sun", sun)("moon", moon)("windowBlicks", windowBlicks);
    list.Operation("SetTime", [this](const Json& state) { SetTime(int(state.AsInteger())); });
    list.Operation("SetTimeInstantly", [this](const Json& cycle) { SetTimeInstantly(float(cycle.AsNumber())); });
}

void DayTimeViewer::SetTime(int state) {
    Apply(states.at(state), dayTransitionTime);
}

void DayTimeViewer::SetTimeInstantly(float normalizedDayCycle) {
    // With three states, 1 or more picks index 2, and 0.4 picks index 0. An empty list makes `at`
    // throw.
    const DayTimeState& state = states.at(normalizedDayCycle >= 1 ? DayStatesCount() : 0);
    Apply(state, 0);
    for (const Ref<Drawable>& cloud : clouds) cloud->color = state.cloudColor;
    if (windowBlicks) windowBlicks->SetActive(normalizedDayCycle < 1);
}

void DayTimeViewer::Apply(const DayTimeState& state, float seconds) {
    // An earlier change still under way would otherwise go on writing its own colours.
    StopTweens();
    const Sequence all(*this);
    const auto paint = [&](const Drawables& group, Color color) {
        for (const Ref<Drawable>& one : group) all.Insert(0, one->ColorTo(color, seconds, Ease::Linear));
    };
    paint(sky, state.skyColor);
    paint(farWater, state.seaFarColor);
    paint(midWater, state.seaMidColor);
    paint(nearWater, state.seaNearColor);
    paint(mountains, state.mountColor);
    if (sun) all.Insert(0, sun->MoveInWorldTo(state.sunPosition, seconds, Ease::Linear));
    if (moon) all.Insert(0, moon->MoveInWorldTo(state.moonPosition, seconds, Ease::Linear));
    // With no duration the sequence is completed on the spot, not left to the coming frames.
    if (seconds == 0) all.Complete();
}

void ObjectMover::Settings(SettingList& list) {
    list("speed", speed)("leftBound", leftBound)("rightBound", rightBound);
}

void ObjectMover::Update() {
    for (Object* one : object->Children()) {
        const Vector at = one->WorldPosition() - Vector{speed * FrameTime(), 0};
        // One that passes the left bound lands exactly on the right one, however far it overshot.
        one->SetWorldPosition({at.x < leftBound ? rightBound : at.x, at.y});
    }
}

void PerspectiveRatioOffset::Settings(SettingList& list) {
    list("screenRatioOffsetY", screenRatioOffsetY);
}

void PerspectiveRatioOffset::LateUpdate() {
    const float wanted = (common::CurrentAspect() - 4 / 3.f) * screenRatioOffsetY;
    // Only the difference from the last frame is added, so whatever else moves the object in y is
    // kept. At 16:9 and an offset of 0.9 the first frame adds 0.4, and the next ones nothing until
    // the shape changes.
    object->position.y += wanted - std::exchange(applied, wanted);
}

Ref<Sun> Sun::Of(const Owner& owner) {
    return owner.GetScope().Kept().Parent()->FindBelow<Sun>();
}

void Shadow2D::Settings(SettingList& list) {
    MeshRenderer::Settings(list);
    list("length", length)("width", width)("spreading", spreading);
}

void Shadow2D::LateUpdate() {
    if (!sun && !(sun = Sun::Of(*this))) return;
    const Vector light = sun->object->WorldPosition();
    // The clamps limit the lean to 1.4 across for each 1 down, and the growth to a third: a light
    // at y 1.5 gives 0.495, raised to 0.75, so the shadow reaches length / 0.75.
    const float aside = std::clamp(object->WorldPosition().x - light.x, -7.f, 7.f),
                height = std::clamp(light.y * 0.33f, 0.75f, 1.f);
    const Vector far = Vector{0.2f * aside, -1}.Direction() * length / height, half{width / 2, 0};
    // The corners are far left, near right, far right and near left; the two triangles share the
    // edge from far left to near right.
    mesh = {.corners = {{far - half * spreading, {0, 1}}, {half, {1, 0}}, {far + half * spreading, {1, 1}}, {-half, {0, 0}}},
            .triangles = {0, 1, 2, 0, 1, 3}};
}

void SunSpecular::LateUpdate() {
    if (sun || (sun = Sun::Of(*this))) object->SetWorldPosition({sun->object->WorldPosition().x, object->WorldPosition().y});
}

}
