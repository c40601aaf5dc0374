/*
 * Plays the whole catalog scene as a child would and checks what can be seen, heard, reported,
 * stored and launched. The helpers below write configurations as JSON text, and the Catalog
 * fixture shows them and reads the state back. A second Show stands for coming back to the catalog
 * within one run, while RestartApp before it begins a new run with the stored data still there.
 * Wins are not played but set as a flag in the storage, and the server's answer can be held back
 * to test what happens meanwhile.
 */
#include "app/catalog/islands/BubbleViewController.h"
#include "app/catalog/islands/GiftBoxPromoPopupManager.h"
#include "app/catalog/islands/GravikViewController.h"
#include "app/catalog/islands/IslandView.h"
#include "app/catalog/scenery/Scenery.h"
#include "app/catalog/scrolling/PaginatorButton.h"
#include "app/catalog/scrolling/PaginatorController.h"
#include "app/catalog/scrolling/SectionContainer.h"
#include "app/catalog/testing/TestCatalog.h"
#include "app/catalog/tiles/CellItem.h"
#include "common/widgets/ErrorPopup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/touch/Input.h"

using namespace engine;
using namespace app::catalog;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Setting this flag stands in for a game that was won. The next Show then looks for the island
// that the game was launched from.
constexpr char wonFlag[] = "islandLevelCompletedFlagStorageKey";

// The text in more goes inside the target, right after gameId, so it has to begin with a comma.
// Doubled braces are how Format writes a single one.
std::string Tile(const std::string& id, const std::string& more = "") {
    return Format(
        R"({{"tech-name": "{0}", "target": {{"type": "game", "gameId": "{0}"{1}}}, "fx": {{"fx-name": "catalog_stars"}}}})", id,
        more);
}

std::string Section(const std::string& name, const std::string& icon, const std::vector<std::string>& stacks) {
    // The separator closes one container's tiles and opens the next: stacks A and B become
    // {"tiles": [A]}, {"tiles": [B]}. One stack may itself hold several tiles with commas between
    // them.
    return Format(R"({{"name": "{0}", "icon": "{1}", "containers": [{{"tiles": [{2}]}}]}})", name, icon,
                  Join(stacks, R"(]}, {"tiles": [)"));
}

// With two games the island is fully built at level 2. The numbers 4 and 7 are the levels handed
// to the games, not those of the island.
std::string Island(const std::string& name) {
    return Format(R"({{"name": "{0}", "tech-name": "{0}", "sound-key": "{0}_music", "icon": "home",
                      "games": [{{"game": {{"gameId": "first"}}, "level": 4}}, {{"game": {{"gameId": "second"}}, "level": 7}}]}})",
                  name);
}

std::string Config(const std::vector<std::string>& sections) {
    return R"({"name": "test", "v": "3", "sections": [)" + Join(sections, ",") + "]}";
}

std::string Row(const std::string& name) {
    return Section(name, "ball", {Tile(name + "1"), Tile(name + "2"), Tile(name + "3"), Tile(name + "4")});
}

// Islands count as sections too, so the indexes in the tests below are 0 for gravik_island, 1 for
// a, 2 for fair_island and 3 for b.
const std::string twoIslands = Config({Island("gravik_island"), Row("a"), Island("fair_island"), Row("b")});

struct Catalog : testing::Test, TestCatalog {
    void SetLevels(const std::string& levels) { progress->texts["cindralTileCatalog"] = R"({"ProgressData":{)" + levels + "}}"; }
    std::string Levels() { return (*Json::Parse(progress->texts["cindralTileCatalog"]))["ProgressData"].Compact(); }
    // Without the first scroll, which a new run begins with.
    void ShowAtRest(const std::string& config) {
        // PlaceStrip takes this for a later showing and, with no stored position, leaves the strip
        // where it starts.
        memory->wasShown = true;
        Show(config);
    }
    bool Shows(const std::string& cell, const std::string& part) { return Cell(cell).object->At(part)->Active(); }
    // An island at level n rests in animation 2n, and the odd number before it plays while it
    // grows: "1" leads from level 0 to "2", which is level 1.
    std::string Animation(const std::string& island, int track = 0) {
        return Cell(island).object->At("Land")->Get<Figure>().Playing(track);
    }
    bool GiftIsOpen() { return bool(Find<GiftBoxPromoPopupManager>()); }
    void OpenGift() {
        Play(2);
        ASSERT_TRUE(GiftIsOpen());
        Tap(screenSize / 2);
        ASSERT_TRUE(PlayUntil([&] { return !GiftIsOpen(); }, 10));
    }
    // Returns all the chosen sections, so that expecting a single index also proves that no other
    // button is lit.
    std::vector<int> SelectedSections() {
        std::vector<int> selected;
        for (const PaginatorSection& section : Find<PaginatorController>()->Sections())
            if (section.Button->Selected()) selected.push_back(section.Index);
        return selected;
    }
};

}

