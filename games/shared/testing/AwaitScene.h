// For the tests of games that change their scenes behind an iris.
#pragma once
#include "common/widgets/Iris.h"
#include "games/shared/testing/GameTest.h"

namespace shared {

// Plays until the scene that holds a T is there, and uncovered.
template <class T> void AwaitScene(engine::TestScene& game) {
    ASSERT_TRUE(game.PlayUntil([&] { return game.Find<T>() && !game.Find<common::Iris>()->Closed(); }, 20));
    game.Play(1); // as a child who looks
}

}
