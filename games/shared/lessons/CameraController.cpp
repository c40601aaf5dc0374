/*
 * Moves the camera by setting a goal and damping towards it frame by frame. MoveTo, panning,
 * Translate and the soft return differ mainly in goal and moveTime: HeadFor clamps the goal to the
 * bounds, and Update steps there, reports the relative position and, on arrival, unlocks and
 * completes MoveTo. JumpTo skips the damping. Zoom is a task of its own that changes only the
 * camera's size. The other components attach to this: fingers pan, objects held at the border
 * push, and parallax layers follow the relative position.
 */
#include "games/shared/lessons/CameraController.h"
#include "common/scene/Placing.h"
#include "engine/base/Approach.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace shared {

static constexpr float longestZoom = 5; // seconds

void CameraController::Settings(SettingList& list) {
    list("moveBounds", moveBounds)("fitSizeTypeOnStart", fitSizeTypeOnStart)("distanceThreshold", distanceThreshold);
    list("maxMoveSpeed", maxMoveSpeed)("defaultMoveSpeed", defaultMoveSpeed)("translateSpeed", translateSpeed);
    list("panSpeed", panSpeed)("panInertion", panInertion)("stopPanInertionMultiplier", stopPanInertionMultiplier);
    list("zoomSpeed", zoomSpeed)("maxZoomMultiplier", maxZoomMultiplier);
}

void CameraController::Created() {
    // Read before the bounds are set, because FitSize may replace it, and with None it has to hold
    // the camera's own size.
    initialZoom = GetCamera().size;
    SetMoveBounds(moveBounds, true, fitSizeTypeOnStart);
    ReturnCameraToMoveBounds(true);
}

void CameraController::SetMoveBounds(const Markers& markers, bool alsoSetInitial, FitSizeType fit) {
    // Starts from the present bounds, so a side without a marker keeps its value.
    Box bounds = moveBounds;
    if (markers.left) bounds.min.x = markers.left->WorldPosition().x;
    if (markers.right) bounds.max.x = markers.right->WorldPosition().x;
    if (markers.bottom) bounds.min.y = markers.bottom->WorldPosition().y;
    if (markers.top) bounds.max.y = markers.top->WorldPosition().y;
    SetMoveBounds(bounds, alsoSetInitial, fit);
}

void CameraController::SetMoveBounds(Box bounds, bool alsoSetInitial, FitSizeType fit) {
    moveBounds = bounds;
    // The fit and the initial bounds come before the events, since RelativePosition depends on
    // both the camera's size and those bounds.
    FitSize(fit);
    if (alsoSetInitial) initialBounds = bounds;
    OnUpdateMoveBounds.Raise(bounds);
    OnChangeRelativePosition.Raise(RelativePosition());
}

void CameraController::FitSize(FitSizeType fit) {
    const Vector room = moveBounds.Size();
    // Bounds without width or height would shrink the view to nothing.
    if (fit == FitSizeType::None || room.x == 0 || room.y == 0) return;
    Camera& camera = GetCamera();
    // The size is half the view's height. A room of 20 by 8 at aspect 2 gives min(10, 8) / 2 = 4;
    // ClampToBounds then turns a size of 5 into 4 but keeps 3, and Maximize gives 4 for both.
    const float largest = std::min(room.x / camera.Aspect(), room.y) / 2;
    initialZoom = camera.size = fit == FitSizeType::Maximize ? largest : std::min(camera.size, largest);
}

// Where the middle of the view may be.
Box CameraController::Centres(const Box& bounds) const {
    const Camera& camera = GetCamera();
    const Vector half{camera.size * camera.Aspect(), camera.size};
    Box centres{bounds.min + half, bounds.max - half};
    // A view larger than its bounds leaves min above max. With bounds from 0 to 10 and a half view
    // of 6, x becomes 4 for both and y becomes 6 for both.
    centres.min.x = std::min(centres.min.x, centres.max.x);
    centres.max.y = std::max(centres.min.y, centres.max.y);
    return centres;
}

Vector CameraController::RelativePosition() const {
    const Box centres = Centres(initialBounds);
    const Vector way = object->WorldPosition() - centres.min, whole = centres.Size();
    // An axis with no room to move counts as 0, which also avoids a division by zero.
    const auto share = [](float part, float of) { return of > 0 ? std::clamp(part / of, 0.f, 1.f) : 0; };
    return {share(way.x, whole.x), share(way.y, whole.y)};
}

void CameraController::ReturnCameraToMoveBounds(bool instant) {
    if (instant) JumpTo(object->WorldPosition());
    else HeadFor(object->WorldPosition());
}

