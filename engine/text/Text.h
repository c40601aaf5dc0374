// Shows a text at its object's place. `color` is that of the letters; tags and the outline take only its alpha.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/text/TextLayout.h"

namespace engine {

class Text : public Drawable {
public:
    // Those of the style stand beside the others: { "text": "Hello", "fontSize": 1, "align": "Left" }.
    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override;
    // Of the lines, not of their box.
    Box Bounds() const override { return Layout().Bounds(); }

    // What the text is laid out in, in the object's own units. A label on a canvas gives its rectangle.
    virtual Box TextBox() const { return Box::Around({}, boxSize); }
    // Always up to date.
    const TextLayout& Layout() const;
    // See engine::PreferredSize.
    Vector PreferredSize(float width = 0) const { return engine::PreferredSize(text, style, width); }
    std::optional<std::string> LinkAt(Vector worldPoint) const { return Layout().LinkAt(object->ToLocal(worldPoint)); }

    std::string text;
    TextStyle style;
    Vector boxSize;    // round the object; without one, lines are aligned to the object itself
    float outline = 0; // its width as a share of the font's size: 0.08 is a thick one
    Color outlineColor = Color::Hex(0x43284F);

private:
    struct LaidOut {
        std::string text;
        TextStyle style;
        Box box;
        TextLayout layout;
    };
    mutable std::optional<LaidOut> laidOut;
};

}