TEST_F(Catalog, IsBuiltFromItsConfiguration) {
    const std::string recommendation =
        R"({"name": "prod-recs", "switch-period": "P1D", "tiles": [)" + Tile("r0") + "," + Tile("r1") + "," + Tile("r2") + "]}";
    const std::string promo =
        R"({"tech-name": "zoo", "target": {"type": "partner", "name": "Zoo", "externalLink": "https://zoo"}})";
    const std::string config =
        Config({Section("one", "ball", {R"({"name": "last-game"},)" + Tile("lower"), recommendation}),
                Section("two", "", {Tile("plain"), R"({"tech-name": "empty", "target": null})"}),
                Section("cross-promo", "", {promo, Tile("no partner")}), Section("three", "heart", {Tile("last")})});
    const auto places = [&] {
        std::vector<std::string> all;
        for (const Ref<CellItem>& cell : FindAll<CellItem>())
            all.push_back(Format("{0} {1} {2}.{3}{4}{5}", cell->object->name, cell->SectionName, cell->SectionIdx, cell->TileIdx,
                                 cell->IsSmall() ? " small" : "", cell->object->At("Badge")->Active() ? " badge" : ""));
        return all;
    };
    ShowAtRest(config);
    // Nothing has been played yet, so a recommendation, r1, fills the last-game place beside r0,
    // and r2 finds no room. The cross-promo section does not appear as such: its partner tile
    // joins section two, and its game tile is dropped.
    EXPECT_THAT(places(), ElementsAre("r1 one 0.2 small badge", "lower one 0.0 small", "r0 one 0.1 badge", "plain two 1.0",
                                      "zoo two 1.0", "empty two 1.1", "last three 1.0"));
    // Agrees with the filter in ReportStart: zoo leads to a partner and empty to nothing, so
    // neither counts as a game.
    EXPECT_EQ(heard->Events("InitializationFinished").at(0)["GamesList"], "lower,r0,r1,plain,last");

    // A tile without a target must ask for nothing, so the first request below is already zoo's.
    TapCell("empty");
    TapCell("zoo");
    Tap(*top->At("Catalog/Parents"));
    EXPECT_THAT(requests, ElementsAre("promo Zoo", "link https://zoo", "parents"));
    TapCell("last");
    Show(config);
    // The launch above stored the tile, and the last-game place now shows it in place of a
    // recommendation.
    EXPECT_EQ(places().front(), "last one 0.0 small badge");
    // The quotes in the pattern keep "last-game" untouched. The stored tile is now missing from
    // the configuration, so a recommendation takes its place again.
    Show(Replace(config, R"("last")", R"("renamed")"));
    EXPECT_THAT(places().front(), testing::StartsWith("r"));
}

TEST_F(Catalog, ComesBackToTheTileThatWasTappedAndCelebrates) {
    language = "Rus"; // the child leaves in the middle of the greeting
    Show(twoIslands);
    TapCell("b2");
    // A second tap while the iris closes must not start another game, which is why exactly one
    // launch is expected.
    Tap(screenSize / 2);
    Play(1);
    ASSERT_EQ(launches.size(), 1);
    EXPECT_EQ(launches[0].gameId, "b2");
    EXPECT_EQ(
        heard->Events("Game").at(0).Compact(),
        R"({"Catalog-Name":"test","Catalog-Config-Version":"3","Intent":"Game","GameName":"b2","Status":"Active",)"
        R"("Screen":"CatalogMain","Animated":false,"LaunchedFrom":"catalog","SectionName":"b","TileNum":4,"GameNum":2,"FX":true})");

    // Same run, so the strip goes to the place stored at the tap and the far home island is
    // hidden. The effect chosen at that tap was still pending, and its sound is heard now.
    Show(twoIslands);
    EXPECT_NEAR(ScreenPointOf(*Cell("b2").object).x, screenSize.x / 2, 150);
    EXPECT_THAT(SelectedSections(), ElementsAre(3));
    EXPECT_FALSE(Cell<IslandView>("gravik_island").IsVisible());
    EXPECT_THAT(heard->sounds, testing::Contains("catalog_stars"));

    // In a new run with no island waiting for its gift the stored place is dropped, and the first
    // scroll ends at the home island.
    RestartApp();
    Show(twoIslands);
    Play(4);
    EXPECT_THAT(SelectedSections(), ElementsAre(0));
}

