// The colouring game under a quick finger.
#include "engine/Rehearsal.h"
#include "engine/drawing/Camera.h"
#include "games/painting/GameLoop.h"
#include "games/painting/Games.h"
#include "games/painting/map/MapController.h"
#include "kit/testing/TestHost.h"
#include "tools/programs/bench/Bench.h"
#include <GLES3/gl3.h>

using namespace engine;

namespace bench {

void PaintingCases(Bench& bench) {
    const std::string name = "a frame of painting, without the driver's pixels";
    if (!bench.Wants(name)) return;
    Rehearsal game;
    kit::TestHost host(painting::Games().front());
    host.SetProgress(R"({ "LastPlayedLevel": "Butterfly" })"); // two large wings at once
    host.Start();
    game.Play(2);
    game.Tap(*game.Root().FindBelow<painting::MapController>()->object->At("Strip/Content/Butterfly"));
    game.Play(4);
    const Ref<painting::GameLoop> loop = game.Root().FindBelow<painting::GameLoop>();

    // Round and round, across the screen's height in a third of a second.
    float degrees = 0;
    const auto finger = [&] { return game.screenSize / 2 + Vector::Towards(degrees += 9) * game.screenSize.y / 3; };
    game.Press(finger());
    glEnable(GL_RASTERIZER_DISCARD);
    bench.Time(name, 2, [&] { game.Move(finger()); }, 400);
    glDisable(GL_RASTERIZER_DISCARD);
    if (loop->CompletenessAmount() == 0) throw std::runtime_error("nothing was painted");
}

}
