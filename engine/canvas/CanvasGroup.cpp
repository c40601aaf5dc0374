#include "engine/canvas/CanvasGroup.h"
#include "engine/Settings.h"

namespace engine {

void CanvasGroup::Settings(SettingList& list) {
    Opacity::Settings(list);
    list("interactable", interactable)("blocksTouches", blocksTouches);
}

}
