// A fixture for the games in which fireflies are carried.
#pragma once
#include "engine/drawing/Camera.h"
#include "games/shared/fireflies/FireflyBoard.h"
#include "games/shared/testing/GameTest.h"

namespace shared {

struct FireflyTest : GameTest {
    using GameTest::GameTest;

    FireflyBoard& Board() { return *game.Find<FireflyBoard>(engine::Search::All); }
    // The front one first, as a finger would find them.
    std::vector<engine::Ref<Firefly>> Wandering() {
        std::vector<engine::Ref<Firefly>> flies(Board().Flies().rbegin(), Board().Flies().rend());
        std::erase_if(flies, [](const engine::Ref<Firefly>& fly) { return fly->State() != FlyState::Neutral; });
        return flies;
    }
    void Carry(const Firefly& fly, engine::Vector to) {
        const engine::Camera& camera = *engine::Camera::Main();
        game.Drag(camera.WorldToScreen(fly.object->WorldPosition()), camera.WorldToScreen(to), 0.1f);
    }
};

}
