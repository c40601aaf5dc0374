#include "games/painting/GameLoop.h"
#include "common/widgets/IdleTimer.h"
#include "engine/drawing/Camera.h"
#include "games/painting/paint/FingerFeedback.h"
#include "games/painting/paint/InputController.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace painting {

// A narrow screen steps back, so that the part stays clear of the tools.
static float ImageScaleAt(float aspect) {
    constexpr float minAspect = 1.333f, maxAspect = 2;
    return Between(0.8f, 1, std::clamp((aspect - minAspect) / (maxAspect - minAspect), 0.f, 1.f));
}

static constexpr float usualCameraSize = 5;

// The tools' share of the screen's height, on either side. The part lies between them.
static constexpr float toolsOnLeft = 0.18f, toolsOnRight = 0.265f;

static float CameraSizeFor(const Box& part, float aspect) {
    constexpr float closest = 2.6f;
    const float betweenTools = part.Size().x / 2 / (aspect - toolsOnLeft - toolsOnRight) * ImageScaleAt(aspect);
    return std::max({closest, part.Size().y * 0.56f, part.Size().x * 0.42f, betweenTools});
}

void GameLoop::Settings(SettingList& list) {
    list("image", imageTemplate)("camera", camera)("input", input)("feedback", feedback)("screen", screen);
    list("hand", hand)("idle", idle)("confetti", confetti)("validation", validation);
    list("brushSprite", brushSprite)("eraserSprite", eraserSprite)("brushRadius", brushRadius)("eraserRadius", eraserRadius);
    list("DelayBeforeStart", delayBeforeStart)("FadePartTime", fadePartTime)("DelayBeforeNextPart", delayBeforeNextPart);
    list("cameraZoomOutTime", cameraTime)("RestartDelay", restartDelay)("sizeOnCanvas", sizeOnCanvas);
    list("autoComplete", autoComplete)("autoCompleteTimeout", autoCompleteTimeout);
    list("firstPartHintDelay", firstPartHintDelay)("otherPartsHintDelay", otherPartsHintDelay);
}

void GameLoop::Created() {
    input->startTouch.Subscribe(*this, [this] { completingByItself.Stop(); });
    input->holding.Subscribe(*this, &GameLoop::Draw);
    input->stopTouch.Subscribe(*this, &GameLoop::OnLift);
    screen->toolClicked.Subscribe(*this, &GameLoop::OnToolClicked);
    screen->nextPartClicked.Subscribe(*this, [this] { partDone.Complete(true); });
    idle->due.Subscribe(*this, &GameLoop::ShowHint);
    idle->touched.Subscribe(*hand, &Hand::Hide);
}

// The window may change its shape in the middle of a part.
void GameLoop::Update() {
    if (part && camera->Aspect() != fittedAspect) MoveCameraToPart(*part);
}

Task<> GameLoop::Paint(std::string imageName, Session& of) {
    session = &of;
    Report& report = Report::Of(*this);
    report.Set("level", imageName);
    report.Set("paintTaps", paintTaps = 0);
    report.Set("eraserTaps", eraserTaps = 0);
    report.Reach("GameStart");
    Voice::Of(*this).Say(session->tutorial ? "intro_tutorial" : "intro");
    LayOut(imageName);
    TakeTool(screen->SelectColor(session->colorIndex));
    nextExplained = false;

    screen->SetEraserInteractable(false);
    co_await Seconds(delayBeforeStart);
    screen->SetEraserInteractable(true);
    const int parts = int(image->Parts().size());
    for (int index = 0; index < parts; ++index) {
        if (index > 0) co_await Seconds(delayBeforeNextPart);
        if (index == 1) report.Reach("FirstPartCompleted");
        else if (index == parts - 1) report.Reach("LastPartStarted");
        co_await Colour(index);
    }
}

void GameLoop::LayOut(const std::string& imageName) {
    if (image) image->object->Destroy();
    image = object->Add(imageTemplate);
    image->Init(imageName);
    canvases.clear();
    const std::vector<ImageObject::Contour>& contours = image->Contours();
    std::vector<Pixels> masks;
    for (const ImageObject::Contour& contour : contours) masks.push_back(contour.art->Mask());
    for (std::size_t i = 0; i < contours.size(); ++i) {
        const auto hidden = [&](Vector at) {
            const auto place = [&](std::size_t of) { return std::pair(contours[of].description.SortOrder, of); };
            for (std::size_t k = 0; k < contours.size(); ++k)
                if (place(k) > place(i) && IsInside(masks[k], contours[k].art->Bounds(), at)) return true;
            return false;
        };
        contours[i].target->sprite = canvases.emplace_back(masks[i], contours[i].art->Bounds(), validation, hidden).GetSprite();
    }
}

Task<> GameLoop::Colour(int index) {
    Sounds::Of(*this).Play("partChange");
    MoveCameraToPart(index);
    image->ShowOnly(index, fadePartTime);
    co_await Seconds(fadePartTime * 2);

    part = index;
    effectPlayed = false;
    input->SetLocked(false);
    idle->delay = index == 0 && session->tutorial ? firstPartHintDelay : otherPartsHintDelay;
    idle->Restart();
    const bool byButton = co_await (partDone = {});
    EndPainting();
    if (byButton && index + 2 < std::ssize(image->Parts())) Voice::Of(*this).Say("part");
    co_await Seconds(fadePartTime);
}

void GameLoop::EndPainting() {
    part.reset();
    completingByItself.Stop();
    input->SetLocked(true);
    idle->Stop();
    hand->Hide();
    RefreshButtons();
}

