/*
 * Replaces the placed pieces by one animated body that looks the same at first. Wake loads the
 * figure's moves, and Embody puts each piece's picture into the matching part, takes over one
 * piece's face and switches the piece off. Shine and Rejoice then work on that body and face, so
 * Wake must come first.
 */
#include "games/mosaic/level/LivingFigure.h"
#include "engine/scene/Scope.h"
#include "games/mosaic/Gleam.h"
#include "games/mosaic/level/Piece.h"

using namespace engine;

namespace mosaic {

static constexpr int overPhotos = 385;

void LivingFigure::Wake(const std::vector<FigureSlot>& slots, const std::string& name) {
    // A copy, because Embody writes this figure's pictures into it and the loaded file should stay
    // as it was.
    const auto file = std::make_shared<FigureFile>(*GetScope().resources.Load<FigureFile>("Mosaic/Life/" + name));
    body = object->Add<Figure>();
    body->order = slots.front().piece->Order();
    body->SetFile(file);
    for (const FigureSlot& slot : slots) Embody(slot, *file);
    // The face is set by the loop above, at the part on which "face" hangs.
    if (face->File()->data->skins.contains(name)) face->SetSkins({name});
    // The last piece's face fades out over 0.6 s from its landing, and by default only 0.5 s have
    // passed, so that fade could still work against this one.
    face->StopTweens();
    face->FadeTo(1, 0.3f);
    face->PlayThenLoop("glad", "idle");
    object->PunchScale({0.06f, 0.08f}, 0.6f, 2);
}

// Picture and face stay where the piece lies, whichever joint they now turn round.
void LivingFigure::Embody(const FigureSlot& slot, FigureFile& file) {
    const FigureData& data = *file.data;
    const int part = data.FindPart(slot.shape.name);
    Vector joint;
    // Adds up the offsets from the part to its root: a part at (0, 100) under a root at (50, 0)
    // has its joint at (50, 100).
    for (int above = part; above >= 0; above = data.parts[above].parent) joint += data.parts[above].at;
    const Vector fromJoint = slot.shape.at - joint / usualPixelsPerUnit;
    const Sprite picture = slot.piece->Picture();
    // The pivot is a share of the size. A picture 2 wide with its pivot at 0.5, lying 1 to the
    // right of the joint, gets 0.5 - 1 / 2 = 0, its left edge.
    file.sprites.at(data.rest.at(part).picture) =
        picture.WithPivot(picture.Pivot() - fromJoint / picture.Size()).WithPixelsPerUnit(1);

    if (data.parts.at(data.FindPart("face")).parent == part) {
        Object& seat = object->Add("Seat");
        body->Joint("face").Carry(seat);
        face = slot.piece->Face();
        face->object->SetParent(seat, Object::Keep::Local);
        face->object->position += fromJoint;
    }
    // Only after the face has moved to its seat, or it would vanish with the piece.
    slot.piece->object->SetActive(false);
}

void LivingFigure::Shine() {
    // Two sweeps at once would both write the same material.
    shining.Stop();
    shining = Gleam(*body, 0.5f);
}

void LivingFigure::Rejoice() {
    body->order = overPhotos;
    face->order = overPhotos + 1;
    body->Loop("glad");
    face->Loop("glad");
}

}
