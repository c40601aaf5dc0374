// Teaches the first level step by step, and elsewhere points the way for a child who has stopped. It only listens and points.
#pragma once
#include "engine/scene/Object.h"

namespace common {
class HintPointer;
}

namespace seek {

class Character;
class Hideout;
class LevelController;
class LevelScrollController;
class SearchController;
class SearchToolPanel;

class LevelTutorialController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // When the level is ready to be played.
    void Begin(bool isFirstEncounter);
    // Teaches step by step from now on.
    void OnFirstEncounter();
    void End();
    void OnHideoutClick(const Hideout& hideout);

private:
    // A hand over the screen, and the place in the level's depth that it keeps pointing at.
    struct Pointer {
        void Settings(engine::SettingList& list);

        engine::Ref<common::HintPointer> hand;
        engine::Ref<engine::Object> aim;
        engine::Ref<const engine::Object> target; // none: the aim stays where it was put
    };

    void OnAnyAction();
    void Discard();
    void OnToolSelected();
    void OnCorrectInspection(Hideout& hideout);
    engine::Task<> OnIdle();

    engine::Ref<Hideout> NearestActiveHideout() const;
    float DistanceTo(const Character& character) const;
    void TryTeachTool();
    void ShowScrollTo(const engine::Object& target);
    // With `every`, for two seconds at a time; otherwise until it is hidden.
    void Tap(Pointer& pointer, const Character& character, const std::string& sound, std::optional<float> every = {});
    void Swipe(engine::Vector onScreen, bool leftwards, std::optional<float> every);

    Pointer hand, rotating;
    engine::Ref<LevelController> level;
    engine::Ref<SearchToolPanel> toolsPanel;
    engine::Ref<SearchController> search;
    engine::Ref<LevelScrollController> scroll;

    bool readyToPlay = false, firstEncounter = false, idleHintGiven = false;
    engine::Ref<Hideout> hideoutToInspect, hideoutToClick;
    double lastActionAt = 0, toolHintAllowedAt = 0, swipeHintAllowedAt = 0;
    engine::Task<> idling;
};

}
