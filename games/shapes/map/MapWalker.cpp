/*
 * Brings one walker to life, leads it along a path and removes it at the end. Walk picks a body,
 * lets it grow from nothing, moves the object point by point, then taps the destination and
 * destroys its own object, so a walker serves for one trip.
 */
#include "games/shapes/map/MapWalker.h"
#include "engine/scene/Settings.h"
#include "games/shapes/map/MapItem.h"
#include "games/shapes/map/Scenery.h"
#include "games/shared/sound/Turns.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;
using namespace shared;

namespace shapes {

void MapWalker::Settings(SettingList& list) {
    list("body", body)("speed", speed);
}

Task<> MapWalker::Walk(Path way, Ref<MapItem> destination, std::vector<Ref<MapBridge>> bridges) {
    const std::vector<Object*> kinds = body->Children();
    Object& kind = *kinds[Lasting<Turns>(*this, "walkers").Next(Pick::InTurn, int(kinds.size()))];
    kind.SetActive(true);
    body->scale = {};
    body->ScaleTo({1, 1}, 0.5f, Ease::OutBounce);

    const auto step = [&](Vector to) {
        // A nearly vertical step keeps the last facing; copysign changes the sign of the scale but
        // not its size.
        if (const float onwards = to.x - object->WorldPosition().x; std::abs(onwards) > 0.01f)
            kind.scale.x = std::copysign(kind.scale.x, onwards);
        for (const Ref<MapBridge>& bridge : bridges) to.y += bridge->LiftAt(to);
        object->SetWorldPosition(to);
        object->z = to.y;
    };
    // Puts the walker on the start before the first wait. A way of 6 at speed 3 then takes 2
    // seconds.
    step(way.At(0));
    co_await way.Walk(*this, way.Length() / speed, step);

    destination->AnimateTap();
    object->JumpTo(object->position, 0.5f, 0.4f);
    co_await body->ScaleTo({}, 0.5f, Ease::InQuad);
    object->Destroy();
}

}
