#include "games/shared/touch/Draggable.h"
#include "engine/TestScene.h"
#include "games/shared/Shared.h"

using namespace engine;
using namespace shared;

TEST(Draggable, FollowsOneFingerAndCannotBeCaughtOnItsWayHome) {
    TestScene game;
    AddSharedComponents(game.components);
    game.screenSize = {1000, 1000};
    game.Load(R"({ "uses": "shared", "Camera": { "size": 5 }, "children": [
        { "at": [1, 0], "Group": { "order": 3 }, "TouchArea": { "radius": 1 }, "Draggable": { "lift": 100 } }] })");
    game.Frame();
    Draggable& drag = *game.Find<Draggable>();
    const int& order = game.Find<Group>()->order;
    int drops = 0;
    drag.dropped.Subscribe(*game.scope, [&] { ++drops; });

    game.Press({650, 500});
    game.Press({600, 500}, 1);
    game.Move({100, 100}, 1);
    game.Release(1);
    game.Move({850, 700});
    EXPECT_LT(Distance(drag.object->position, {3, 2}), 1e-3f);
    EXPECT_EQ(order, 103);
    EXPECT_EQ(drops, 0);
    game.Release();
    EXPECT_EQ(drops, 1);

    drag.GoHome();
    game.Press({800, 700});
    EXPECT_FALSE(drag.Held());
    game.Play(1);
    game.Release();
    EXPECT_EQ(drag.object->position, (Vector{1, 0}));
    EXPECT_EQ(order, 3);
    EXPECT_EQ(drops, 1);

    drag.dropped.Subscribe(*game.scope, [&] { drag.GoHome(); });
    game.Tap(Vector{610, 500});
    game.Frame();
    EXPECT_EQ(order, 3);
    game.Press({600, 500});
    EXPECT_TRUE(drag.Held()) << "after a mere tap";
}
