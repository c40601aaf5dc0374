// The mascot in his ship. He faces the way he sails, and his mouth moves with every phrase.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/motion/Path.h"

namespace engine {
class Figure;
}

namespace gamemap {

class MapGravikNavigator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    engine::Task<> NavigatePathAnimated(shared::Path path, float seconds);
    void NavigatePathInstantly(const shared::Path& path);
    // He cheers, and holds up his arms for it.
    void AwaitGift();
    engine::Vector HandsPosition() const { return present->WorldPosition(); }
    void TakeGift();

private:
    void MoveTo(engine::Vector place);

    engine::Ref<engine::Figure> gravik;
    engine::Ref<engine::Object> body, present;
    float flipThreshold = 0.2f;

    float lastTurnAt = 0;
    bool final = false, speaking = false;
};

}
