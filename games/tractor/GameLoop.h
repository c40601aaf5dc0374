// The drive: lays one level after another on the road, stops for the stations, and keeps progress and analytics.
#pragma once
#include "engine/scene/Object.h"
#include "games/tractor/Progress.h"
#include "games/tractor/TractorAnalytics.h"

namespace common {
class Iris;
}

namespace tractor {

class CameraController;
class LevelGenerator;
class MusicController;
class ProgressBar;
class Station;
class TractorController;

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    engine::Task<> Play(TractorProgress& progress, TractorAnalytics& analytics);
    // Nothing moves on, or is reported, while the host takes the game away.
    void Halt();

private:
    void SpawnLevel();
    void Connect(Station& station);
    engine::Task<> StopAt(Station& station);
    void OnMiniGameCompleted(const std::string& id);
    void OnGameFinished();

    engine::Ref<CameraController> camera;
    engine::Ref<LevelGenerator> levelGenerator;
    engine::Ref<TractorController> tractor;
    engine::Ref<common::Iris> transition;
    engine::Ref<ProgressBar> progressBar;
    engine::Ref<MusicController> music;

    TractorProgress* progress = nullptr; // both last as long as the visit
    TractorAnalytics* analytics = nullptr;
};

}
