// The interlude of a ride: seen from afar, the cart loops the loop and gathers crystals by itself.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/alphabet/minecart/Cart.h"
#include "games/shared/motion/Path.h"

namespace alphabet {

// A crystal that was taken floats up from where it is, and is gone.
void PickUp(engine::SpriteRenderer& crystal);

class Rollercoaster : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override { return engine::Box::Around({}, {length + 8, 24}); }

    // `hang` puts the crystal of this number where it is to be gathered.
    using Hang = std::function<engine::SpriteRenderer&(engine::Object& parent, engine::Vector at, int number)>;
    engine::Task<> Go(Hang hang);

private:
    engine::Ref<Cart> cart;
    float length = 50, loopRadius = 5, seconds = 4.7f;
    int crystals = 10; // at this number none hides another

    std::vector<engine::Vector> line;
};

}
