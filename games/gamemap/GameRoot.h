// One visit to the map. It ends with back, or with the launch of a game or of the gift room; the host then starts the map anew.
#pragma once
#include "engine/scene/Object.h"
#include "games/gamemap/MapAnalytics.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"
#include "kit/MetaProgress.h"

namespace engine {
class Label;
}
namespace shared {
class SceneSwap;
}

namespace gamemap {

class MapController;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Travel(Arrival arrival);
    engine::Task<> Settle(Arrival arrival);
    engine::Task<> LoadGifts();
    bool BuildMap();
    void Greet(Arrival arrival);
    bool ShouldAnimate(Arrival arrival) const;
    engine::Task<> LaunchGame(MapConfigGame game);
    void GiveUp(const std::string& why);
    void AddQAButtons();
    engine::Task<> ReloadMapScene(Arrival arrival);

    engine::Ref<shared::SceneSwap> scenes;

    MapAnalytics* analytics = nullptr;
    kit::GameProgress<MapProgressData>* progress = nullptr;
    kit::MetaProgress* gifts = nullptr;
    MapConfig config;
    std::optional<ProgressionController> progression;
    engine::Ref<MapController> map;
    engine::Task<> travelling;
    bool QALevel100 = false;
    engine::Ref<engine::Label> level100Label;
};

}
