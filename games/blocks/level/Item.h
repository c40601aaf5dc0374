// What waits at the finish: a treat, or in the branded game a building in its portal. Beside it a friend waits for the hero.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/hero/Friend.h"

namespace blocks {

class Item : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("treat", treat)("picture", picture)("building", building)("portal", portal)("particles", particles);
        list("friend", waiting)("neighbour", neighbour)("ledge", ledge);
    }

    // The friend stands on the ground, or on a ledge of the tree.
    void PlaceAt(engine::Vector middle) {
        object->position = middle;
        ledge->SetActive(middle.y > 1);
    }
    void SetSprite(const engine::Sprite& shown) { picture->sprite = shown; }
    void EnableVelmira(const engine::Sprite& built, const std::shared_ptr<const engine::FigureFile>& whoWaits) {
        building->sprite = built;
        portal->SetActive(true);
        waiting->object->SetActive(false);
        neighbour->object->SetActive(true);
        neighbour->figure->SetFile(whoWaits);
        waiting = neighbour;
    }
    // The treat is the friend's; a building comes out from behind the hero.
    void PickUp() {
        object->Add(particles).scale = {0.6f, 0.6f};
        treat->JumpTo(object->ToLocal(waiting->object->ToWorld({0, 1.5f})), 0.5f, 0.5f);
        picture->FadeTo(0, 0.15f).After(0.45f);
        portal->MoveTo({0, 1.3f}, 0.5f, engine::Ease::OutBack);
        waiting->Thank();
    }

private:
    engine::Ref<engine::SpriteRenderer> picture, building;
    engine::Ref<engine::Object> treat, portal, ledge;
    engine::Ref<shared::Friend> waiting, neighbour;
    engine::Template<> particles;
};

}
