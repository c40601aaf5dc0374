/*
 * Judges a finger's path against the strokes of a letter, one after another. Move hands each point
 * to Brush, which marks the nodes it passes, and EndDrawing closes the attempt, going on to the
 * next stroke only if the end and all nodes were reached. BeginStroke then clears the marks.
 */
#include "games/alphabet/tracing/StrokeJudge.h"
#include <algorithm>

using namespace engine;
using shared::Path;

namespace alphabet {

static constexpr float nodeSpacing = 1.1f;

std::vector<Vector> NodesOf(const Path& stroke) {
    // Rounded so that the nodes are evenly spread: length 3 gives 3 steps of 1. Below half the
    // spacing there are 0 steps, and the start is the only node.
    const int steps = int(std::round(stroke.Length() / nodeSpacing));
    std::vector<Vector> nodes{stroke.At(0)};
    for (int i = 1; i <= steps; ++i) nodes.push_back(stroke.At(stroke.Length() * float(i) / float(steps)));
    return nodes;
}

static Vector NearestPointOnLine(Vector from, Vector to, Vector point) {
    const Vector way = (to - from).Direction();
    // The clamp keeps the point between the ends: from (0, 0) to (4, 0), the point (6, 1) gives
    // (4, 0).
    return from + way * std::clamp(Dot(point - from, way), 0.f, Distance(from, to));
}

static Vector NearestPointOn(const std::vector<Vector>& line, Vector point) {
    Vector nearest = line.front();
    for (std::size_t i = 1; i < line.size(); ++i)
        if (const Vector on = NearestPointOnLine(line[i - 1], line[i], point); Distance(on, point) < Distance(nearest, point))
            nearest = on;
    return nearest;
}

StrokeJudge::StrokeJudge(std::vector<Path> strokes) : strokes(std::move(strokes)) {
    BeginStroke();
}

void StrokeJudge::BeginStroke() {
    startTouched = endTouched = false;
    // After the last stroke there is none to read, so the old nodes stay.
    if (!Complete()) nodes = NodesOf(Stroke());
    touched.assign(nodes.size(), false);
}

bool StrokeJudge::AllTouched() const {
    return std::ranges::count(touched, false) == 0;
}

// A ring starts where it ends, so its start does not settle the direction.
bool StrokeJudge::WentRoundBackwards() const {
    // With eight nodes: 4 to 7 are all touched while one of 0 to 3 is not.
    const auto middle = touched.begin() + std::ssize(touched) / 2;
    return Distance(nodes.front(), nodes.back()) < checkDistance && std::count(middle, touched.end(), false) == 0 &&
           std::count(touched.begin(), middle, false) > 0;
}

void StrokeJudge::Press(Vector at) {
    inputPersists = true;
    carriedOver = false;
    Move(at);
}

void StrokeJudge::Move(Vector at) {
    if (Complete()) return;
    startTouched |= Distance(at, nodes.front()) < checkDistance;
    if (!startTouched) return;
    Brush(at);
    // Brush may have ended the attempt and cleared startTouched, so it is checked again.
    if (!startTouched || Distance(at, nodes.back()) >= checkDistance) return;
    endTouched = true;
    if (AllTouched()) EndDrawing();
}

void StrokeJudge::Brush(Vector at) {
    const Vector sticky = NearestPointOn(Stroke().Points(), at);
    if (Distance(sticky, at) > adjustmentDistance) {
        // Makes the Lift that follows do nothing, as this attempt is already closed.
        inputPersists = false;
        return EndDrawing();
    }
    // Stays true only while the finger rests at the start of the next stroke, where lifting it is
    // no mistake.
    carriedOver &= Distance(at, nodes.front()) < checkDistance;
    brushed.Raise(at, sticky);
    // The later half includes this node, so a backward round can only show in the very move that
    // touches it.
    const bool wasHalfWay = touched[touched.size() / 2];
    for (int node = 0; node < std::ssize(nodes); ++node) {
        if (touched[node] || Distance(nodes[node], sticky) >= nodeDistance) continue;
        // Raised before the mark is set, so the first node reports 0.
        nodeTouched.Raise(node, int(std::ranges::count(touched, true)));
        touched[node] = true;
    }
    if (wasHalfWay || !WentRoundBackwards()) return;
    inputPersists = false;
    mistake.Raise();
    EndDrawing();
}

void StrokeJudge::Lift(bool onPurpose) {
    if (!std::exchange(inputPersists, false) || Complete()) return;
    if (onPurpose && startTouched && !AllTouched() && !carriedOver) mistake.Raise();
    EndDrawing();
}

void StrokeJudge::EndDrawing() {
    // Worked out before BeginStroke clears the marks; the events come last, so listeners find the
    // judge ready for the next attempt.
    const bool done = endTouched && AllTouched();
    if (done) ++strokeIdx;
    carriedOver = done;
    BeginStroke();
    (done ? confirmed : cancelled).Raise();
}

}
