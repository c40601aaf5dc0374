// One bubble with a glyph or a shape. It floats in its cell, and reports presses; the Crossing judges them.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/text/Font.h"
#include "games/shared/lessons/InputElements.h"
#include "games/shared/words/ReadingFace.h"

namespace shared {

struct BubbleFont {
    void Settings(engine::SettingList& list);

    engine::Typeface font = engine::Typeface::Reading;
    bool bold = false;
};

class ReadingBubble : public InputElement {
public:
    // Where it keeps to, in its parent's units.
    struct Cell {
        engine::Vector centre;
        float radius = 0, driftSpeed = 0;
    };

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;

    void Init(const ReadingBubbleInfo& shown, float scale, const Cell& home);
    void SetFont(const BubbleFont& font);
    void SetPattern(const engine::Sprite& pattern);
    const ReadingBubbleInfo& BubbleInfo() const { return info; }

    // Each of the four takes over from the one before.
    engine::Task<> ShowBubble(float delay = 0);
    // It bursts, and is back in a moment.
    engine::Task<> RespawnBubble();
    // Both are its end.
    engine::Task<> PinBubble(engine::Vector pinPoint);
    engine::Task<> HideBubble();

    bool IsTutorialLock = false;
    bool tappedOn = false; // its last tap came right after another

private:
    engine::Tween Burst();
    engine::Tween Resize(float scale, float seconds, engine::Ease ease);

    engine::Ref<engine::Object> look;
    engine::Ref<ReadingFace> face;
    engine::Ref<engine::SpriteRenderer> patternIcon;
    std::vector<float> fontSizes; // by the bubble's size, so that a narrow syllable does not stand out among wide ones
    engine::Template<> hideFx;
    float showTime = 0.4f, hideTime = 0.2f, hideFxDelay = 0.3f, flightTime = 0.5f;

    ReadingBubbleInfo info;
    Cell cell;
    engine::Vector driftTarget;
    engine::Tween resizing;
};

}
