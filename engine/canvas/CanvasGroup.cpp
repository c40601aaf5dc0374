/*
 * Adds two touch switches to the settings that Opacity already lists.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/scene/Settings.h"

namespace engine {

void CanvasGroup::Settings(SettingList& list) {
    Opacity::Settings(list);
    list("interactable", interactable)("blocksTouches", blocksTouches);
}

}
