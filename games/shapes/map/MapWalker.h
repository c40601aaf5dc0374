// A villager who walks from a new house to the next building site, hops, and is gone. Its kinds of body take turns.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/motion/Path.h"

namespace shapes {

class MapBridge;
class MapItem;

class MapWalker : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Walk(shared::Path way, engine::Ref<MapItem> destination, std::vector<engine::Ref<MapBridge>> bridges);

private:
    engine::Ref<engine::Object> body; // its children are the kinds, all inactive and looking right
    float speed = 3;
};

}
