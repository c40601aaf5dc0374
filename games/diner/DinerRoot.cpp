/*
 * Links the visit's records and loads the tuning, in the header's member order so that the dish
 * service can refer to both, and finds dish pictures by name.
 */
#include "games/diner/DinerRoot.h"
#include "games/shared/visit/Visit.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;
using shared::Visit;

namespace diner {

DinerRoot::DinerRoot(Scope& scope)
    : System(scope), Analytics(Visit::Of(scope).Link<DinerAnalytics>()), Progress(Visit::Of(scope).Link<DinerProgress>()),
      Config(kit::LocalJsonLoader::LoadFromResource<GameConfig>(scope.resources, "diner/game_config")) {}

Sprite DinerRoot::DishSprite(const std::string& name) const {
    return Sprite::Load(GetScope().resources, "dishes/" + name);
}

}
