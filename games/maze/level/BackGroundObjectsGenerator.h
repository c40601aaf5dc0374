// Now and then a whale, a seahorse or some fish swim across the view, far behind the maze.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace maze {

class BackGroundObjectsGenerator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // In place of the last timer.
    void StartTimer();

private:
    engine::Task<> Spawn();
    engine::Task<> Cross(engine::Ref<engine::Figure> fish, engine::Vector target);

    engine::Template<engine::Figure> prototype;
    std::vector<std::string> animations; // each is another animal
    float spawnDelay = 10;
    float radius = 10; // from the view's middle to where they come and go

    engine::Task<> timer;
};

}
