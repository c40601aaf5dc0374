/*
 * Checks how step texts are read, including the log entry that an unreadable one leaves, and that
 * mini-game ids survive the way to text and back.
 */
#include "app/loop/session/ResolverAction.h"
#include "common/log/LogRecorder.h"

using namespace app;
using namespace engine;

TEST(ResolverAction, ReadsTheCatalogsSteps) {
    const ResolverAction back = ResolverAction::returnToCatalog();
    // The cases pin the edges: ids are case-sensitive, a bad escape such as %zz stays as it is,
    // and parameters must be an object.
    const std::pair<const char*, std::optional<ResolverAction>> cases[] = {
        {"goto_catalog", back},
        {"", back},
        {"start_webglgame&maze&url", back},
        {"start_minigame&mg:Math&ignored&{", ResolverAction::startMinigame({MiniGameType::Math})},
        {"start_minigame&MG:MATH", ResolverAction::startWebGlGame("MG:MATH", "")},
        {R"(start_minigame&maze&https:%2F%2fhost%2Fa+b%2B%D1%8F%zz%4&{"level":2}&more)",
         ResolverAction::startWebGlGame("maze", "https://host/a b+я%zz%4", Json::Members{{"level", 2}})},
        {"start_minigame&maze&url&", ResolverAction::startWebGlGame("maze", "url")},
        {"start_minigame", std::nullopt},
        {"start_minigame&maze&url&{broken", std::nullopt},
        {"start_minigame&maze&url&[1]", std::nullopt},
    };
    for (const auto& [text, expected] : cases) {
        // Made anew for each case, so that the count covers this text alone.
        const common::LogRecorder log;
        EXPECT_EQ(ResolverAction::FromString(text), expected) << text;
        EXPECT_EQ(log.Count("[ResolverAction.FromString] Error"), expected ? 0 : 1) << text;
    }
}

TEST(MiniGameType, EveryTypeHasAnIdThatLeadsBackToIt) {
    // Walks the names of the enum itself, so a newly added type is tested too.
    for (const auto& [name, value] : NamesOf(MiniGameType{}).members) {
        const GameId game{MiniGameType(value)};
        EXPECT_THAT(game.ToString(), testing::EndsWith(":" + name));
        EXPECT_EQ(GameId::FromString(game.ToString()), game);
    }
    EXPECT_FALSE(MiniGameTypeMapper::IsMiniGame("cs:fishes"));
    EXPECT_ANY_THROW(GameId{}.ToString());
}
