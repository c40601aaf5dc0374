/*
 * Carries one piece from the tray to a slot. Init gives it shape, colors and home; then the level
 * calls NextDrop, and the drag's events lead through PickUp, FollowSlots and Drop, which completes
 * the waiting task. The captured slot links them: FollowSlots sets it while the piece moves, Drop
 * answers whether there is one, and GlideIntoSlot fills it. After a miss FlyBack restores the
 * state in the tray, and NextDrop may follow again.
 */
#include "games/mosaic/level/Piece.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/mosaic/Gleam.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/touch/Draggable.h"
#include "games/shared/view/Face.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using shared::Sounds;

namespace mosaic {

static constexpr float leastReach = 0.85f;  // as far as a small finger misses on a phone
static constexpr float leastForFace = 0.4f; // on a thinner piece it would be a speck
static constexpr int sortOrderNormal = 20, sortOrderSelected = 350;

void ColorSet::Settings(SettingList& list) {
    list("Piece", Piece)("Shade", Shade);
}

void Piece::Settings(SettingList& list) {
    list("drag", drag)("body", body)("face", face)("shade", shade)("shadeOffset", shadeOffset);
    list("MagnetTime", magnetTime)("ShineTime", shineTime)("trayRadius", trayRadius)("slotRadius", slotRadius);
}

void Piece::Created() {
    // It cannot be grabbed before NextDrop, so not while it slides in.
    drag->SetEnabled(false);
    drag->grabbed.Subscribe(*this, &Piece::PickUp);
    drag->moved.Subscribe(*this, &Piece::FollowSlots);
    drag->dropped.Subscribe(*this, [this] { Drop(!drag->Cancelled()); });
    // A pause that begins or ends during a drag counts as a drop that was not meant, so the piece
    // flies home.
    shared::Visit::Of(*this).pauseChanged.Subscribe(*this, [this](bool) {
        if (drag->Held()) Drop(false);
    });
}

void Piece::Init(MosaicFigure& of, const PieceShape& own, ColorSet colors) {
    figure = of;
    shape = own;
    object->name = NameOf(shape.type);
    body->sprite = shade->sprite = shape.Picture(colors.Piece);
    shade->color = colors.Shade;
    // The shade belongs to the board, so it stays at the slot while the piece moves on.
    shade->object->SetParent(*figure->object);

    const std::vector<Vector> outline = shape.Outline();
    // With the farthest corner 2 from the middle and a trayRadius of 1.5 the scale is 0.75; a
    // piece within the radius keeps 1.
    trayScale = std::min(1.f, trayRadius / std::ranges::max(outline, {}, &Vector::Length).Length());
    body->object->scale = Vector::Both(trayScale);
    shared::FitFace(*face, outline);
    // Judged at the size in the tray: a piece 0.5 thin at scale 0.75 measures 0.375, below 0.4,
    // and gets no face.
    face->shown = trayScale * std::min(shape.size.x, shape.size.y) >= leastForFace;
    drag->home = object->position;
    PutInTray();
}

void Piece::PutInTray() {
    Raise(sortOrderSelected, Masked::Inside);
}

void Piece::Raise(int order, Masked masked) {
    body->order = order;
    face->order = order + 1;
    body->masked = face->masked = masked;
}

Task<> Piece::SlideIn(Vector from, float seconds) {
    object->position = drag->home + from;
    co_await object->MoveTo(drag->home, seconds, Ease::OutBack);
}

Task<bool> Piece::NextDrop() {
    drag->SetEnabled(true);
    // A fresh completion for each try, which Drop fulfils.
    return drop = {};
}

void Piece::PickUp() {
    Raise(sortOrderSelected, Masked::No);
    body->object->ScaleTo({1, 1}, 0.15f);
    Sounds::Of(*this).Play("drag");
    grabbed.Raise();
}

// The nearest that it fits, from as far aside in each direction, whatever the shape.
void Piece::FollowSlots() {
    // A piece 2 across at its thinnest reaches 1 + 0.3 = 1.3; one of 1 would reach 0.8 and gets
    // 0.85.
    float reach = std::max(leastReach, std::min(shape.size.x, shape.size.y) / 2 + slotRadius);
    FigureSlot* nearest = nullptr;
    for (FigureSlot& slot : figure->slots) {
        const float away = Distance(slot.WorldPosition(), object->WorldPosition());
        if (slot.piece || !slot.shape.Fits(shape) || away >= reach) continue;
        nearest = &slot;
        // The reach shrinks to the best so far, so a later slot must be strictly nearer.
        reach = away;
    }
    Capture(nearest);
    moved.Raise();
}

void Piece::Capture(FigureSlot* slot) {
    // This runs at each move, so the face changes only when the slot does; otherwise its loop
    // would start over all the time.
    if (std::exchange(captured, slot) != slot) face->Loop(slot ? "glad" : "idle");
    shade->shown = bool(slot);
    if (slot) shade->object->SetWorldPosition(slot->WorldPosition() + shadeOffset);
}

void Piece::Drop(bool meant) {
    drag->SetEnabled(false);
    // Measured before FlyBack moves the piece. One that was dragged about and brought back home
    // counts as tapped too.
    onlyTapped = Distance(object->position, drag->home) < slotRadius;
    // A drop that was not meant gives up the slot, and so completes with false.
    if (!meant) Capture(nullptr);
    Sounds::Of(*this).Stop("drag");
    drop.Complete(bool(captured));
}

Task<> Piece::GlideIntoSlot() {
    // Claimed before the glide, so that the slot counts as taken from now on. There must be a
    // captured slot, so this may follow only a NextDrop that gave true.
    captured->piece = this;
    object->Get<TouchArea>().SetEnabled(false);
    // Away from the tray, which the level shrinks to nothing at the end.
    object->SetParent(*figure->object);
    co_await object->MoveInWorldTo(captured->WorldPosition(), magnetTime);
    shade->shown = false;
    Raise(sortOrderNormal, Masked::No);
    face->FadeTo(0, 0.6f, Ease::InQuad);
    // Not waited for: the task ends as the piece lands, while gleam and fading face run on.
    Gleam(*body, shineTime);
    Sounds::Of(*this).Play("piecePlaced");
    Sounds::Of(*this).Play("pieceShine");
}

Task<> Piece::FlyBack() {
    if (!onlyTapped) {
        Sounds::Of(*this).Play("wrong");
        face->PlayThenLoop("oh", "idle");
    }
    // After a quick tap the growth begun in PickUp may still be running and would work against the
    // shrinking.
    body->object->StopTweens();
    const float seconds = shared::SecondsHome(object->position, drag->home, magnetTime);
    body->object->ScaleTo(Vector::Both(trayScale), seconds);
    co_await object->MoveTo(drag->home, seconds);
    // Only on arrival, since the tray's mask would hide the piece on its way.
    PutInTray();
}

}
