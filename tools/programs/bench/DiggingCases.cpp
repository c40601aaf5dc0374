// The digging game under a quick finger.
#include "engine/Rehearsal.h"
#include "games/dig/Games.h"
#include "games/dig/level/Shovel.h"
#include "games/dig/map/MapController.h"
#include "kit/testing/TestHost.h"
#include "tools/programs/bench/Bench.h"

using namespace engine;

namespace bench {

void DiggingCases(Bench& bench) {
    const std::string name = "a frame of digging, without drawing";
    if (!bench.Wants(name)) return;
    Rehearsal game;
    kit::TestHost host(dig::Games().front());
    host.SetProgress(R"({ "CurrentLevelIndex": 14 })"); // a deep level with many balls
    host.Start();
    game.Play(2);
    game.Tap(*game.Root().FindBelow<dig::MapController>()->object->At("Strip/Content/Level14"));
    game.Play(4);
    const Ref<shared::Terrain> sand = game.Root().FindBelow<shared::Terrain>();
    const float before = sand->SolidShare();

    // From wall to wall in a sixth of a second, and up and down, while the balls fall and the camera brings new sand.
    float frame = 0;
    const auto finger = [&] {
        ++frame;
        return game.screenSize * Vector{0.5f + 0.33f * std::sin(frame * pi / 10), 0.25f + 0.2f * std::sin(frame / 7)};
    };
    game.Press(finger());
    bench.Time(name, 2, [&] { game.Move(finger()); }, 200);
    if (sand->SolidShare() > before - 0.2f) throw std::runtime_error("hardly anything was dug");
}

}
