#include "games/dots/Easel.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Random.h"
#include "games/dots/Dot.h"
#include "games/dots/FigurePart.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using shared::Report;
using shared::Sounds;

namespace dots {

static constexpr float ghostAlpha = 0.22f;

void Easel::Settings(SettingList& list) {
    list("part", partTemplate)("dot", dotTemplate)("confetti", confetti)("sparkles", sparkles);
    list("contours", contours)("image", image)("ghost", ghost)("hand", hand)("idle", idle);
    list("reach", reach)("farthestReach", farthestReach);
    list("ShowDotsTime", ShowDotsTime)("DelayAfterFigureCompleted", DelayAfterFigureCompleted);
    list("FigureImageShowDuration", FigureImageShowDuration)("PartHideDuration", PartHideDuration);
    list("introIdleDelay", introIdleDelay)("idleDelay", idleDelay);
}

void Easel::Created() {
    object->Add<shared::TouchGround>().SetEnabled(false);
    idle->due.Subscribe(*this, &Easel::Hint);
    shared::Visit::Of(*this).pauseChanged.Subscribe(*this, [this](bool) { Lift(); });
}

void Easel::Spawn(const FigureInfo& figure, const Database& database) {
    const auto outlines = figure.Contours();
    joining = Joining(outlines);
    image->sprite = figure.Image;
    contours->alpha = 1;
    ghost->sprite = figure.Image;
    ghost->FadeTo(ghostAlpha, 1);
    for (const PartInfo& info : figure.Parts) {
        const FigurePartParams& crayon = database.FiguresPartParams.at(info.ColorId);
        const std::vector<Vector>& outline = outlines[parts.size()];
        parts.emplace_back(contours->object->Add(partTemplate))->Build(outline, crayon);
        for (const Vector at : outline) dots.emplace_back(contours->object->Add(dotTemplate, at))->SetColor(crayon.LineColor);
    }
}

Task<> Easel::ShowDots() {
    for (const Ref<Dot>& dot : dots) {
        dot->Show(DotState::ReadyToSelect);
        Sounds::Of(*this).Play("dotConnect");
        co_await Seconds(ShowDotsTime / float(dots.size()));
    }
}

Task<> Easel::Draw(bool introFingerPlayed) {
    object->Get<shared::TouchGround>().SetEnabled(drawing = true);
    idle->delay = introFingerPlayed ? idleDelay : introIdleDelay;
    idle->Restart();
    co_await Until([this] { return joining.Completed(); });
    object->Get<shared::TouchGround>().SetEnabled(drawing = false);
    Lift();
}

Task<> Easel::ShowImage() {
    co_await Until([this] { return !lastFilling.Running(); });
    co_await Seconds(DelayAfterFigureCompleted);
    Sounds::Of(*this).Play("pictureAppears");
    Sounds::Of(*this).Play("confetti");
    object->Parent()->Add(confetti, object->position);
    Animate(*contours, contours->alpha, 0, PartHideDuration);
    ghost->FadeTo(0, PartHideDuration);
    co_await image->FadeTo(1, FigureImageShowDuration);
    // The finished drawing comes alive and hops off the paper.
    image->object->ScaleTo({1.3f, 1.3f}, 0.35f, Ease::OutQuad).PingPong().Times(4);
    image->object->PunchRotation(9, 1.4f, 2);
}

void Easel::Clear() {
    contours->object->DestroyChildren();
    parts.clear();
    dots.clear();
    hinted.reset();
    image->color.a = ghost->color.a = 0;
    image->object->StopTweens();
    image->object->scale = {1, 1};
    image->object->rotation = 0;
}

bool Easel::Pressed(Touch& touch) {
    Lift(); // the latest finger draws, so a resting palm does not keep the child from it
    finger = touch.id;
    touch.dragsAtOnce = true;
    idle->Stop();
    hand->Hide();
    fingerAt = touch.In(*object);
    if (const auto meant = joining.DotAt(fingerAt, farthestReach, farthestReach)) Visit(*meant);
    return true;
}

void Easel::Dragged(Touch& touch) {
    if (touch.id == finger) Trace(touch.In(*object));
}

void Easel::Released(Touch& touch) {
    if (touch.id == finger) Lift();
}

// In small steps, so that a quick finger jumps over no dot.
void Easel::Trace(Vector to) {
    const Vector from = std::exchange(fingerAt, to);
    const int steps = 1 + int(Distance(from, to) / reach * 2);
    for (int step = 1; step <= steps; ++step)
        if (const auto dot = joining.DotAt(Between(from, to, float(step) / float(steps)), reach, farthestReach)) Visit(*dot);
    if (const auto selected = joining.Selected()) parts[selected->part]->Stretch(joining.PlaceOf(*selected), to);
}

void Easel::Visit(DotId dot) {
    const std::optional<Segment> joined = joining.Visit(dot);
    Refresh();
    Report::Of(*this).Reach(joined ? "Connected" : "DotTapped");
    if (!joined) return;
    parts[dot.part]->Join(joining.PlaceOf(joined->from), joining.PlaceOf(dot));
    contours->object->Add(sparkles, joining.PlaceOf(dot));
    Sounds::Of(*this).Play("dotConnect");
    if (!joining.Completed(dot.part)) return;
    Sounds::Of(*this).Play("contourReady");
    Report::Of(*this).Reach("ContourCompleted");
    lastFilling = parts[dot.part]->Fill();
}

void Easel::Lift() {
    if (!std::exchange(finger, std::nullopt)) return;
    if (const auto selected = joining.Selected()) parts[selected->part]->LetGo();
    joining.Lift();
    Refresh();
    if (!joining.Completed()) idle->Restart();
}

void Easel::Refresh() {
    for (std::size_t i = 0; i < dots.size(); ++i) dots[i]->Show(joining.StateOf(joining.Dots()[i]));
    if (joining.Selected()) Sounds::Of(*this).Play("dotPulse");
    else Sounds::Of(*this).Stop("dotPulse");
}

// The same two dots until the child has joined them.
void Easel::Hint() {
    idle->delay = idleDelay;
    const std::vector<Segment> missing = joining.Missing();
    if (!hinted || std::ranges::find(missing, *hinted) == missing.end()) hinted = Random(missing);
    hand->Drag({object->ToWorld(joining.PlaceOf(hinted->from)), object->ToWorld(joining.PlaceOf(hinted->to))});
}

}