void GameLoop::MoveCamera(Vector to, float size) {
    camera->object->MoveTo(to, cameraTime, Ease::InOutQuad);
    Animate(*camera, camera->size, size, cameraTime, Ease::InOutQuad);
}

void GameLoop::MoveCameraToPart(int index) {
    const PartDescription& description = image->Parts()[index];
    const Box bounds = image->BoundsOf(index);
    fittedAspect = camera->Aspect();
    const float size = description.CameraSize.value_or(CameraSizeFor(bounds, fittedAspect)) / ImageScaleAt(fittedAspect);
    const Vector middle = bounds.Centre() + Vector{(toolsOnRight - toolsOnLeft) * size, 0};
    MoveCamera(description.CameraPosition.value_or(middle), size);
}

void GameLoop::TakeTool(std::optional<Color> tool) {
    color = tool;
    feedback->SetColor(tool);
    session->colorIndex = screen->ColorIndex();
}

void GameLoop::OnToolClicked(std::optional<Color> tool) {
    TakeTool(tool);
    if (!tool) return Report::Of(*this).Set("eraserTaps", ++eraserTaps);
    Report::Of(*this).Set("paintTaps", ++paintTaps);
    if (!std::exchange(session->colorWasClicked, true) && session->tutorial) Voice::Of(*this).Say("color_selected");
}

void GameLoop::Draw(Vector finger) {
    image->Eyes().LookAt(finger);
    const std::vector<Vector> places = stroke.To(finger);
    const float scale = image->Parts()[*part].BrushScale;
    const Brush brush{color ? brushSprite : eraserSprite, (color ? brushRadius : eraserRadius) * scale, color};
    for (std::size_t i = 0; i < canvases.size(); ++i) {
        if (image->Contours()[i].part != part) continue;
        canvases[i].Stamp(places, brush);
        if (*part == 0 && canvases[i].CompletenessAmount() > 0) Report::Of(*this).Reach("FirstTap");
    }
    if (!IsFull()) effectPlayed = false;
    RefreshButtons();
}

float GameLoop::CompletenessAmount() const {
    const auto least = LeastColoured();
    return least ? canvases[*least].CompletenessAmount() : 0;
}

std::optional<std::size_t> GameLoop::LeastColoured() const {
    std::optional<std::size_t> least;
    for (std::size_t i = 0; i < canvases.size(); ++i)
        if (image->Contours()[i].part == part &&
            (!least || canvases[i].CompletenessAmount() < canvases[*least].CompletenessAmount()))
            least = i;
    return least;
}

void GameLoop::OnLift() {
    stroke.End();
    image->Eyes().LookAhead();
    RefreshButtons();
    if (!IsFull()) return;
    if (autoComplete) completingByItself = CallAfter(*this, autoCompleteTimeout, [this] { partDone.Complete(false); });
    if (!std::exchange(effectPlayed, true)) image->PlayPartComplete(*part);
}

// The next button never appears in the middle of a stroke.
void GameLoop::RefreshButtons() {
    const bool enabled = IsFull() && (!input->IsTouching() || screen->NextButtonEnabled());
    screen->SetNextButtonEnabled(enabled);
    if (enabled && !std::exchange(nextExplained, true)) Voice::Of(*this).Say("tap_next");
}

// What the least coloured contour lacks. Below the eyes, if that is much of it.
std::vector<Vector> GameLoop::PlacesToShow() const {
    const std::size_t least = *LeastColoured();
    std::vector<Vector> places = canvases[least].Missing();
    const Box eyes = image->EyesArea();
    const auto below = [&](Vector at) { return at.y < eyes.min.y; };
    if (image->Contours()[least].art->Bounds().Contains(eyes.Centre()) &&
        std::ranges::count_if(places, below) > std::ssize(places) / 4)
        std::erase_if(places, std::not_fn(below));
    return places;
}

// The hand scribbles where colour is missing. With the eraser that would colour nothing.
void GameLoop::ShowHint() {
    if (!part || IsFull()) return;
    if (!color) return screen->OfferCrayon();
    const std::vector<Vector> places = PlacesToShow();
    Box area{places.front(), places.front()};
    for (const Vector place : places) area = area.With(place);
    std::vector<Vector> way;
    for (const Vector share : {Vector{-0.22f, 0.22f}, {0.22f, 0.14f}, {-0.22f, -0.04f}, {0.22f, -0.12f}, {-0.1f, -0.24f}}) {
        const Vector wanted = area.Centre() + area.Size() * share;
        way.push_back(*std::ranges::min_element(places, {}, [&](Vector place) { return Distance(place, wanted); }));
    }
    hand->object->scale = Vector::Both(camera->size / usualCameraSize); // as large on the screen as in every game
    hand->Drag(way);
}

Task<Ending> GameLoop::Finish() {
    image->ShowOnly(std::nullopt, fadePartTime);
    MoveCamera({}, sizeOnCanvas);
    const Task<> buttons = screen->ShowFinishButtons();
    Report::Of(*this).Reach("GameEnd");
    co_await Seconds(cameraTime);
    Voice::Of(*this).Say("image");
    Sounds::Of(*this).Play("cheer");
    object->Add(confetti);
    image->PlayComplete();
    co_await buttons;
    Report::Of(*this).Reach("Victory");
    co_return co_await screen->NextEnding();
}

Task<> GameLoop::Restart() {
    screen->HideFinishButtons();
    co_await Seconds(restartDelay);
    screen->ShowColorButtons();
}

void GameLoop::Stop() {
    EndWaitingTasks();
    EndPainting();
    screen->EndWaitingTasks();
}

}
