/*
 * Switches the board between a smile, shapes, a shape with its colour, dots and digits. The
 * SetContent methods go through Clear, which hides the former content and sets the width, so they
 * can follow one another in any order. A count or value of 0 ends in the smile.
 */
#include "games/balance/level/Sign.h"
#include "engine/scene/Settings.h"
#include "games/balance/level/Looks.h"

using namespace engine;

namespace balance {

static constexpr int dotsOnSmall = 12, dotsOnMedium = 18, dotsOnBig = 24;

void Sign::Settings(SettingList& list) {
    list("board", board)("glow", glow)("highlight", highlight)("widths", widths);
    list("shapes", shapes)("shapePitch", shapePitch)("paint", paint)("smile", smile)("number", number)("dots", dots);
}

void Sign::Interact() {
    object->StopTweens();
    // A tap during an earlier punch would otherwise start from a scale that is halfway through it.
    object->scale = {1, 1};
    object->PunchScale({0.1f, 0.1f}, 0.4f);
    InteractableObject::Interact();
}

void Sign::Clear(Size size) {
    // Board and glow grow by the same difference, so the glow keeps its margin.
    const float wider = widths.at(int(size)) - board->size.x;
    board->size.x += wider;
    glow->size.x += wider;
    for (const Ref<SpriteRenderer>& shape : shapes) shape->shown = false;
    paint->shown = smile->shown = number->shown = false;
    dots->count = 0;
}

void Sign::SetContentEmpty() {
    Clear(Size::Small);
    smile->shown = true;
}

void Sign::SetContentShapes(const ObjectInfo& shape, int count) {
    if (count == 0) return SetContentEmpty();
    // One, two or three shapes take the small, medium or big board.
    Clear(Size(count - 1));
    for (int i = 0; i < count; ++i) {
        ShowShape(*shapes.at(i), shape);
        shapes[i]->object->position.x = (float(i) - float(count - 1) / 2) * shapePitch;
    }
}

void Sign::SetContentAttribute(const ObjectInfo& shape) {
    Clear(Size::Big);
    ShowShape(*shapes.front(), shape);
    shapes.front()->color = {};
    shapes.front()->object->position.x = -paint->object->position.x;
    paint->shown = true;
    paint->color = shape.Color;
}

void Sign::SetContentNumber(int value, int maxDots) {
    if (value == 0) return SetContentEmpty();
    // Takes values without a sign. With a maxDots of 20, 15 becomes dots on the medium board and
    // 21 becomes digits; a maxDots of -1 always gives digits.
    if (value <= std::min(maxDots, dotsOnBig)) {
        Clear(value <= dotsOnSmall ? Size::Small : value <= dotsOnMedium ? Size::Medium : Size::Big);
        dots->count = value;
        return;
    }
    Clear(Size::Medium);
    number->shown = true;
    number->text = std::to_string(value);
}

}