Task<> CameraController::MoveTo(Vector target, std::optional<float> moveSpeed) {
    // The former awaiter is told last: it may ask for another move at once, and the lines between
    // would overwrite that one.
    const Completion<> mine, replaced = std::exchange(arrival, mine);
    const float speed = moveSpeed.value_or(defaultMoveSpeed);
    locked = true;
    // Ends a pan that is under way, so its further Pan and EndPan calls do nothing. Clearing the
    // goal as well makes HeadFor start from rest.
    panStart.reset();
    desired.reset();
    // A damping time, not the length of the trip: 12 units at speed 2 give 12 / 20 = 0.6. A speed
    // of 0 or less divides by 0.1 instead.
    moveTime = Distance(object->WorldPosition(), target) / (speed > 0 ? speed * 10 : 0.1f);
    HeadFor(target);
    replaced.Cancel();
    return mine;
}

void CameraController::JumpTo(Vector target) {
    desired.reset();
    locked = false;
    Place(common::Clamp(target, Centres(moveBounds)));
    arrival.Cancel();
}

void CameraController::HeadFor(Vector target) {
    // Speed is kept when the goal only shifts, so a pan or a push goes on without a jerk.
    if (!desired) velocity = {};
    desired = common::Clamp(target, Centres(moveBounds));
}

void CameraController::Place(Vector at) {
    object->SetWorldPosition(at);
    OnChangeRelativePosition.Raise(RelativePosition());
}

void CameraController::Update() {
    if (!desired) return;
    const Vector from = object->WorldPosition(), goal = *desired;
    // The damped step is capped: at a speed of 30 and frames of 0.02 seconds, to 0.6 units.
    const Vector at = MoveTowards(from, SmoothDamp(from, goal, velocity, moveTime, FrameTime()), maxMoveSpeed * FrameTime());
    Place(at);
    // Place raises an event whose listener may set or clear the goal; such a change must not count
    // as this arrival. While a finger pans, the goal stays too, ready for its next move.
    if (panStart || desired != goal || Distance(at, goal) > distanceThreshold) return;
    // The state is cleared before the awaiter hears of it, as it may start the next move right
    // there.
    desired.reset();
    locked = false;
    arrival.Complete();
}

float CameraController::SetZoom(float multiplier, bool instant, std::function<void()> onEndZoom) {
    multiplier = std::clamp(multiplier, 1.f, maxZoomMultiplier);
    zooming.Stop();
    // With the size already there, Zoom has no way left and goes straight to onEnd. From an
    // initial size of 5, a multiplier of 2 gives 2.5.
    if (instant) GetCamera().size = initialZoom / multiplier;
    zooming = Zoom(initialZoom / multiplier, std::move(onEndZoom));
    return multiplier;
}

Task<> CameraController::Zoom(float size, std::function<void()> onEnd) {
    float speed = 0;
    // Ends when the size is within 0.001 or the time is up; the exact size is set afterwards in
    // both cases. zoomSpeed acts as a damping time, so a larger value zooms more slowly.
    for (float time = 0; std::abs(GetCamera().size - size) > 1e-3f && time < longestZoom; time += FrameTime()) {
        GetCamera().size = SmoothDamp(GetCamera().size, size, speed, zoomSpeed * 0.1f, FrameTime());
        co_await NextFrame();
    }
    GetCamera().size = size;
    if (onEnd) onEnd();
}

void CameraController::StartPan() {
    if (locked) return;
    panStart = object->WorldPosition();
    moveTime = panInertion / 2;
    // The goal becomes the present place, which brings a glide still under way to a halt under the
    // finger.
    HeadFor(*panStart);
}

void CameraController::Pan(Vector offset) {
    // The offset is the whole way since StartPan, not the last step. A tenth of a screen at a
    // panSpeed of 12 moves the goal 1.2 units.
    if (panStart) HeadFor(*panStart + offset * panSpeed);
}

void CameraController::EndPan() {
    // Lets the camera glide out, with 0.15 * 2.5 = 0.375 by default. Where no pan is on, or MoveTo
    // has ended it, moveTime stays as it is.
    if (std::exchange(panStart, std::nullopt)) moveTime *= stopPanInertionMultiplier;
}

void CameraController::Translate(Vector direction) {
    if (locked) return;
    moveTime = 1 / translateSpeed;
    // Measured from the present place, so repeated calls keep the goal ahead, and the camera
    // settles soon after they cease.
    HeadFor(object->WorldPosition() + direction);
}

void CameraDragHandler::Settings(SettingList& list) {
    list("controller", controller)("horizontal", horizontal)("vertical", vertical);
}

bool CameraDragHandler::Pressed(Touch& touch) {
    InputElement::Pressed(touch);
    if (Locked()) return true;
    finger = touch.Keep();
    controller->StartPan();
    return true;
}

