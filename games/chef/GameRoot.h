// A visit to the kitchen: the child chooses a dish, cooks a few of it, and chooses again.
#pragma once
#include "games/chef/Dish.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace chef {

class MapController;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Greet(engine::Ref<MapController> map);
    void CountTap(DishKind kind);
    // Says whether a developer wants it again, newly tuned. The screen is covered afterwards.
    engine::Task<bool> PlayLevel(DishKind kind);
    void AnnounceLevel(const Dish& dish);
    void CountWin(DishKind kind);
    void TellReportOfProgress();

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;

    kit::GameProgress<GameProgress>* progress = nullptr; // the visit's
    int levelsAnnounced = 0;
};

}
