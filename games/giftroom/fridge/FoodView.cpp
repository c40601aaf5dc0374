/*
 * Dresses one place on the shelves, and at a count of zero switches off the food and its badge but
 * not the silhouette.
 */
#include "games/giftroom/fridge/FoodView.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/touch/Draggable.h"

using namespace engine;

namespace giftroom {

void FoodView::Settings(SettingList& list) {
    list("item", item)("badge", badge)("silhouette", silhouette)("text", text);
}

void FoodView::RefreshData(const ScriptableFood& food, int count) {
    silhouette->sprite = item->object->Get<SpriteRenderer>().sprite = food.sprite;
    // The way home is finished at once, so the next helping appears in its place.
    item->GoHome().Complete();
    item->object->SetActive(count > 0);
    badge->SetActive(count > 0);
    text->text = std::to_string(count);
}

}