// Takes one tile that needs the network and one that does not through the states a cell can be in.
// The order matters, since each status from the host stays in force until the next one.
TEST_F(Catalog, ATileSaysWhyItsGameCannotStart) {
    ShowAtRest(Config({Section("one", "", {Tile("online"), Tile("local", R"(, "restrictInOffline": false)")})}));
    const auto closePopup = [&]<class Popup>(Ref<Popup> popup) {
        ASSERT_TRUE(popup);
        Tap(*popup->object->At("Card/Button"));
        Play(1);
    };
    manager->ConnectionStatusChanged(false);
    EXPECT_TRUE(Shows("online", "Offline"));
    EXPECT_FALSE(Shows("local", "Offline"));
    // An empty status has no current version, so the game is not installed and cannot run offline,
    // although its tile does not ask for the network.
    manager->GameStatusChanged("local", {});
    EXPECT_TRUE(Shows("local", "Offline"));
    TapCell("online");
    closePopup(Find<common::OfflinePopup>());
    manager->ConnectionStatusChanged(true);

    manager->GameStatusChanged("local", {});
    EXPECT_TRUE(Shows("local", "Download"));
    EXPECT_FALSE(Shows("online", "Download"));
    TapCell("local");
    manager->GameStatusChanged("local", {.isDownloading = true, .progress = 0.4});
    // A tap during the download must not request it again, so the list still holds one entry.
    TapCell("local");
    EXPECT_THAT(requests, ElementsAre("download local"));
    EXPECT_NEAR(Cell("local").object->At("Download/Bar")->Get<Image>().fillAmount, 0.4f, 0.01f);
    manager->ConnectionStatusChanged(false);
    EXPECT_TRUE(Shows("local", "Offline"));
    manager->ConnectionStatusChanged(true);
    EXPECT_EQ(Cell("local").State(), CellState::NeedDownload);

    manager->GameStatusChanged("local", {.addressablesGameAvailable = false});
    TapCell("local");
    closePopup(Find<common::IssueWithAddressablesGamePopup>());
    EXPECT_THAT(requests, ElementsAre("download local", "download local")) << "its pack may be there by now";
    // Its pack is still missing, but being offline is checked first and decides which popup
    // appears.
    manager->ConnectionStatusChanged(false);
    TapCell("local");
    closePopup(Find<common::OfflinePopup>());
    manager->ConnectionStatusChanged(true);
    EXPECT_THAT(launches, IsEmpty());
    manager->GameStatusChanged("local", {.currentVersion = "1"});
    TapCell("local");
    EXPECT_EQ(launches.size(), 1);

    manager->GameStatusChanged("local", {.forceUpgradeNeeded = true, .currentVersion = "1"});
    EXPECT_TRUE(Shows("local", "Download"));
    // The forced upgrade asks for a download while online. Without a network the tile falls back
    // to the version it has and shows no offline sign.
    manager->ConnectionStatusChanged(false);
    EXPECT_FALSE(Shows("local", "Offline")) << "the installed version runs";
}

