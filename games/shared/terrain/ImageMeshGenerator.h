// A tool for trying out a drawn landscape: it shows a picture without its black, gives what is left a collider, and stands
// walls along that outline. A pixel is a tenth of a unit, and the picture's lower left corner is the object's place.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace shared {

class ImageMeshGenerator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Adds a SpriteRenderer, a MeshRenderer and an EdgeCollider for each outline to its object.
    void Started() override;

    engine::Sprite oldTexture;
    float size = 10; // of the walls, along z
};

}
