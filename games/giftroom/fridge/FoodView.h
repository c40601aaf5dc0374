// The place of one kind of food on the fridge's shelves: its shadow, and on it the food to carry off, with its count.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class SpriteRenderer;
class Text;
}
namespace shared {
class Draggable;
}

namespace giftroom {

class FoodView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Also takes the food out of the child's hand, and puts it in its place.
    void RefreshData(const ScriptableFood& food, int count);

    engine::Ref<shared::Draggable> item;
    engine::Ref<engine::Object> badge;

private:
    engine::Ref<engine::SpriteRenderer> silhouette;
    engine::Ref<engine::Text> text;
};

}
