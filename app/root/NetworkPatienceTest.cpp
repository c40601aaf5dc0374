/*
 * Checks that a wait cut across by a new start is charged to the old one, and that a full step
 * leaves 1.5 of 4.5 seconds.
 */
#include "app/root/NetworkPatience.h"
#include "engine/TestScene.h"

using namespace engine;

TEST(NetworkPatience, AStartDoesNotPayForTheWaitThatTheLastOneLeft) {
    TestScene game;
    app::NetworkPatience patience;
    patience.Await(AsTask(patience, Seconds(10)));
    game.Play(2);
    patience.StartBegins();
    game.Play(1.5f);
    EXPECT_EQ(patience.Left(), 3);
    patience.Await(AsTask(patience, Seconds(10)));
    game.Play(3.5f);
    EXPECT_NEAR(patience.Left(), 1.5, 0.1);
}
