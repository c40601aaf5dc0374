/*
 * Checks the switching of recommendations against a set clock and a storage made anew for each
 * case, and then the drawing of random strings.
 */
#include "app/catalog/tiles/Recommendations.h"
#include "app/catalog/testing/TestCatalog.h"

using namespace engine;
using namespace app::catalog;

TEST(Recommendations, MoveOnWhenTheirPeriodIsOver) {
    // The columns are the period, the stored index, the hours since the last switch and the index
    // expected of three. "P1DT12H" lasts 36 hours, so after 37 index 1 becomes 2. Indices 5 and -1
    // fall back to 0, and malformed periods change nothing.
    struct {
        std::string period;
        int stored, hoursLater, shown;
    } const cases[] = {{"P1D", 2, 23, 2},
                       {"P1D", 2, 25, 0},
                       {"PT90M", 0, 2, 1},
                       {"P1M", 0, 48, 0},
                       {"P1DT12H", 1, 37, 2},
                       {"P1D", 5, 1, 0},
                       {"P1D", -1, 1, 0},
                       {"soon", 1, 999, 1},
                       {"", 1, 999, 1},
                       {"P", 1, 999, 1},
                       {"P99999999999999999999D", 1, 999, 1}};
    const DateTime start = *DateTime::From(2025, 3, 1, 12, 0, 0, DateTime::Zone::Utc);
    for (const auto& one : cases) {
        TestStorage storage;
        const Item recommendation{.Content = {{}, {}, {}}, .SwitchPeriod = one.period};
        DateTime::SetNow(start);
        // This first choice only writes the starting date; the index it stores is replaced on the
        // next line.
        Recommendations(storage).Choose(recommendation);
        storage.SaveInt("lastRecommendationTileIndex", one.stored);
        DateTime::SetNow(start + std::chrono::hours(one.hoursLater));
        // Each visit has a new object with nothing shown yet. The second must give the same tile,
        // because a switch on the first has restarted the period.
        for (int visit = 0; visit < 2; ++visit)
            EXPECT_EQ(Recommendations(storage).Choose(recommendation), &recommendation.Content[one.shown]) << one.period;
    }
    // The clock is shared, so it must not stay set for other tests.
    DateTime::SetNow({});
}

TEST(StringsGroup, HandsOutEachStringBeforeAnyComesAgain) {
    StringsGroup group;
    group._strings = {"a", "b", "c"};
    std::string drawn;
    for (int draw = 0; draw < 30; ++draw) drawn += group.GetNextRandom();
    EXPECT_THAT(drawn.substr(0, 3), testing::UnorderedElementsAre('a', 'b', 'c'));
    // Ten of each would be an even share of thirty draws; five leaves room for chance.
    for (const char letter : {'a', 'b', 'c'}) EXPECT_GE(std::ranges::count(drawn, letter), 5);
}
