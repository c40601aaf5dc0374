/*
 * Settles which shape takes touches: a radius goes before a size, and only without both are the
 * object's drawables searched.
 */
#include "engine/touch/TouchArea.h"
#include "engine/scene/Settings.h"

namespace engine {

void TouchArea::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("radius", radius)("size", size)("offset", offset);
}

Box TouchArea::Bounds() const {
    if (radius > 0) return Box::Around(offset, Vector::Both(2 * radius));
    // Draws() also rules out this area, which would otherwise ask itself without end.
    if (size == Vector{})
        for (const Ref<Drawable>& one : object->FindAll<Drawable>())
            if (one->Draws()) return one->Bounds();
    return Box::Around(offset, size);
}

bool TouchArea::Contains(Vector at) const {
    return radius > 0 ? Distance(at, offset) <= radius : Bounds().Contains(at);
}

}
