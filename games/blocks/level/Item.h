// What waits at the finish: a treat, or in the branded game a building in its portal.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

namespace blocks {

class Item : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("picture", picture)("building", building)("portal", portal)("particles", particles);
    }

    void SetSprite(const engine::Sprite& treat) { picture->sprite = treat; }
    void EnableVelmira(const engine::Sprite& built) {
        building->sprite = built;
        portal->SetActive(true);
    }
    void PickUp() {
        object->Add(particles).scale = {0.6f, 0.6f};
        picture->FadeTo(0, 0.2f);
        portal->MoveTo({0, 1.3f}, 0.5f, engine::Ease::OutBack); // out from behind the hero
    }

private:
    engine::Ref<engine::SpriteRenderer> picture, building;
    engine::Ref<engine::Object> portal;
    engine::Template<> particles;
};

}
