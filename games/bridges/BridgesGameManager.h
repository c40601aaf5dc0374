// The game scene's run: level after level, for as long as the child stays.
#pragma once
#include "games/bridges/BridgesCourse.h"
#include "games/shared/words/Crossing.h"

namespace bridges {

class BridgesAudioView;
class BridgesCamera;
class BridgesTutorialController;

class BridgesGameManager : public engine::Component {
public:
    engine::Event<const BridgesLevel&> LevelLoaded;

    void Settings(engine::SettingList& list) override;
    // It ends only if the course has no level that can be played.
    engine::Task<> Run(BridgesCourse played);

private:
    engine::Task<> PlayPart();
    engine::Task<> WalkOn();
    void SpawnBubbles();
    void OnBubbleClicked();

    engine::Ref<shared::Crossing> crossing;
    engine::Ref<BridgesCamera> camera;
    engine::Ref<BridgesAudioView> audioView;
    engine::Ref<BridgesTutorialController> tutorial;
    float onCompletePartHintDelay = 1.5f;
    float cameraDelay = 0.7f; // the hero gets a start, and the word is seen whole

    std::optional<BridgesCourse> course;
    bool tappedInThisPart = false;
};

}
