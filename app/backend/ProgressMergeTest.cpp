/*
 * Runs a table of three-way merges through MergeProgress, each of them twice: first as the device
 * that merges its own progress with the server's, then as the other device, which meets the
 * result. The texts are compared exactly, so the order of entries counts too.
 */
#include "app/backend/ProgressMerge.h"
#include "engine/base/Strings.h"

using app::MergeProgress;

TEST(ProgressMerge, KeepsWhatBothSidesHaveEarned) {
    const struct {
        // A null `common` means that no common copy is known, whereas "{}" is a known one without
        // entries. The game "new" has no line among the special ones, so the general rules apply
        // unless a case names another game.
        const char *what, *common, *ours, *theirs, *merged, *game = "new";
    } cases[] = {
        {"a number that fell on one side", R"({"coins":9,"level":1})", R"({"coins":2,"level":1})", R"({"coins":9,"level":2})",
         R"({"coins":2,"level":2})"},
        {"both went on, of two games", R"({"games":[{"level":30},{"level":0}]})", R"({"games":[{"level":30},{"level":1}]})",
         R"({"games":[{"level":31},{"level":0}]})", R"({"games":[{"level":31},{"level":1}]})"},
        {"a first visit without a common copy", nullptr, R"({"level":0,"new":{"farm":false,"fuel":true}})",
         R"({"level":30,"new":{"farm":false,"fuel":false}})", R"({"level":30,"new":{"farm":false,"fuel":true}})"},
        {"things by name, in their order", R"([{"Name":"a","Stars":1}])", R"([{"Name":"a","Stars":3},{"Name":"c","Stars":1}])",
         R"([{"Name":"a","Stars":1},{"Name":"b","Stars":2}])",
         R"([{"Name":"a","Stars":3},{"Name":"b","Stars":2},{"Name":"c","Stars":1}])"},
        {"a picture that one side has finished", "[]", R"([{"Name":"a","State":0},{"Name":"b","State":1}])",
         R"([{"Name":"a","State":1}])", R"([{"Name":"a","State":0},{"Name":"b","State":1}])", "dots"},
        {"a thing that was taken away", R"(["a","b"])", R"(["b"])", R"(["a","b","c"])", R"(["b","c"])"},
        {"places, in which a style stands twice", R"(["0-1","0-1","0-1"])", R"(["1-2","0-1","0-1"])", R"(["0-1","0-1","1-3"])",
         R"(["1-2","0-1","1-3"])"},
        {"lists as text", R"({"flies":"a,","food":"x=3,y=0,"})", R"({"flies":"a,c,","food":"x=1,y=0,"})",
         R"({"flies":"a,b,","food":"x=3,y=2,"})", R"({"flies":"a,b,c,","food":"x=1,y=2,"})"},
        {"more rounds here", R"({"gardens":1,"plants":[3]})", R"({"gardens":2,"plants":[0]})", R"({"gardens":1,"plants":[4]})",
         R"({"gardens":2,"plants":[0]})", "garden"},
        {"a new round on both sides", R"({"gardens":1,"plants":[9]})", R"({"gardens":2,"plants":[1]})",
         R"({"gardens":2,"plants":[2]})", R"({"gardens":2,"plants":[2]})", "garden"},
        {"a level belongs to its game", R"({"won":null})", R"({"won":{"gameId":"dots","level":9}})",
         R"({"won":{"gameId":"cats","level":2}})", R"({"won":{"gameId":"cats","level":2}})", "game-map"},
        {"what is special of one game means nothing in another", "{}", R"({"colour":"red","gardens":1,"level":9})",
         R"({"colour":"blue","gardens":2,"level":2})", R"({"colour":"red","gardens":2,"level":9})"},
        {"no JSON", "level 1", "level 10", "level 9", "level 10"},
        {"the same in another order", "{}", R"({"a":1,"b":2})", R"({"b":2,"a":1})", R"({"b":2,"a":1})"},
    };
    // By example, for coins the common copy has 9, ours 2 and theirs 9. Only our side has changed
    // them, so 2 stays although it is lower. The level went from 1 to 2 on their side only, so 2
    // is taken from there.
    for (const auto& one : cases) {
        const auto common = one.common ? std::optional<std::string>(one.common) : std::nullopt;
        EXPECT_EQ(MergeProgress(one.game, common, one.ours, one.theirs), one.merged) << one.what;
        // The other device, which meets the result, has nothing to add.
        EXPECT_EQ(MergeProgress(one.game, common, one.theirs, one.merged), one.merged) << one.what;
    }
}
