// The rules by which a finger traces a letter's strokes, one after another. Places are the world's.
#pragma once
#include "engine/flow/Event.h"
#include "games/shared/motion/Path.h"

namespace alphabet {

// Evenly along a stroke, from its start to its end.
std::vector<engine::Vector> NodesOf(const shared::Path& stroke);

class StrokeJudge {
public:
    static constexpr float checkDistance = 1;         // round a stroke's start and end
    static constexpr float nodeDistance = 1.4f;       // from a node to the finger's place on the stroke
    static constexpr float adjustmentDistance = 2.5f; // how far the finger may stray

    engine::Event<engine::Vector /*finger*/, engine::Vector /*on the stroke*/> brushed;
    engine::Event<int /*node*/, int /*touched before it*/> nodeTouched;
    // `confirmed` comes when the next stroke is already in play. A mistake is followed by `cancelled`.
    engine::Event<> confirmed, cancelled, mistake;

    explicit StrokeJudge(std::vector<shared::Path> strokes);

    void Press(engine::Vector at);
    void Move(engine::Vector at);
    void Lift(bool onPurpose = true);

    // The finger is in a stroke, or has just ended one.
    bool Drawing() const { return startTouched || carriedOver; }

    int StrokeIdx() const { return strokeIdx; }
    bool Complete() const { return strokeIdx == int(strokes.size()); }
    // These two are of the stroke in play.
    const shared::Path& Stroke() const { return strokes.at(strokeIdx); }
    const std::vector<engine::Vector>& Nodes() const { return nodes; }

private:
    void BeginStroke();
    bool AllTouched() const;
    bool WentRoundBackwards() const;
    void Brush(engine::Vector at);
    void EndDrawing();

    std::vector<shared::Path> strokes;
    int strokeIdx = 0;
    std::vector<engine::Vector> nodes;
    std::vector<bool> touched;
    bool startTouched = false, endTouched = false;
    bool inputPersists = false; // lifting the finger will be judged
    bool carriedOver = false;   // it still rests where the last stroke ended, so lifting it is no mistake
};

}
