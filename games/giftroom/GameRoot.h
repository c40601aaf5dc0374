// One visit to the gift room.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"
#include "kit/MetaProgress.h"

namespace shared {
class SceneSwap;
}

namespace giftroom {

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> PlayRoom();
    void UnlockNextGift();

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<engine::Object> testingUI;

    kit::MetaProgress* gifts = nullptr;
    engine::Task<> playing;
};

}