void CameraDragHandler::Update() {
    if (!finger) return;
    const Vector axes{float(horizontal), float(vertical)};
    // Start minus present place, so the camera goes against the finger and the scene along with
    // it. An axis that is switched off is multiplied by 0.
    if (!Locked()) controller->Pan((finger->began - finger->at) * axes / controller->GetCamera().TargetSize());
    if (finger->down && !Locked()) return;
    finger = nullptr;
    controller->EndPan();
}

void BorderTrigger::Settings(SettingList& list) {
    list("direction", direction)("size", size);
}

void BorderTrigger::Update() {
    CameraController& controller = *object->FindAbove<CameraController>();
    const Box view = controller.GetCamera().WorldBounds();
    // In a view 16 wide, with direction (1, 0) and size 2, the strip begins 8 - 1 = 7 from the
    // centre. The first object found in it is enough, so two do not push twice.
    const float begins = std::abs(Dot(view.Size() / 2, direction)) - size / 2;
    for (const Ref<DragableObject>& one : object->Scene().FindAllBelow<DragableObject>())
        if (one->IsDragged() && Dot(one->object->WorldPosition() - view.Centre(), direction) >= begins)
            return controller.Translate(direction);
}

void ParallaxObject::Settings(SettingList& list) {
    list("parallaxAmplitude", parallaxAmplitude)("inverseScroll", inverseScroll);
    list("useParallaxForLocalPosition", useParallaxForLocalPosition);
}

void ParallaxObject::Started() {
    zero = useParallaxForLocalPosition ? object->position : object->WorldPosition();
    const Ref<CameraController> controller = FindInScene<CameraController>();
    if (!controller) return;
    controller->OnChangeRelativePosition.Subscribe(*this, &ParallaxObject::Follow);
    // The event tells only of later changes, so the first position is fetched here.
    Follow(controller->RelativePosition());
}

void ParallaxObject::Follow(Vector relative) {
    // Maps 0 to 1 onto -1 to 1, so the layer is at its own place when the camera is in the middle.
    // At 0.75 and an amplitude of 2 it is shifted by -1.
    const Vector at = zero - (relative * 2 - Vector{1, 1}) * parallaxAmplitude * (inverseScroll ? -1 : 1);
    if (useParallaxForLocalPosition) object->position = at;
    else object->SetWorldPosition(at);
}

void TestCameraController::Settings(SettingList& list) {
    list("left", markers.left)("right", markers.right)("top", markers.top)("bottom", markers.bottom)("moveSpeed", moveSpeed);
    list("pans", pans)("forced", forced);
}

void TestCameraController::Started() {
    controller = object->Get<CameraController>();
    controller->SetMoveBounds(markers, true);
    Input& input = Engine::Current().Get<Input>();
    // Keeps the multiplier as limited by SetZoom, so turning on past a limit does not pile up.
    input.wheelTurned.Subscribe(*this, [this](Vector, Vector turn) { zoom = controller->SetZoom(zoom + turn.y / 10, forced); });
    input.keyPressed.Subscribe(*this, &TestCameraController::OnKey);
    input.typed.Subscribe(*this, &TestCameraController::OnTyped);
    if (pans) input.fingerChanged.Subscribe(*this, &TestCameraController::OnFinger);
}

void TestCameraController::OnFinger(const Finger& finger) {
    const Camera& camera = controller->GetCamera();
    if (finger.phase == FingerPhase::Began) {
        // A second finger only names a place to go to. Its later changes fail the id check below.
        if (panning) return GoTo(camera.ScreenToWorld(finger.at));
        panning = finger.id;
        pressedAt = finger.at;
        controller->StartPan();
    }
    if (panning != finger.id) return;
    controller->Pan((pressedAt - finger.at) / camera.TargetSize().y);
    if (finger.Down()) return;
    panning.reset();
    controller->EndPan();
}

void TestCameraController::OnKey(Key key) {
    if (key == Key::Enter) GoTo({});
    if (key == Key::End) forced = !forced;
    if (key == Key::Left || key == Key::Right) OnTyped(key == Key::Left ? "a" : "d");
}

void TestCameraController::OnTyped(const std::string& text) {
    // Opposite keys are subtracted: "d" gives (1, 0) and "a" gives (-1, 0). Other text gives zero
    // and pushes nothing.
    const Vector push{float((text == "d") - (text == "a")), float((text == "w") - (text == "s"))};
    if (push != Vector{}) controller->Translate(push);
    if (text == " ") controller->SetMoveBounds(markers);
}

void TestCameraController::GoTo(Vector target) {
    if (forced) controller->JumpTo(target);
    else controller->MoveTo(target, moveSpeed);
}

}
