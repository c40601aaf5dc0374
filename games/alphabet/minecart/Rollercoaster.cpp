/*
 * Builds a looping line of rails, sends the cart along it and takes the crystals in time with it.
 * Go lays the points that Draw paints, starts the cart's animation without waiting for it, and
 * then picks up crystals at even pauses. The two stay together because both derive from the same
 * duration and the cart moves evenly.
 */
#include "games/alphabet/minecart/Rollercoaster.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/minecart/TrackView.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/view/Idling.h"

using namespace engine;

namespace alphabet {

static constexpr Color postColor = Color::Hex(0x8F5B3C);

void PickUp(SpriteRenderer& crystal) {
    Object& object = *crystal.object;
    object.Get<shared::Idling>().StopTweens();
    object.DestroyChildren();
    // The sparkles go to the parent, so they stay behind while the crystal rises and fades.
    object.Parent()->Add(object.GetScope().LoadTemplate("effects/Sparkles"), object.position);
    object.MoveTo(object.position + Vector{0, 5}, 2.4f, Ease::OutQuad);
    crystal.FadeTo(0, 1.2f, Ease::InQuad);
}

void Rollercoaster::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("cart", cart)("length", length)("loopRadius", loopRadius)("seconds", seconds)("crystals", crystals);
}

void Rollercoaster::Draw(Painter& painter) const {
    const Stroke post{.width = 0.3f, .startColor = postColor, .endColor = postColor};
    for (std::size_t i = 0; i < line.size(); i += 5)
        if (line[i].y < 0) post.Paint(painter, std::array{line[i], Vector{line[i].x, Bounds().min.y}}, painter.Placed());
    if (!line.empty()) PaintRails(painter, line);
}

Task<> Rollercoaster::Go(Hang hang) {
    constexpr int points = 200, loops = 2;
    // The turn runs from -450 to 450 degrees, two and a half rounds, so the line begins and ends
    // on opposite sides of the loop. Points are appended, so Go expects an empty line.
    for (int i = 0; i <= points; ++i) {
        const float share = float(i) / points, turn = 360 * (loops + 0.5f) * (share - 0.5f);
        line.push_back(Vector{length * (share - 0.5f), 0} + Vector::Towards(turn - 90) * Vector{1.5f, 1} * loopRadius);
    }
    const shared::Path rails(line);
    const auto headingAt = [rails](float along) { return (rails.At(along + 0.5f) - rails.At(along - 0.5f)).Direction(); };
    cart->SetSparks(true);
    // Holds copies of rails and headingAt, because it outlasts Go: by default the crystals take 10
    // * 5.2 / 11, about 4.7 seconds, and the ride 5.2.
    AnimateShare(*this, seconds + 0.5f, Ease::Linear, [this, rails, headingAt](float share) {
        cart->object->position = rails.At(share * rails.Length());
        cart->object->rotation = headingAt(share * rails.Length()).Angle();
        cart->SpinWheels(10 * FrameTime());
    });

    std::vector<Ref<SpriteRenderer>> waiting;
    const float pause = (seconds + 0.5f) / float(crystals + 1);
    for (int i = 1; i <= crystals; ++i) {
        const float along = rails.Length() * float(i) / float(crystals + 1);
        waiting.push_back(hang(*object, rails.At(along) + headingAt(along).Turned(90) * 2, i));
    }
    for (const Ref<SpriteRenderer>& crystal : waiting) {
        co_await Seconds(pause);
        PickUp(*crystal);
        shared::Sounds::Of(*this).Play("crystalFar");
    }
}

}
