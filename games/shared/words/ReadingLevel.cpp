/*
 * Sorts bubbles by kind of content, tells which kinds a played level has taught, and joins a
 * part's glyphs into its phrase.
 */
#include "games/shared/words/ReadingLevel.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace shared {

BubbleContent DetermineTextType(std::string_view glyph) {
    if (glyph.empty()) return BubbleContent::None;
    return CharacterCount(glyph) == 1 ? BubbleContent::Letter : BubbleContent::Syllable;
}

BubbleContent ReadingBubbleInfo::ContentType() const {
    // A shape goes before any glyph; with neither, the kind is None.
    return ShapeId ? BubbleContent::Shape : DetermineTextType(GlyphName);
}

// Only bubbles that distract are another matter for each kind; sound buttons are never learnt for good.
std::vector<BubbleContent> ReadingLevel::ContentsTaught() const {
    using enum BubbleContent;
    if (complication == Complication::DifferentFont || complication == Complication::Patterns)
        return {None, Letter, Syllable, Shape};
    // Here just the kind that distracted counts as taught, so a level that recorded none teaches
    // nothing.
    if (complication == Complication::AdditionalBubbles && additionalContent != None) return {additionalContent};
    return {};
}

std::string ReadingLevel::Part::Phrase() const {
    std::string phrase;
    for (const ReadingBubbleInfo& info : wanted) phrase += info.GlyphName;
    return ToLower(phrase);
}

}
