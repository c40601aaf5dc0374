/*
 * Fits a text into a padded rectangle, tells layouts what size it wants, and turns clicks on links
 * into events.
 */
#include "engine/canvas/Label.h"
#include "engine/canvas/Palette.h"
#include "engine/scene/Settings.h"

namespace engine {

Label::Label() {
    color = palette::ink;
    style.fontSize = 36;
}

void Label::Settings(SettingList& list) {
    Text::Settings(list);
    list("padding", padding)("takesTouches", takesTouches);
}

float Label::Wanted(Axis axis) {
    constexpr float slack = 0.05f; // so that rounding cannot wrap a line that just fits
    // The height depends on the width at hand, so a layout has to settle the width first.
    const float width = axis == Axis::X ? 0 : std::max(TextBox().Size().x, 0.f);
    Measured& last = measured[int(axis)];
    if (last.text != text || last.style != style || std::abs(last.width - width) > slack / 10)
        last = {text, style, width, PreferredSize(width)};
    return Along(last.size, axis) + slack + padding.Sum(axis);
}

bool Label::Contains(Vector at) const {
    return takesTouches ? rect && rect->Area().Contains(at) : Layout().LinkAt(at).has_value();
}

bool Label::Pressed(Touch& touch) {
    // Off a link the press is declined, even if the label takes touches in all of its rectangle.
    return linkClicked.HasSubscribers() && Layout().LinkAt(touch.In(*object));
}

void Label::Clicked(Touch& touch) {
    if (const auto link = Layout().LinkAt(touch.In(*object))) linkClicked.Raise(*link);
}

}
