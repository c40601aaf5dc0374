/*
 * Names the fields of graphics and clips that a scene file can set.
 */
#include "engine/canvas/Graphic.h"
#include "engine/scene/Settings.h"

namespace engine {

void Graphic::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("takesTouches", takesTouches);
}

void RectClip::Settings(SettingList& list) {
    list("padding", padding);
}

}
