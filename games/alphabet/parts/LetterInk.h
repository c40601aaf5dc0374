// The glowing ink in a letter's strokes, switched on piece by piece: under a tracing finger, or by itself in a lock.
// Its object has the letter's place and scale.
#pragma once
#include "engine/particles/ParticleSystem.h"
#include "games/alphabet/content/Glyph.h"

namespace alphabet {

class LetterInk : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override { return bounds; }

    // All pieces are off.
    void SetLetter(const Glyph& glyph);
    // Its particles rise from the pieces that are on.
    void SetBrush(const engine::Template<>& brush);
    // The piece nearest to a point of the world, and those that a quick finger has flown over since the last.
    void Dab(int stroke, engine::Vector at);
    void SetStroke(int stroke, bool on);
    // Each piece comes on at a moment of its own.
    void LightUpLock();

private:
    struct Piece {
        engine::Vector at;
        bool on = false;
    };

    std::vector<std::vector<Piece>> strokes;
    std::optional<int> lastDab;
    engine::Box bounds;
    engine::Ref<engine::ParticleSystem> sparks;
    float sparksOwed = 0;
};

}
