// A fixture for the games in which fireflies are carried.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/storage/Files.h"
#include "games/shared/fireflies/FireflyBoard.h"
#include "games/shared/testing/GameTest.h"

namespace shared {

struct FireflyTest : GameTest {
    using GameTest::GameTest;

    // In place of a packaged one, for the visit that starts next.
    void ReplaceJson(const std::string& path, const std::string& text) {
        ASSERT_TRUE(engine::WriteFile(ownResources / (path + ".json"), text));
        host->scope->resources.SearchFirst(ownResources.Path());
    }
    FireflyBoard& Board() { return *game.Find<FireflyBoard>(engine::Search::All); }
    // The front one first, as a finger would find them.
    std::vector<engine::Ref<Firefly>> Wandering() {
        std::vector<engine::Ref<Firefly>> flies(Board().Flies().rbegin(), Board().Flies().rend());
        std::erase_if(flies, [](const engine::Ref<Firefly>& fly) { return fly->State() != FlyState::Neutral; });
        return flies;
    }
    void Carry(const Firefly& fly, engine::Vector to) { game.Drag(OnScreen(*fly.object), OnScreen(to), 0.1f); }

    engine::TemporaryFolder ownResources;
};

}