// Three failures leave the fourth try to succeed. Nine are more than one picture's tries can use
// up, so the second showing gives up and logs it. Four downloads for each showing make the eight
// at the end.
TEST_F(Catalog, APictureIsTriedFourTimesAndShownOnWhicheverTryItComes) {
    const std::string config = Config({Section("one", "", {R"({"tech-name": "a", "bigImg": "main-cdn://catalog/memory.svg"})"})});
    heard->failingDownloads = 3;
    Show(config);
    EXPECT_TRUE(WaitUntil([&] { return bool(Find<TilePicture>()->sprite); }));

    heard->failingDownloads = 9;
    Show(config);
    EXPECT_TRUE(WaitUntil([&] { return Logged("could not download sprite") == 1; }));
    EXPECT_EQ(heard->downloads.size(), 8);
}

TEST_F(Catalog, ATilesGroundGoesOnlyBehindAPictureThatHidesIt) {
    for (const auto& [picture, hides] :
         {std::pair{"catalog/memory.svg", true}, {"mirror/caps/sea.svg", false}, {"mirror/paintings/sea.jpg", true}, {"none", false}}) {
        Show(Config({Section("one", "", {Format(R"({{"tech-name": "a", "bigImg": "main-cdn://{0}"}})", picture)})}));
        const Panel& ground = Cell("a").object->Get<Panel>();
        // A ground that should vanish gets up to 30 to do so. One that should stay can only be
        // watched for a while, so 1 is enough there.
        EXPECT_EQ(WaitUntil([&] { return !ground.shown; }, hides ? 30 : 1), hides) << picture;
    }
}

TEST_F(Catalog, ThePicturesWhereTheChildComesBackAreFetchedFirst) {
    std::vector<std::string> tiles;
    for (int number = 0; number < 9; ++number) tiles.push_back(Format(R"({{"tech-name": "{0}", "bigImg": "{0}.svg"}})", number));
    const std::string config = Config({Section("one", "", tiles)});
    ShowAtRest(config);
    // The tap stores the place of tile 6. The list of downloads is then cleared, so its first
    // entry comes from the second showing, where LoadPictures sorts by distance from that place.
    TapCell("6");
    heard->downloads.clear();
    Show(config);
    EXPECT_EQ(heard->downloads.at(0), "6.svg");
}

TEST_F(Catalog, ATitleIsInTheAppsLanguageOrElseInRussian) {
    ShowAtRest(
        Config({Section("one", "",
                        {R"({"tech-name": "both", "titles": {"ru": "Кот", "en": "Cat"}})",
                         R"({"tech-name": "one", "titles": {"ru": "Кит"}})", R"({"tech-name": "key", "title": "puzzles"})"})}));
    // Covers a tile with both languages, one with Russian alone, which is shown as it is, and one
    // whose title is a key to be looked up in the app's texts.
    for (const auto& [tile, title] : {std::pair{"both", "Cat"}, {"one", "Кит"}, {"key", "Puzzles"}})
        EXPECT_EQ(Cell(tile).object->At("Title")->Get<Label>().text, title);
}

TEST_F(Catalog, TheStripGlidesAndBouncesButNeverFollowsTheFinger) {
    ShowAtRest(twoIslands);
    Press({900, 360});
    Move({700, 360});
    // The finger has moved 200 to the left and the strip has not followed. It sets off after the
    // release and goes about as far.
    EXPECT_EQ(Strip().NormalizedPosition(), 0);
    Release();
    Play(1);
    EXPECT_NEAR(Strip().NormalizedPosition() * Strip().Range().x, 200, 40); // about as far as the finger

    // Each row has the position asked for, the farthest one the glide reports and the one where it
    // comes to rest. The second row asks for the place where the strip already is, so NAN says
    // that no step is expected. Targets of 3 and -0.3 lie beyond the ends: the strip goes as far
    // as the bounce allows, then returns to 1 or 0.
    struct {
        float target, farthest, end;
    } const moves[] = {{0.5f, 0.5f, 0.5f}, {0.5f, NAN, 0.5f}, {3, Strip().MaxScrollPos(), 1}, {-0.3f, Strip().MinScrollPos(), 0}};
    for (const auto& move : moves) {
        std::optional<float> farthest;
        const Subscription watch = Strip().OnTweenPositionUpdate.Subscribe([&](const ScrollUpdateEventArgs& step) {
            // Keeps the step closest to the target. For a target beyond the end this is the peak
            // of the bounce, which the resting position no longer shows.
            if (!farthest || std::abs(step.CurrentValue - move.target) < std::abs(*farthest - move.target))
                farthest = step.CurrentValue;
        });
        Strip().GoToNormalized(move.target, PositionUpdateSource::EndDrag);
        Play(1);
        EXPECT_NEAR(Strip().NormalizedPosition(), move.end, 1e-4f);
        if (std::isnan(move.farthest)) EXPECT_FALSE(farthest);
        else EXPECT_NEAR(farthest.value(), move.farthest, 0.002f);
    }
    // The moves above pass the end of the strip more than once, yet viewing the whole catalog is
    // reported a single time.
    EXPECT_EQ(heard->Events("EntireCatalogViewed").size(), 1);

    // A finger put down in the middle of a glide stops it, and the strip must then stay exactly
    // there.
    Strip().GoToNormalized(1, PositionUpdateSource::EndDrag);
    Play(0.1f);
    Press({5, 5});
    const float stopped = Strip().NormalizedPosition();
    Play(1);
    EXPECT_EQ(Strip().NormalizedPosition(), stopped);
}

// One tile leaves nothing to scroll. Neither the first scroll, a drag nor the section's button may
// move it, and the place stored at the tap must come out as 0 although the strip has no length to
// divide by.
TEST_F(Catalog, AStripNarrowerThanTheViewStaysWhereItIs) {
    Show(Config({Section("one", "ball", {Tile("only")})}));
    const Vector before = Cell("only").object->WorldPosition();
    Play(2);
    Drag({900, 360}, {300, 360});
    Tap(*Find<PaginatorButton>()->object);
    Play(4);
    EXPECT_EQ(Cell("only").object->WorldPosition().x, before.x);
    TapCell("only");
    EXPECT_EQ(storage->ReadInt("scroll-position"), 0);
}

TEST_F(Catalog, ASectionsButtonLeadsThereAndThoseOnTheWayStayUnchosen) {
    Show(twoIslands); // while the first scroll is under way
    const auto& sections = Find<PaginatorController>()->Sections();
    for (const int index : {3, 1, 2, 0}) {
        Tap(*sections[index].Button->object);
        // Looks at every frame of the glide, because a button for a section passed on the way
        // would light up only briefly. From section 3 to 1, for example, section 2 goes by and
        // must stay unlit.
        for (int frame = 0; frame < 70; ++frame, Frame()) ASSERT_THAT(SelectedSections(), ElementsAre(index));
        EXPECT_TRUE(Strip().IsPositionInView(sections[index].Body->Body().Children()[0]->WorldPosition()));
    }
    Drag({1200, 360}, {400, 360});
    Play(1);
    EXPECT_THAT(SelectedSections(), ElementsAre(1));
    // Four taps on buttons make four reports. The drag changes the chosen section too but is not
    // reported.
    EXPECT_EQ(heard->Events("ProceedToSection").size(), 4);
}

// The strip fades when it is sent about again and again before it arrives. The first half goes
// through fast but ordinary use that must leave it fully opaque, and the second half through taps
// and strokes that must fade it. Waits between the cases let the strip settle, or one case would
// count towards the next.
TEST_F(Catalog, ARushingStripPalesForImpatientTapsOnly) {
    Show(PackagedConfig());
    const Ref<RushFade> strip = Find<RushFade>();
    const auto& sections = Find<PaginatorController>()->Sections();
    for (const auto* section : {&sections.back(), &sections.front()}) {
        // Each button is tapped twice, 12 frames apart, and then the strip has 90 frames to arrive
        // before it is sent to the other end.
        for (int frames : {12, 90}) { // a double click
            Tap(*section->Button->object);
            for (int frame = 0; frame < frames; ++frame, Frame()) ASSERT_EQ(strip->alpha, 1);
        }
    }
    for (int frame = 0; frame < 180; ++frame, Frame()) {
        if (frame % 3 == 0) Get<Input>().TurnWheel(screenSize / 2, {0, frame < 90 ? -1.f : 1.f});
        ASSERT_EQ(strip->alpha, 1);
    }
    Strip().GoToTransform(*Cell("music").object); // from end to end, as the thought bubble does
    for (int frame = 0; frame < 90; ++frame, Frame()) ASSERT_EQ(strip->alpha, 1);
    // Many quick strokes in one direction are how a child crosses a long strip, so they must not
    // count as restless.
    for (int strokes = 0; strokes < 12; ++strokes) {
        Drag({100, 360}, {1200, 360}, 0.1f);
        for (int frame = 0; frame < 6; ++frame, Frame()) ASSERT_EQ(strip->alpha, 1) << "swiped on and on";
    }
    Tap(*sections.front().Button->object);
    Play(2);
    // Three taps 0.1 apart reach the button while the strip is still on its way from the other
    // end, which fades it.
    for (int taps = 0; taps < 3; ++taps) {
        Tap(*sections.back().Button->object);
        Play(0.1f);
    }
    EXPECT_LT(strip->alpha, 0.1f);
    // Taps all over the faded strip must open nothing, and they must not bring it back at once
    // either.
    for (int x = 100; x < 1280; x += 120) Tap({float(x), 360}); // no game opens that can't be seen
    EXPECT_LT(strip->alpha, 0.5f);
    Play(2);
    EXPECT_THAT(launches, IsEmpty());
    EXPECT_EQ(strip->alpha, 1);

    Tap(*sections.front().Button->object);
    Play(2);
    // The same button again, but 0.3 apart, so that the strip reaches its end while the taps
    // continue. Taps on a button whose section is already in place must not keep it faded.
    for (int taps = 0; taps < 4; ++taps) {
        Tap(*sections.back().Button->object);
        Play(0.3f);
    }
    EXPECT_GT(strip->alpha, 0.5f) << "it has arrived, though the taps go on";
    Play(1);
    for (int strokes = 0; strokes < 4; ++strokes) {
        Drag({1200, 360}, {100, 360}, 0.1f);
        Drag({100, 360}, {1200, 360}, 0.1f);
    }
    EXPECT_LT(strip->alpha, 0.1f) << "scrubbed to and fro";
    Play(2);
    for (const auto* section : {&sections.front(), &sections.back()}) {
        Tap(*section->Button->object);
        Play(0.3f);
    }
    EXPECT_LT(strip->alpha, 0.1f) << "sent back before it has arrived";
    Play(1);
    EXPECT_EQ(strip->alpha, 1) << "and now it has";
    // The second tap lands on the strip itself and stops it, so there is no rush left to fade.
    Tap(*sections.front().Button->object);
    Play(0.05f);
    Tap(screenSize / 2);
    for (int frame = 0; frame < 60; ++frame, Frame()) ASSERT_EQ(strip->alpha, 1) << "a finger has caught it";
}

// Follows fair_island from level 0 to 2. Each win goes the same way: tap the island, set the flag,
// show the catalog again, open the gift, watch it grow.
TEST_F(Catalog, AnIslandGrowsWithEachGameWonUntilItIsBuilt) {
    Show(twoIslands);
    EXPECT_EQ(Levels(), R"({"fair_island":"0","gravik_island":"0"})");
    TapCell("fair_island");
    EXPECT_EQ(launches.at(0).gameParams.Compact(), R"({"difficulty":"easy","gamer":"Child","params":[],"gameMapLevel":4})");
    storage->SaveBool(wonFlag, true);
    // A new run would normally start at the home island. The waiting gift makes PlaceStrip use the
    // stored place instead, so fair_island is in view.
    RestartApp();
    Show(twoIslands);
    EXPECT_TRUE(Strip().IsPositionInView(Cell("fair_island").object->WorldPosition()));
    OpenGift();
    EXPECT_EQ(Animation("fair_island"), "1");
    EXPECT_EQ(Levels(), R"({"fair_island":"1","gravik_island":"0"})");
    TapCell("fair_island"); // not while it grows
    EXPECT_EQ(launches.size(), 1);
    Play(2);

    TapCell("fair_island");
    EXPECT_EQ(launches.at(1).gameId, "second");
    storage->SaveBool(wonFlag, true);
    Show(twoIslands);
    Play(2);
    Tap(screenSize / 2);
    Play(2);
    Tap(screenSize / 2); // need not wait for the box to leave
    EXPECT_FALSE(GiftIsOpen());
    // Counts both wins, one gift each, so the extra tap above has not opened another.
    EXPECT_EQ(heard->Events("Gift").size(), 2);
    Play(3);
    EXPECT_EQ(Animation("fair_island"), "4");
    // A built island has no game left to offer: the tap plays its music and the number of launches
    // stays at two.
    TapCell("fair_island");
    EXPECT_EQ(launches.size(), 2);
    EXPECT_EQ(heard->sounds.back(), "fair_island_music");

    // The win has been used up by the gift, so showing the catalog again must not give it a second
    // time.
    Show(twoIslands);
    EXPECT_FALSE(GiftIsOpen());
    EXPECT_EQ(heard->Events("InitializationFinished").back()["IslandFull"], 1);
}

TEST_F(Catalog, OnlyAnIslandsOwnGameMakesItGrow) {
    ShowAtRest(twoIslands);
    TapCell("gravik_island"); // and gives up
    Show(twoIslands);
    // Launching an ordinary tile clears the last island, so the win set below belongs to none.
    TapCell("a1");
    storage->SaveBool(wonFlag, true);
    Show(twoIslands);
    EXPECT_FALSE(GiftIsOpen());
    // The flag set for a1 must not survive as a win for the island that is tapped next.
    TapCell("gravik_island"); // and the app is killed
    Show(twoIslands);
    EXPECT_FALSE(GiftIsOpen());
}

// The stored island is not in this configuration. The win is logged and dropped, the stored place
// still applies, 50000 being 0.5, and the greeting plays as usual. The last showing adds no sound,
// so the greeting is not repeated.
TEST_F(Catalog, AWinForAnIslandThatIsGoneHoldsNothingUp) {
    language = "Rus";
    storage->SaveString("lastLaunchedIslandId", "sunken_island");
    storage->SaveBool(wonFlag, true);
    storage->SaveInt("scroll-position", 50000);
    Show(twoIslands);
    EXPECT_EQ(Logged("island is null"), 1);
    EXPECT_NEAR(Strip().NormalizedPosition(), 0.5f, 1e-4f);
    Play(12);
    EXPECT_THAT(heard->sounds, ElementsAre("Catalog_step_1_teller", "Catalog_step_2_gravik_1", "Catalog_step_3_gravik_2"));
    Show(twoIslands);
    EXPECT_EQ(heard->sounds.size(), 3);
}

// The server's answer comes after the catalog has opened with level 0. The greeting, which speaks
// of an empty island, must not start once level 1 is known, neither in this showing nor in the
// next.
TEST_F(Catalog, AHomeIslandThatHasGrownIsNeverCalledEmpty) {
    language = "Rus";
    progress->held.emplace(); // the family's second computer, on a slow line
    Show(twoIslands);
    Play(1);
    EXPECT_EQ(Animation("gravik_island"), "0");
    const Completion<std::optional<std::string>> answer = *progress->held;
    answer.Complete(std::optional<std::string>(R"({"ProgressData":{"gravik_island":"1"}})"));
    Play(12);
    EXPECT_EQ(Animation("gravik_island"), "2");
    Show(twoIslands);
    Play(12);
    EXPECT_THAT(heard->sounds, testing::Not(testing::Contains("Catalog_step_1_teller")));
}

// Levels written before the server has answered could replace better ones that it holds.
TEST_F(Catalog, WritesNoProgressWhileTheServerIsSilent) {
    progress->silent = true;
    Show(twoIslands);
    EXPECT_EQ(progress->saves, 0);
}

// The device's levels, 1 and 0, are drawn without waiting and nothing is saved. When the answer
// brings 2 and 1, the islands change to animations "4" and "2" in the showing that is already
// open.
TEST_F(Catalog, TheDevicesLevelsAreShownAtOnceAndTheServersWhenTheyCome) {
    SetLevels(R"("fair_island":"1","gravik_island":"0")");
    progress->held.emplace();
    Show(twoIslands);
    EXPECT_EQ(Animation("fair_island"), "2");
    EXPECT_EQ(progress->saves, 0);
    const Completion<std::optional<std::string>> answer = *progress->held;
    answer.Complete(std::optional<std::string>(R"({"ProgressData":{"fair_island":"2","gravik_island":"1"}})"));
    Play(0.1f);
    EXPECT_EQ(Animation("fair_island"), "4");
    EXPECT_EQ(Animation("gravik_island"), "2");
}

TEST_F(Catalog, TheFirstIslandIsResetOnlyByTheUpdateThatRebuiltIt) {
    const struct {
        const char* updatedFrom;
        bool firstCatalog; // of this device
        // The rows build on each other, because the flag set by one stays for the next unless
        // firstCatalog removes it. The fourth row alone has both an old version and no flag, so it
        // alone resets the level. The fifth has the same version but keeps the fourth's flag.
        int level;
    } starts[] = {{"", true, 1}, {"8.9.22", false, 1}, {"8.9.23", true, 1}, {"8.9.22", true, 0}, {"8.9.22", false, 1}};
    for (const auto& start : starts) {
        if (start.firstCatalog) storage->RemoveInt("WAS_RESET_FIRST_ISLAND");
        updatedFrom = start.updatedFrom;
        SetLevels(R"("fair_island":"1","gravik_island":"1")");
        Show(twoIslands);
        // The pointer difference prints the number of the row that failed.
        EXPECT_EQ(Levels(), Format(R"({{"fair_island":"1","gravik_island":"{0}"}})", start.level)) << &start - starts;
    }
}

TEST_F(Catalog, TheBuiltHomeIslandDancesUntilNineSecondsAfterTheLastTap) {
    flags = {"catalog_islands_maxed"};
    ShowAtRest(twoIslands);
    Figure& mascot = *Find<GravikViewController>()->object->FindBelow<Figure>();
    TapCell("gravik_island");
    Play(2);
    TapCell("gravik_island");
    // Ten seconds after the first tap but eight after the second, so the dance can still be on
    // only if the second tap started the nine seconds anew. One second more ends it, and the
    // catalog's own music returns.
    Play(8);
    EXPECT_EQ(mascot.Playing(), "4_jingle");
    EXPECT_EQ(Animation("gravik_island", 1), "track_speaker");
    Play(1);
    EXPECT_THAT(mascot.Playing(), testing::StartsWith("catalog_idle"));
    EXPECT_EQ(Animation("gravik_island", 1), "");
    EXPECT_THAT(heard->sounds, ElementsAre("gravik_island_music", "gravik_island_music", "music_comics"));
}

TEST_F(Catalog, TheMascotLeadsWhoHesitatesToTheNextIsland) {
    const auto fingers = [&](const char* intent) { return heard->Events(intent).size(); };
    Show(twoIslands);
    ASSERT_TRUE(PlayUntil([&] { return Find<common::HintPointer>()->Shown(); }, 30));
    Object& home = *Cell("gravik_island").object;
    const Vector site = home.ToLocal(home.At("Land")->Get<Figure>().Joint("play").WorldPosition());
    const Vector finger = home.At("Holder")->position - site;
    // The pointer is measured from the island's play joint: level with it, but some way off, so
    // that it does not cover the sign.
    EXPECT_NEAR(finger.x, 0, 10) << "not on the button that says what comes next";
    EXPECT_NEAR(finger.y, 66, 10);
    Play(20);
    EXPECT_EQ(fingers("IslandFinger"), 1);
    EXPECT_THAT(heard->sounds, IsEmpty());

    // Level 2 means that the home island is built. The hints now point to the thought bubble,
    // which leads on to the next island, and the count of IslandFinger stays at one.
    SetLevels(R"("gravik_island":"2")");
    RestartApp();
    Show(twoIslands);
    Play(13);
    EXPECT_EQ(fingers("BubbleFinger"), 2);
    EXPECT_EQ(fingers("IslandFinger"), 1);
    Tap(*Find<BubbleViewController>()->object);
    Play(1.5f);
    EXPECT_THAT(SelectedSections(), ElementsAre(2));
    EXPECT_TRUE(Find<common::HintPointer>()->Shown());

    Show(twoIslands);
    // Moves the clock eight minutes on instead of playing them. It is shared by all tests, so it
    // has to be given back right after.
    DateTime::SetNow(DateTime::Now() + std::chrono::minutes(8));
    Play(21);
    DateTime::SetNow({});
    EXPECT_EQ(std::ranges::count(heard->sounds, "ny_bubble_show"), 2);
}

TEST_F(Catalog, ATapOnTheRushingStripStopsItAndStartsNothingThatFliesPast) {
    ShowAtRest(twoIslands);
    for (const float wait : {0.05f, 0.15f, 0.6f}) {
        Strip().GoToNormalized(0, PositionUpdateSource::Reset, true);
        Strip().GoToNormalized(0.9f, PositionUpdateSource::EndDrag);
        Play(wait);
        Tap(screenSize * Vector{0.5f, 0.6f});
        Play(1);
        // Taps after 0.05 and 0.15 hit a strip in full flight and must only stop it. After 0.6 it
        // is slow enough for the tap to count, so the third pass makes the one launch expected.
        EXPECT_EQ(launches.size(), wait > 0.5f) << wait;
    }
}

TEST_F(Catalog, WhoBurstsTheThoughtBubbleWithSeveralTapsIsLedToItsIslandAndStartsNothing) {
    SetLevels(R"("gravik_island":"2")");
    for (const float pause : {0.3f, 0.5f, 0.9f}) {
        RestartApp();
        Show(twoIslands);
        Play(3);
        const Vector place = ScreenPointOf(*Find<BubbleViewController>()->object);
        // The first tap bursts the bubble and sends the strip off, so the other three land on
        // whatever has moved under the finger. The pauses place them at different moments of the
        // glide and after it.
        for (int taps = 0; taps < 4; ++taps) {
            Tap(place);
            Play(pause);
        }
        Play(1);
        EXPECT_THAT(launches, IsEmpty()) << pause;
        EXPECT_THAT(SelectedSections(), ElementsAre(2)) << pause;
    }
}

// A picture, title, award or animation that a new tile or island lacks shows here.
TEST_F(Catalog, ThePackagedOneIsWholeInBothLanguagesAndBothLooks) {
    // The first pass is in English with the usual look, the second in Russian with the seasonal
    // one, so two showings cover both languages and both looks.
    for (const bool second : {false, true}) {
        language = second ? "Rus" : "Eng";
        if (second) flags = {"catalog_season"};
        Show(PackagedConfig());
        EXPECT_TRUE(
            WaitUntil([&] { return std::ranges::all_of(FindAll<TilePicture>(), [](auto& one) { return bool(one->sprite); }); }));
        for (const Ref<CellItem>& tile : FindAll<CellItem>()) {
            const std::string& title = tile->object->At("Title")->Get<Label>().text;
            // Cyrillic letters take two bytes in UTF-8, so a Russian title has more bytes than
            // characters and an English one has as many. A title left in the wrong language fails
            // in either pass.
            EXPECT_EQ(title.size() > CharacterCount(title), second) << title;
        }
        for (const Ref<IslandView>& island : FindAll<IslandView>())
            for (int level = 1; level <= std::ssize(island->IslandData().Games); ++level) {
                // Checks the resting animation of each level, 2 for the first game, 4 for the
                // second and so on, and then the award's picture for the same level.
                EXPECT_TRUE(island->object->FindBelow<Figure>()->Has(std::to_string(2 * level)));
                EXPECT_TRUE(Sprite::Load(scope->resources, Format("awards_icons/{0}_{1}", island->IslandType(), level)));
            }
        EXPECT_EQ(Find<PaginatorController>()->Sections().size(), FindAll<SectionContainer>().size());
    }
    // The second draw from catalog_confetti takes the next path in its shuffled order, so a group
    // with several paths has two of them tried.
    for (const char* group : {"catalog_confetti", "catalog_confetti", "catalog_stars", "catalog_notes", "catalog_bubbles"}) {
        memory->vfxLoader->SetPendingGroup(group);
        EXPECT_TRUE(memory->vfxLoader->LoadAssetFromPendingGroup(*scope)) << group;
    }
}
