#include "games/diner/menu/MapItem.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/diner/DinerRoot.h"

using namespace engine;

namespace diner {

void MapItem::Settings(SettingList& list) {
    list("face", face)("picture", picture)("priceText", priceText);
}

void MapItem::Configure(const DishConfig& dish) {
    const DinerRoot& root = DinerRoot::Of(*this);
    dishConfig = dish;
    picture->sprite = root.DishSprite(dish.name);
    if (root.Progress.Data.IsDishPurchased(dish)) {
        face->object->SetActive(false);
        Object& served = *picture->object; // on the belt itself
        served.scale = {1.5f, 1.5f};
        served.position.y = face->object->position.y - picture->Bounds().min.y * served.scale.y;
    }
    ShowPrice();
}

bool MapItem::Affordable() const {
    return DinerRoot::Of(*this).Progress.Data.money >= dishConfig.price;
}

void MapItem::ShowPrice() {
    priceText->text = std::to_string(dishConfig.price);
    priceText->color = Color::Hex(Affordable() ? 0x743012 : 0xFF0800);
}

void MapItem::Sell() {
    face->Play("Out", {.speed = 2});
    priceText->shown = false;
    Object& dish = *picture->object;
    Sequence(dish).Append(dish.ScaleTo(dish.scale * 1.4f, 0.5f)).Append(dish.ScaleTo({}, 0.5f, Ease::InQuad));
    object->Add(GetScope().LoadTemplate("effects/Sparkles"), dish.position);
}

void MapItem::Refuse() {
    face->PlayThenLoop("NoMoney", "Loop");
}

void MapItem::Nod() {
    if (!nodding.Running()) nodding = picture->object->ScaleTo(picture->object->scale * 1.4f, 0.2f).PingPong().Times(2);
}

}
