// The tracing stage: for each of the level's letters the child picks a wand and traces with it, and the mascot gets a step
// further across the water.
#pragma once
#include "games/alphabet/parts/Gravik.h"
#include "games/alphabet/parts/Stage.h"
#include "games/alphabet/tracing/TracingSymbol.h"

namespace alphabet {

class TracingController : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    engine::Task<> Celebrate() override;

private:
    engine::Task<> Play() override;
    void Hint() override;
    engine::Task<> Introduce();
    engine::Task<engine::Ref<Wand>> PickWand();
    engine::Task<> CallIn(int index);
    engine::Task<> TraceSymbol(std::string letterId, engine::Ref<Wand> wand);
    engine::Task<> PutSymbolAway();
    engine::Task<> MoveGravik();
    engine::Task<> JumpOffAndLeave();

    engine::Template<TracingSymbol> symbolTemplate;
    std::vector<engine::Ref<Wand>> wands;
    std::vector<engine::Vector> spawns; // out of sight
    std::vector<engine::Ref<engine::Object>> backgroundAnchors;
    engine::Ref<Gravik> gravik;
    std::vector<engine::Vector> waypoints; // the near bank, the platform, the far bank, the way out
    engine::Ref<engine::Object> platform;

    std::vector<engine::Ref<TracingSymbol>> symbols;
    std::vector<engine::Ref<Wand>> circling; // only these can be picked
    std::string letterInPlay;                // none while a wand is to be picked
    bool promptNamesLetter = false;
};

}
