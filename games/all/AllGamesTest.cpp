/*
 * Registers the components of all games in one scene, and finds a repeated id by its failed
 * insertion.
 */
#include "games/all/AllGames.h"
#include "engine/TestScene.h"

TEST(AllGames, ShareNoIdAndNoNameOfAComponent) {
    engine::TestScene scene;
    std::set<std::string> ids;
    for (const kit::Game& game : games::All()) {
        EXPECT_TRUE(ids.insert(game.id).second) << game.id;
        game.addComponents(scene.components);
    }
    EXPECT_TRUE(ids.contains("memory"));
}
