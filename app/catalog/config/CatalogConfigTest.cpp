#include "app/catalog/config/CatalogConfig.h"
#include "app/catalog/config/GameMapHelper.h"
#include "engine/base/Strings.h"
#include "engine/base/TestLog.h"

using namespace engine;
using namespace app::catalog;

TEST(CatalogConfig, ATargetIsAGameAPartnerOrNothingAndSurvivesBeingStored) {
    struct {
        std::string target, name;
        bool offline = false;
        int errors = 0;
    } const cases[] = {
        {R"({"type": "game", "gameId": "abc"})", "abc"},
        {R"({"type": null, "gameId": "abc", "restrictInOffline": false})", "abc", true},
        {R"({"type": "x", "gameId": "abc", "restrictInOffline": true, "params": [{"name": "type", "value": {"text": "x"}}]})",
         "abc_x"},
        {R"({"type": "game", "gameId": "abc", "params": [{"name": "type", "value": {"text": "x"}},
                                                        {"name": "gameIdIdentifyer", "value": {"text": "y"}}]})",
         "abc_y"},
        {R"({"type": "game", "gameId": "abc", "params": [{"name": "type"}]})", "abc"},
        {R"({"type": "partner", "name": "zoo"})", "zoo", true},
        {R"({"Type": "partner", "name": "zoo"})", "zoo", true},
        {R"({"schemaName": "game-backend-catalog-promo", "name": "zoo"})", "zoo", true},
        {R"({"schemaName": "LintaroGameHolderView", "level": 2, "game": {"Type": "bg", "gameId": "abc"}})", "abc"},
        {"null", ""},
        {"7", "", false, 1},
        {R"({"gameId": "abc"})", "", false, 1},
        {R"({"type": "game", "gameId": "abc", "restrictInOffline": "yes"})", "", false, 1},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.target);
        TestLog log;
        const Result<Item> tile = FromJsonText<Item>(R"({"target": )" + one.target + R"(, "title": "after"})");
        ASSERT_TRUE(tile) << tile.Why();
        const Item stored = *FromJsonText<Item>(ToJsonText(*tile));
        EXPECT_EQ(stored.Title, "after");
        EXPECT_EQ(stored.Target.Name(), one.name);
        EXPECT_EQ(stored.Target.AvailableOffline(), one.offline);
        EXPECT_EQ(log.Logged("[TargetConverter.ReadJson]"), one.errors);
    }
}

TEST(CatalogConfig, AnotherTextOrOneWithNothingToPlayIsNone) {
    const auto withTile = [](const char* members) {
        return Format(R"({{"sections": [{{"name": "a", "containers": [{{"tiles": [{{"tech-name": "a"{0}}}]}}]}}]}})", members);
    };
    EXPECT_EQ(CatalogConfig::Read(withTile(R"(, "fx": "catalog_stars")"))->Tiles()[0]->FX->Name, "catalog_stars");
    EXPECT_EQ(CatalogConfig::Read(withTile(R"(, "fx": {"fx-name": "catalog_stars"})"))->Tiles()[0]->FX->Name, "catalog_stars");
    EXPECT_FALSE(CatalogConfig::Read(withTile(R"(, "fx": null)"))->Tiles()[0]->FX);
    EXPECT_TRUE(CatalogConfig::Read(
        R"({"sections": [{"schemaName": "game-backend-catalog-island", "name": "Home", "games": [{"game": {"gameId": "a"}}]}]})"));
    for (const char* text : {"", "<html>", "{}", "[]", R"({"message": "busy"})", R"({"name": "a", "sections": []})"})
        EXPECT_FALSE(CatalogConfig::Read(text)) << text;
}

TEST(GameMapHelper, PacksTheChainOfGamesAsLaunchMessages) {
    const Json parameters = GameMapHelper::AddParamsFromConfig(
        R"({"meta": {}, "iteration-cycle-index": 1, "iterations": [
            {"games": [{"gameId": "dots", "level": 3, "params": [{"name": "type"}]}, 5, {"gameId": "maze", "configUrl": "own"}]}, {}]})",
        "map-url", *Json::Parse(R"({"gamer": "Child", "params": [1, 2]})"));
    EXPECT_EQ(parameters["gamer"], "Child");
    ASSERT_EQ(parameters["params"].Items().size(), 1);
    const Json& entry = parameters["params"].Items()[0];
    EXPECT_EQ(entry["name"], "gameMapConfig");
    EXPECT_EQ(entry["iteration-cycle-index"], 1);
    const Json meta = *Json::Parse(entry["value"]["meta_payload"].AsText());
    EXPECT_EQ(meta["gameId"], "meta-game");
    EXPECT_EQ(meta["configUrl"], "map-url");

    const Json::List& games = entry.FindPath("value.config[0].games")->Items();
    EXPECT_EQ(games[0]["base_level"], 3);
    EXPECT_EQ((*Json::Parse(games[0]["base_payload"].AsText()))["gameParams"].Compact(),
              R"({"difficulty":"easy","gamer":"Child","params":[{"name":"type"}]})");
    EXPECT_TRUE(games[1].IsNull());
    EXPECT_EQ(games[2]["base_level"], 1);
    EXPECT_EQ((*Json::Parse(games[2]["base_payload"].AsText()))["configUrl"], "own");
    EXPECT_EQ(entry.FindPath("value.config[1]")->Compact(), R"({"games":[]})");
}

TEST(GameMapHelper, AConfigurationOfNoUseLeavesTheParametersAsTheyAre) {
    TestLog log;
    const Json given = *Json::Parse(R"({"params": [1]})");
    for (const char* cfg : {"", "[]", R"({"iterations": []})", R"({"meta": {}, "more": {"meta": {}}})",
                            R"({"meta": {}, "iterations": [{"games": [{"level": 1, "params": [{"level": 2}]}]}]})"})
        EXPECT_EQ(GameMapHelper::AddParamsFromConfig(cfg, "url", given), given) << cfg;
}
