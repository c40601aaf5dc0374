// One try at a level: the balls rain in, the child digs them a way to the dish, and the dragon is fed.
#pragma once
#include "engine/scene/Object.h"

namespace common {
class IdleTimer;
}
namespace engine {
class Figure;
}
namespace shared {
struct CellGrid;
class Hand;
}

namespace dig {

class FieldCamera;
class Dish;
class EntitiesFactory;
struct LevelInfo;
class ObjectGenerator;
class RestartButton;
class Shovel;

class MainGameManager : public engine::Component {
public:
    struct Options {
        bool tutorial = false, preview = false;
    };
    struct Outcome {
        bool restart = false;
        int stars = 0;
    };

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // The level must outlast the call.
    engine::Task<Outcome> Play(const LevelInfo& level, Options options);
    engine::Task<> Celebrate(int stars);
    // For leaving at any moment.
    void Stop();

private:
    engine::Task<> PreviewScene(bool flight);
    void StartGame();
    void Teach(const shared::CellGrid& grid);
    void StopGame();
    void OnDug(bool inBottomRow);
    void CircleInPlate();
    engine::Task<> GiveTip();
    engine::Task<> WatchTheBalls();
    void SetStuck(bool now);
    float HeightToWatch() const;

    engine::Ref<ObjectGenerator> objectGenerator;
    engine::Ref<EntitiesFactory> entitiesFactory;
    engine::Ref<FieldCamera> camera;
    engine::Ref<Shovel> shovel;
    engine::Ref<Dish> dish;
    engine::Ref<RestartButton> restartButton;
    engine::Ref<engine::Figure> mascot, dragon;
    engine::Ref<engine::Object> ballSource, dragonsMouth;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> inaction;
    engine::Template<> confetti;
    float dishView = 0, dragonView = 0; // the camera's heights for them

    float top = 0;       // of the sand
    float mostBalls = 0; // where they are, as last looked up
    bool playing = false, dugLowerEdge = false;
    bool stuck = false; // digging moves nothing any more
    int circlesCounter = 0;
    engine::Tween finalTimer;
    engine::Completion<bool> ended; // true for a restart
};

}
