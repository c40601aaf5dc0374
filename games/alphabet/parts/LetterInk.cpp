/*
 * SetLetter cuts each stroke into small pieces, and Dab, SetStroke and LightUpLock switch them on.
 * Draw joins neighbouring lit pieces into lines, while Update lets sparks rise from lit ones once
 * a brush is set.
 */
#include "games/alphabet/parts/LetterInk.h"
#include "engine/base/Random.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

static constexpr float pieceLength = 0.03f, sparksPerSecond = 40, lightUpTime = 2.1f;
static constexpr int longestLeap = 16; // in pieces

void LetterInk::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("sparks", sparks);
}

void LetterInk::SetLetter(const Glyph& glyph) {
    bounds = glyph.rimmed.Bounds();
    strokes.clear();
    for (const shared::Path& path : glyph.strokes) {
        auto& pieces = strokes.emplace_back();
        // Rounded up, so pieces are at most 0.03 apart: a length of 1 gives 34 steps and 35
        // pieces. Even an empty length gives one step, which keeps the division below from being
        // by zero.
        const int steps = int(path.Length() / pieceLength) + 1;
        for (int i = 0; i <= steps; ++i) pieces.push_back({path.At(path.Length() * float(i) / float(steps))});
    }
}

void LetterInk::SetBrush(const Template<>& brush) {
    sparks = object->Scene().Add(brush).Get<ParticleSystem>();
    // The system emits nothing by itself; Update places each spark.
    sparks->rate = 0;
    sparks->order = order + 1;
}

void LetterInk::Dab(int stroke, Vector at) {
    auto& pieces = strokes.at(stroke);
    const auto away = [local = object->ToLocal(at)](const Piece& piece) { return Distance(piece.at, local); };
    const int nearest = int(std::ranges::min_element(pieces, {}, away) - pieces.begin());
    // With the last dab at piece 10, one at 20 lights 10 to 20, but one at 40 lights 40 alone: so
    // long a leap is taken for a new start.
    const int from = lastDab && std::abs(*lastDab - nearest) <= longestLeap ? *lastDab : nearest;
    for (int i = std::min(from, nearest); i <= std::max(from, nearest); ++i) pieces[i].on = true;
    lastDab = nearest;
}

void LetterInk::SetStroke(int stroke, bool on) {
    for (Piece& piece : strokes.at(stroke)) piece.on = on;
    lastDab.reset();
}

void LetterInk::LightUpLock() {
    // The delayed calls hold references to the pieces, so `strokes` must stay as it is until they
    // have run.
    for (auto& pieces : strokes)
        for (Piece& piece : pieces) CallAfter(*this, Random(0, lightUpTime), [&piece] { piece.on = true; });
}

void LetterInk::Update() {
    if (!sparks || strokes.empty()) return;
    // The fraction left over is carried to the next frame, so the rate does not depend on the
    // frame rate. A draw that hits an unlit piece gives no spark; the glow thus grows with the
    // ink.
    for (sparksOwed += sparksPerSecond * FrameTime(); sparksOwed >= 1; --sparksOwed)
        if (const Piece& piece = Random(Random(strokes)); piece.on) sparks->EmitAt(object->ToWorld(piece.at));
}

void LetterInk::Draw(Painter& painter) const {
    const Stroke pen{.width = Glyph::penWidth};
    std::vector<Vector> run;
    for (const auto& pieces : strokes)
        for (const Piece& piece : pieces) {
            if (piece.on) run.push_back(piece.at);
            // A run is painted at the first unlit piece after it, or at the stroke's last piece,
            // so two strokes are not joined.
            if (run.empty() || (piece.on && &piece != &pieces.back())) continue;
            pen.Paint(painter, run, painter.Placed());
            run.clear();
        }
}

}
