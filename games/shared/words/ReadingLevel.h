// One level of a word game, ready to be shown: what its platforms ask for, part by part.
#pragma once
#include "engine/base/Geometry.h"
#include "kit/content/MiniGameProgress.h"

namespace shared {

using Complication = kit::ReadingComplicationType;
using BubbleContent = kit::ReadingBubbleContentType;

// There are platforms and bubbles of the sizes from 1 to this.
inline constexpr int largestBubbleSize = 4;

// Ids of phrases; empty where there is none.
struct ReadingBubbleAudioInfo {
    std::string ColorAudioClip, ShapeAudioClip, GlyphAudioClip;
};

// What a bubble shows, and what a platform asks for.
struct ReadingBubbleInfo {
    BubbleContent ContentType() const;
    // The one rule for taps and for hints.
    bool Matches(const ReadingBubbleInfo& other) const {
        return GlyphName.empty() ? other.GlyphName.empty() && Id == other.Id : GlyphName == other.GlyphName;
    }

    int Id = 0; // shared by those of a level that look alike
    int Size = 1;
    std::string GlyphName;
    int ShapeId = 0; // 0: none
    engine::Color Color;
    int ColorId = 0, ColorShadeId = 0;
    ReadingBubbleAudioInfo AudioInfo;
};

struct ReadingLevel {
    // The stretch between two islands.
    struct Part {
        // Its glyphs as one text, in small letters.
        std::string Phrase() const;

        std::vector<ReadingBubbleInfo> wanted;     // a platform and a bubble each
        std::vector<ReadingBubbleInfo> additional; // bubbles that only distract
    };

    // The kinds of content for which a child has met its complication, once it has played it.
    std::vector<BubbleContent> ContentsTaught() const;

    std::vector<Part> parts;
    Complication complication = Complication::None;
    BubbleContent additionalContent = BubbleContent::None; // of the bubbles that distract
};

// None, Letter or Syllable.
BubbleContent DetermineTextType(std::string_view glyph);

}
