// A stop on the road. Each kind tells its play as one task, made of the steps here; its object is a copy of "Tractor/Station".
#pragma once
#include "games/tractor/Progress.h"
#include "games/tractor/TractorAnalytics.h"
#include "games/tractor/road/RoadItem.h"
#include "games/tractor/stations/Controls.h"
#include "games/tractor/vehicle/TractorController.h"

namespace tractor {

// One more with every level. When there are no more, any number from the least on: by chance, or the same for each level.
enum class Beyond { ByChance, ByLevel };
int OfferedCount(int level, int least, int available, Beyond beyond);

class Station : public RoadItem {
public:
    engine::Event<> reached, levelFinished;
    engine::Event<const std::string&> completed; // with its id
    engine::Event<const MiniGameAnalyticsData&> started, achieved, exited;

    void Created() override;
    // When its tile is laid.
    virtual void Initialize(TractorProgressData& data);
    // From the approach until the tractor may drive on.
    virtual engine::Task<> Play() = 0;

protected:
    // Also the key of its tutorial's flag.
    explicit Station(std::string id);

    // Rolls to the stop and closes in. In the tutorial, the phrase follows the one that is spoken.
    engine::Task<> Arrive(Condition condition, std::string tutorialPhrase = {});
    // Now and over and over in the tutorial, and once whenever the child has been idle.
    void Hint(std::function<void()> show);
    void HintDrag(const engine::Object& tool, engine::Vector to);
    void HintTap(const engine::Object& target);
    void HideHint();
    void EndHints();
    engine::Task<> AwaitContinue();
    // Reports the work as done, and goes on when the child presses continue.
    engine::Task<> Complete();
    void Applaud(std::string_view animation, float seconds);
    ToolsPanel& Panel() const { return object->At("Panel")->Get<ToolsPanel>(); }

    const std::string id;
    int level = 0;
    bool tutorial = false;
    engine::Ref<TractorController> tractor;

private:
    void Entered(TractorController& arriving) override;

    std::function<void()> hint;
};

}
