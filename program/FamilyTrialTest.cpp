// Families that play for three weeks on several devices with one account: offline in the car, killed in the middle, with clocks
// that are wrong. Each device has its own folder, store and queue, and the games' own records. Whatever is earned on one of them
// is there in the end, on all.
#include "app/backend/ProgressCopies.h"
#include "app/backend/testing/TestBackend.h"
#include "app/catalog/CatalogProgressManager.h"
#include "app/catalog/host/ProgressProviderWrapper.h"
#include "app/data/DatabaseHandle.h"
#include "app/gifts/MetaGameController.h"
#include "engine/base/Random.h"
#include "games/alphabet/content/GameProgress.h"
#include "games/blocks/rules/UserProgress.h"
#include "games/bridges/BridgesCourse.h"
#include "games/cats/Progress.h"
#include "games/chef/GameProgress.h"
#include "games/diner/Records.h"
#include "games/dots/UserProgress.h"
#include "games/gamemap/ProgressionController.h"
#include "games/giftroom/Collection.h"
#include "games/island/Rules.h"
#include "games/math/GameProgress.h"
#include "games/mosaic/UserProgress.h"
#include "games/painting/Progress.h"
#include "games/shapes/GameProgress.h"
#include "games/shared/grid/StarProgress.h"
#include "games/tindrels/Records.h"
#include "games/tractor/Progress.h"
#include "games/velmira/MapProgressData.h"

using namespace engine;
using namespace app;

namespace {

// What a child has earned in a game. A new round begins all but the number of rounds anew.
struct Earned {
    std::int64_t round = 0;
    std::map<std::string, std::int64_t> amounts;

    // Joins two states as a merge of saves should: a later round replaces everything, an equal one
    // takes the larger amount for each name, an earlier one is ignored. From round 2 with 3 games,
    // adding round 3 with 0 games gives round 3 with 0, and adding round 3 with 2 games then gives
    // 2.
    void Add(const Earned& more) {
        if (more.round > round) *this = more;
        else if (more.round == round)
            for (const auto& [what, amount] : more.amounts) amounts[what] = std::max(amounts[what], amount);
    }
};

// A game seen only through the text of its saves, so that games with quite different records can
// share one trial. Empty text means that nothing has been saved yet.
struct Game {
    std::string id;
    std::function<std::string(const std::string&)> playOn; // from one save to the next
    std::function<Earned(const std::string&)> earned;
};

// Wraps two functions on a typed record into functions on text. They are plain function pointers,
// so the lambdas given here must capture nothing; naming Record explicitly settles what their auto
// stands for.
template <class Record> Game Plays(std::string id, void (*playOn)(Record&), Earned (*earned)(Record&)) {
    // A save that cannot be read fails the test, which then goes on with a new record.
    const auto read = [](const std::string& text) {
        const Result<Record> record = FromJsonText<Record>(text.empty() ? "{}" : text);
        EXPECT_TRUE(record) << text;
        return record.Or(Record());
    };
    return {std::move(id),
            [=](const std::string& text) {
                Record record = read(text);
                playOn(record);
                return ToJsonText(record);
            },
            [=](const std::string& text) {
                // Works on a copy read from the text, so a function that mends the record before
                // counting does not change the save.
                Record record = read(text);
                return earned(record);
            }};
}

const std::vector<std::string> names{"apple", "bear", "cat", "dog", "elephant", "fox", "giraffe", "house", "iron", "jam", "kite"};

// A web game's, in which each round has other plants.
struct Garden {
    struct Plant {
        std::string colour;
        int showers = 0;
        void Describe(JsonMembers& members) {
            members("colour", colour);
            members("showers", showers);
        }
    };
    int gardens = 0;
    std::vector<Plant> plants;
    void Describe(JsonMembers& members) {
        members("gardens", gardens);
        members("plants", plants);
    }
};

// Five rounds of four games each.
const gamemap::MapConfig& Map() {
    static const gamemap::MapConfig map{
        .Iterations = {5, {std::vector<gamemap::MapConfigGame>(4, {.Payload = {.GameId = "dots"}})}}, .IterationCycleIndex = 2};
    return map;
}

// One level for each name, with that name as its only symbol to trace.
const alphabet::GameConfig& Letters() {
    static const alphabet::GameConfig letters = [] {
        alphabet::GameConfig all{.alphabet = names};
        for (const std::string& name : names) all.levels.push_back({.tracing_symbols = {name}});
        return all;
    }();
    return letters;
}

// Plenty of levels without content: the course needs them only to have somewhere to move on to.
shared::ReadingConfig ManyBridges() {
    shared::ReadingConfig config;
    config.Levels.resize(500);
    return config;
}

// Where only a level's number is saved, no line is needed: the tractor's stands for all of those.
const std::vector<Game> games{
    Plays<shared::StarProgress>(
        "maze",
        [](auto& record) {
            // RandomInteger leaves out its upper bound. Past the first level, about one play in
            // four repeats a random earlier level or the current one, so stars also change behind
            // the front.
            const bool replays = record.CurrentLevelIndex > 0 && RandomInteger(0, 3) == 0;
            record.UpdateProgress(RandomInteger(1, 4),
                                  replays ? RandomInteger(0, record.CurrentLevelIndex) : record.CurrentLevelIndex);
        },
        [](auto& record) {
            Earned earned{.amounts = {{"level", record.CurrentLevelIndex}}};
            for (const auto& [level, stars] : record.levelsProgress) earned.amounts[Format("stars {0}", level)] = stars;
            return earned;
        }),
    Plays<tractor::TractorProgressData>(
        "HW_runner",
        [](auto& record) {
            record.Tutorials["Farm"] = false;
            record.LastLevelId += RandomInteger(0, 2); // or the child leaves after one stop
        },
        [](auto& record) { return Earned{.amounts = {{"level", record.LastLevelId}}}; }),
    Plays<math::GameProgressData>(
        "math-cindral",
        [](auto& record) {
            record.SetGames(4, RandomInteger(0, 4));
            record.Current().TakeTutorial(math::Tutorial::Numbers);
            record.OnLevelCompleted(record.Current().levelProgress);
        },
        [](auto& record) {
            Earned earned;
            // Each minigame has a level of its own, so a merge must not take all of them from one
            // side.
            for (std::size_t i = 0; i < record.minigamesProgreses.size(); ++i)
                earned.amounts[Format("game {0}", i)] = record.minigamesProgreses[i].levelProgress;
            return earned;
        }),
    Plays<cats::CatsProgressData>(
        "cats_3", [](auto& record) { record.LevelOf(cats::MinigameName(RandomInteger(0, 3))) += RandomInteger(1, 4); },
        [](auto& record) {
            Earned earned;
            for (int i = 0; i < 3; ++i) earned.amounts[Format("game {0}", i)] = record.LevelOf(cats::MinigameName(i));
            return earned;
        }),
    Plays<alphabet::GameProgress>(
        "reading",
        [](auto& record) {
            record.FitTo(Letters());
            // Any level up to the highest one reached: with maxLevelIdx 3, one from 0 to 3. Older
            // letters are thus played again as well.
            record.selectedLevelIdx = RandomInteger(0, record.maxLevelIdx + 1);
            record.FinishSelected(Letters(), false);
        },
        [](auto& record) {
            record.FitTo(Letters());
            Earned earned{.amounts = {{"level", record.maxLevelIdx}}};
            for (const auto& [letter, plays] : record.symbolPlays) earned.amounts[letter] = plays;
            return earned;
        }),
    Plays<bridges::BridgesProgressData>(
        "bridges", [](auto& record) { bridges::BridgesCourse({ManyBridges(), {}}, record, [] {}).ChangeProgress(); },
        [](auto& record) { return Earned{.amounts = {{"level", record.LastLevelId}}}; }),
    Plays<chef::GameProgress>(
        "gravikchef", [](auto& record) { ++record.Of(chef::DishKind(RandomInteger(0, 3))).completed; },
        [](auto& record) {
            Earned earned;
            for (int dish = 0; dish < 3; ++dish)
                earned.amounts[Format("dish {0}", dish)] = record.Of(chef::DishKind(dish)).completed;
            return earned;
        }),
    Plays<dots::UserProgress>(
        "dots",
        [](auto& record) {
            record.Actualize(names);
            // Nothing may be open, and then the save repeats the previous one.
            if (const auto opened = record.Opened()) record.Complete(*opened, names);
        },
        [](auto& record) {
            record.Actualize(names);
            Earned earned;
            for (const dots::Level& level : record.Levels)
                earned.amounts[level.Name] = level.State == dots::LevelState::Completed;
            return earned;
        }),
    Plays<mosaic::UserProgress>(
        "mosaic", [](auto& record) { record.Complete(Random(names), RandomInteger(1, 4)); },
        [](auto& record) {
            Earned earned;
            for (const auto& level : record.CompletedLevels) earned.amounts[level.Name] = level.Stars;
            return earned;
        }),
    Plays<painting::Progress>(
        "magicPaint",
        [](auto& record) {
            // Comes first here and in the count below, which dereferences CompletedLevels.
            record.Mend();
            record.Complete(*(record.LastPlayedLevel = Random(names)));
        },
        [](auto& record) {
            record.Mend();
            Earned earned;
            for (const std::string& name : *record.CompletedLevels) earned.amounts[name] = 1;
            return earned;
        }),
    Plays<shapes::GameProgress>(
        "ruzirirurevo", [](auto& record) { record.MarkLevelAsPlayed(RandomInteger(0, 30)); },
        [](auto& record) {
            Earned earned;
            for (const auto& level : record.levels) earned.amounts[ToText(level.idx)] = 1;
            return earned;
        }),
    Plays<diner::DinerProgressData>(
        "diner",
        [](auto& record) {
            ++record.GravikFed;
            record.money += 5;
            // Four feedings of 5 pay for one dish of 20. With enough money, the child buys in
            // about half of the cases.
            if (const int dish = RandomInteger(1, 9); record.money >= 20 && RandomInteger(0, 2)) {
                record.money -= 20;
                record.MarkDishAsPurchased(dish);
            }
        },
        [](auto& record) {
            // Money is left out on purpose: it falls with each purchase, so the larger amount
            // would not be the right one. Meals and dishes only grow.
            Earned earned{.amounts = {{"fed", record.GravikFed}}};
            for (const auto& dish : record.dishes) earned.amounts[Format("dish {0}", dish.idx)] = dish.purchased;
            return earned;
        }),
    Plays<blocks::UserProgressData>(
        "blocks",
        [](auto& record) {
            auto& difficulty = record.progressByDifficulty[RandomInteger(0, 2) ? "easy" : "hard"];
            difficulty.Mend(20, {"red", "blue", "green"});
            // The levels are numbered 0 to 19; at the end the last one is completed again.
            difficulty.Complete(std::min(difficulty.MaxLevelIdx + 1, 19));
        },
        [](auto& record) {
            Earned earned;
            for (const auto& [name, difficulty] : record.progressByDifficulty) {
                earned.amounts[name] = difficulty.MaxLevelIdx;
                // True counts as 1: a merged record must keep a full set of 20 slots once it had
                // one.
                earned.amounts[name + "'s houses"] = difficulty.SlotIds.size() == 20;
            }
            return earned;
        }),
    Plays<velmira::MapProgressData>(
        "velmira_map",
        [](auto& record) {
            record.LastCompletedLevel = record.NextLevel(30);
            ++record.LevelsCompleted;
            const std::string building = Random(names);
            auto& owned = record.PlayerMapState.OwnedBuildings;
            // Keeps each building once, however often it is drawn.
            if (!std::ranges::count(owned, building)) owned.push_back(building);
        },
        [](auto& record) {
            Earned earned{.amounts = {{"levels", record.LevelsCompleted}}};
            for (const std::string& building : record.PlayerMapState.OwnedBuildings) earned.amounts[building] = 1;
            return earned;
        }),
    Plays<tindrels::PlayerProgressData>(
        "tindrels",
        [](auto& record) {
            // Lists what can still be repaired at this stage: levels 1 to 4 at stage 0, 5 to 8 at
            // stage 1. Those already played are then struck out.
            std::vector<tindrels::MapObjectConfig> broken;
            for (int device = 1; device <= 4; ++device) broken.push_back({.Level = record.CurrentStage * 4 + device});
            std::erase_if(broken, [&](const auto& device) { return record.Played(device); });
            if (!broken.empty()) record.PlayedLevels.push_back(ToText(Random(broken).Level));
            // The list still contains the level just played, so a size of one means that it was
            // the last and the stage is done.
            if (broken.size() <= 1) record.Advance({.Stages = std::vector<tindrels::StageConfig>(3)});
        },
        [](auto& record) {
            // When the stages begin anew, the stage and the played levels fall back, so the
            // completions have to serve as the round.
            Earned earned{.round = record.GameCompletions, .amounts = {{"stage", record.CurrentStage}}};
            for (const std::string& level : record.PlayedLevels) earned.amounts["level " + level] = 1;
            return earned;
        }),
    Plays<giftroom::MetaProgressData>(
        "meta-game",
        [](auto& record) {
            // The comma belongs to the name that is searched for; without it, "fly_1" would be
            // found in "fly_12,".
            const std::string fly = Format("fly_{0},", RandomInteger(0, 30)), hive = record.hiveData.value_or("fly_0,");
            if (hive.find(fly) == std::string::npos) record.hiveData = hive + fly;
        },
        [](auto& record) {
            Earned earned;
            for (const std::string& fly : SplitNonEmpty(record.hiveData.value_or(""), ",")) earned.amounts[fly] = 1;
            return earned;
        }),
    Plays<gamemap::MapProgressData>(
        "game-map",
        [](auto& record) {
            gamemap::ProgressionController progression(record, Map());
            // Until the gift is reached, each save is one more game won. After that, one save goes
            // past the gift, so the rounds move on.
            if (!progression.IsGiftReached()) return progression.Initialize(gamemap::Arrival::Won, {});
            progression.Offered(gamemap::Arrival::NotWon, {}); // a host without gifts
        },
        [](auto& record) { return Earned{.round = record.IterationsCompleted, .amounts = {{"games", record.GamesCompleted}}}; }),
    Plays<island::IslandProgressData>(
        "island-cindral-game",
        [](auto& record) {
            // A new record has neither list, and both must have one entry per name before a
            // building is chosen.
            if (!record.buildingsNames) record.buildingsNames = names;
            if (!record.buildingsInfo) record.buildingsInfo = std::vector<std::string>(names.size(), "0-1");
            // The choices go round the buildings in turn: with 11 names, the choice numbered 11
            // comes back to the first.
            std::string& style = (*record.buildingsInfo)[record.choiceCount++ % names.size()];
            style = island::NextStage(*island::Style::Parse(style), 3, RandomInteger(1, 4)).ToString();
        },
        [](auto& record) {
            Earned earned{.amounts = {{"choices", record.choiceCount}}};
            for (const std::string& name : names) earned.amounts[name] = record.StyleOf(name).stage;
            return earned;
        }),
    Plays<Garden>(
        "garden",
        [](auto& record) {
            // Waters one of the three plants and stops there while it has had at most 3 showers.
            // The fourth shower, or a record without plants, leads on to the next garden.
            if (!record.plants.empty() && ++record.plants[RandomInteger(0, 3)].showers <= 3) return;
            std::vector<std::string> colours = names;
            Shuffle(colours);
            record = {record.gardens + 1, {{colours[0]}, {colours[1]}, {colours[2]}}};
        },
        [](auto& record) {
            // Each garden has three different colours. If a merge mixed two gardens so that one
            // colour came twice, only two would be counted here.
            std::set<std::string> colours;
            for (const Garden::Plant& plant : record.plants) colours.insert(plant.colour);
            return Earned{.round = record.gardens, .amounts = {{"colours", std::ssize(colours)}}};
        }),
    {"poems", // a page that saves no JSON
     [](const std::string& text) { return Format("level {0}", text.empty() ? 1 : ParseInt(Split(text, " ")[1]).value() + 1); },
     [](const std::string& text) {
         // From "level 4" this takes the 4. An empty save has earned 0, while playing on from it
         // counts as leaving level 1, so the first save reads "level 2".
         return Earned{.amounts = {{"level", text.empty() ? 0 : ParseInt(Split(text, " ")[1]).value()}}};
     }},
};

constexpr std::int64_t account = 7;
constexpr double day = 24 * 3600;
constexpr char gifts[] = R"({"Gifts": [{"GiftId": "a"}, {"GiftId": "b"}, {"GiftId": "c"}, {"GiftId": "d"}, {"GiftId": "e"}]})";
const std::vector<std::string> islands{"gravik_island", "fair_island"};

// What stays of a device between runs: its files, and by how many seconds its clock is off.
// Everything else is built anew at each start.
struct Device {
    TemporaryFolder folder;
    double clockError = 0;
};

// Plays several devices in turn in one process against one back end. Whatever a run achieves is
// also noted in earned, levels and collected, which belong to the family and not to a device; in
// the end each device is compared with these notes.
struct FamilyDevices : TestBackend {
    // A run of the app on one device. What it holds goes with it, as after a kill.
    struct Run {
        explicit Run(FamilyDevices& family) : family(family) {
            // Both tasks must be finished before the run is used, since the deeds below read from
            // the islands and the gifts at once.
            family.scene.Await(islands.Initialize(store));
            family.scene.Await(gifts.Init(account, MetaType::Map));
        }

        // Loads once and then goes from save to save on the text in hand, as a running game does.
        // The default is drawn anew at each call and gives 1 to 3 saves.
        void PlayGame(const Game& game, int saves = RandomInteger(1, 4)) {
            std::string progress = family.scene.Await(saver.LoadProgress(account, game.id)).progress;
            for (; saves > 0; --saves) {
                progress = game.playOn(progress);
                family.scene.Await(saver.SaveProgress(account, game.id, progress));
                family.earned[game.id].Add(game.earned(progress));
                // After about one save in four some seconds pass, so that sending can fall between
                // two saves as well as after them.
                if (RandomInteger(0, 3) == 0) family.Pass(RandomInteger(1, 20));
            }
        }
        void GrowIsland(const std::string& island) {
            const int level = ParseInt(islands.GetProgress(island)).value_or(0) + 1;
            islands.SetProgress(island, ToText(level));
            // The device may know less than the family: if it still has level 1 while another one
            // has reached 4, it writes 2, and the family's level stays 4.
            family.levels[island] = std::max(family.levels[island], level);
        }
        void OpenGift() {
            if (!gifts.AvailableGift()) gifts.UnlockNextGift();
            family.collected.insert(*gifts.AvailableGift());
            // About one gift in five is left waiting. It is noted as collected all the same, and
            // ExpectAll looks for it among both.
            if (RandomInteger(0, 4) > 0) gifts.TakeGift();
        }

        FamilyDevices& family;
        WebGlGameDataSaver saver;
        // The order of these members matters: the store uses the saver, and the gifts ask for the
        // store. As the function captures this, a run must not be moved; it is built in place in
        // the optional.
        std::shared_ptr<ProgressProviderWrapper> store = std::make_shared<ProgressProviderWrapper>(saver, account);
        catalog::CatalogProgressManager islands;
        MetaGameController gifts{[this](std::int64_t) { return store; }, ::gifts};
    };

    // The clock and the data folder are global, and the next test would otherwise inherit them
    // from the last device.
    ~FamilyDevices() override {
        DateTime::SetNow(std::nullopt);
        SetDataFolder(data.Path());
    }

    // The clock jumps over all waits.
    void Pass(double seconds) {
        now += seconds;
        // Goes in three jumps and lets the work finish after each, so that a wait which starts
        // only after the first answer can run out too. A pass of 60 seconds makes three frames of
        // 20.
        for (int jump = 0; jump < 3; ++jump) {
            scene.Engine::Frame(float(seconds / 3));
            scene.WaitUntil([] { return !WorkPending(); });
        }
    }

    // What is cut off has arrived, but the device does not know.
    void SetOnline(bool online) {
        // Being offline takes one of two forms: the server refuses, or it takes the request and
        // the answer is lost. After the second, the same save may be sent again.
        const devserver::Trouble troubles[] = {{.status = 503}, {.cutOff = true}};
        if (online) server.Behave();
        else server.Misbehave("/v*", Random(troubles));
    }

    // Changes to another device, or restarts the same one, without any farewell to the old run.
    // The run goes before the service, and the database is closed before the folder changes, so
    // nothing of the old device gets into the new one's files.
    void Start(Device& device) {
        run.reset();
        service.reset();
        RealmDatabase::Dispose();
        SetDataFolder(device.folder.Path());
        // With an error of minus two days, a device started on day 10 takes it for day 8, and its
        // saves look older than they are.
        DateTime::SetNow(At(0).AddSeconds(now + device.clockError));
        Launch();
        SignIn(account);
    }

    void ExpectAllEverywhere(std::vector<Device>& devices) {
        SetOnline(true);
        // One round is not enough: the first device cannot yet see what the second one sends after
        // it. By the second round each has sent its part, so only then is everything expected
        // everywhere.
        for (int round = 0; round < 2; ++round)
            for (Device& device : devices) {
                Start(device);
                run.emplace(*this);
                ProgressCopies::SendWhatWaits(account);
                for (const auto& [game, all] : earned) scene.Await(run->saver.LoadProgress(account, game));
                // What waits must have gone out before the next device starts, or that one would
                // fetch an older state.
                ASSERT_TRUE(Drain());
                if (round == 1) ExpectAll();
            }
    }
    void ExpectAll() {
        // Builds a new run, so that the check sees what was stored and not what the last run still
        // held.
        run.emplace(*this);
        for (const Game& game : games) {
            if (!earned.contains(game.id)) continue;
            const std::string text = scene.Await(run->saver.LoadProgress(account, game.id)).progress;
            const Earned there = game.earned(text);
            // Joins what is there with the family's notes; if that changes nothing, nothing is
            // missing. A device may have more: level 5 against a noted 4 passes, while level 3
            // fails.
            Earned all = there;
            all.Add(earned[game.id]);
            EXPECT_EQ(there.round, all.round) << game.id << ": " << text;
            EXPECT_EQ(there.amounts, all.amounts) << game.id << ": " << text;
            // The result is dropped. The call only shows that a merged save can still be read and
            // played on.
            game.playOn(text);
        }
        // Islands are compared exactly, so a level higher than the one noted fails as well.
        for (const std::string& island : islands)
            EXPECT_EQ(ParseInt(run->islands.GetProgress(island)).value_or(0), levels[island]) << island;
        std::vector<std::string> all = run->gifts.GetCollectedGifts();
        if (const auto waiting = run->gifts.AvailableGift()) all.push_back(*waiting);
        for (const std::string& gift : collected) EXPECT_TRUE(std::ranges::count(all, gift)) << gift;
    }

    double now = 0;
    std::optional<Run> run;
    std::map<std::string, Earned> earned;
    std::map<std::string, int> levels;
    std::set<std::string> collected;
};

struct TwoDevices : FamilyDevices {
    // Each visit falls on a later day. The connection is set after the start, and the run begins
    // only then, so its first requests already meet the wanted state.
    void Open(Device& device, bool online = true) {
        now += day;
        Start(device);
        SetOnline(online);
        run.emplace(*this);
    }
    // Plays all games in one run, then lets the given time pass. A small value ends the visit
    // almost directly after the last save.
    void PlayAll(Device& device, int saves, bool online = true, double seconds = 60) {
        Open(device, online);
        for (const Game& game : games) run->PlayGame(game, saves);
        Pass(seconds);
    }

    std::vector<Device> devices{2};
    // These refer into the vector, which must therefore not grow.
    Device &first = devices[0], &second = devices[1];
};

TEST_F(TwoDevices, MergeWhatBothHavePlayedOffline) {
    PlayAll(first, 5);
    PlayAll(second, 1);
    // Both devices know a common state by now. From here each goes its own way offline, so neither
    // side's save contains the other's.
    PlayAll(first, 4, false);
    PlayAll(second, 7, false);
    ExpectAllEverywhere(devices);
}

TEST_F(TwoDevices, LoseNothingToAFirstVisitOffline) {
    PlayAll(first, 30);
    // The second device has never seen the account's saves, so its single save starts from
    // nothing. Though it is newer, it must not replace the thirty.
    PlayAll(second, 1, false);
    ExpectAllEverywhere(devices);
}

TEST_F(TwoDevices, MayBeClosedRightAfterASave) {
    PlayAll(second, 1);
    // Only one second passes after the last save, so the next device may start before everything
    // has been sent.
    PlayAll(first, 10, true, 1);
    PlayAll(second, 1);
    ExpectAllEverywhere(devices);
}

TEST_F(TwoDevices, MergeWhatAnEarlierVersionHasLeft) {
    PlayAll(first, 5);
    PlayAll(second, 2);
    PlayAll(first, 2, false);
    for (Device& device : devices) {
        Start(device);
        // Clears both columns in the database of the device just started, so the merge has to
        // manage without what they held about earlier saves.
        DatabaseHandle()->Run("UPDATE WebGlGamePersistedData SET continues = NULL, sent = NULL");
    }
    ExpectAllEverywhere(devices);
}

TEST_F(TwoDevices, BringBackWhatTheServersBackupLacks) {
    const TemporaryFolder accounts, backup;
    backEnd.KeepIn(accounts.Path());
    PlayAll(first, 5);
    PlayAll(second, 2);
    // The copy is taken between the two visits of the first device. The later five saves of each
    // game were accepted by the server, and yet it no longer has them once the copy is in place.
    std::filesystem::copy(accounts.Path(), backup.Path(), std::filesystem::copy_options::recursive);
    PlayAll(first, 5);
    backEnd.KeepIn(backup.Path());
    ExpectAllEverywhere(devices);
}

TEST_F(TwoDevices, BelieveNoServerThatHasForgottenForAMoment) {
    PlayAll(second, 2);
    PlayAll(first, 30);
    PlayAll(second, 1, false);
    Open(second);
    // Each game's progress is reported as missing exactly once, while the second device still has
    // an offline save waiting. If it took that answer for the truth, its poor save could replace
    // the rich one.
    for (const Game& game : games)
        server.Misbehave(Format("/v1/users/me/game/{0}/progress", game.id), {.status = 404, .times = 1});
    ProgressCopies::SendWhatWaits(account);
    ASSERT_TRUE(Drain());
    ExpectAllEverywhere(devices);
}

struct Family : FamilyDevices, testing::WithParamInterface<int> {
    // One visit of 0 to 3 deeds on a device. In about one visit of four the server cannot be
    // reached at the beginning.
    void Visit(Device& device) {
        Start(device);
        const bool online = RandomInteger(0, 3) > 0;
        SetOnline(online);
        run.emplace(*this);
        for (int deeds = RandomInteger(0, 4); deeds > 0; --deeds) {
            switch (RandomInteger(0, 6)) {
            case 0: run->GrowIsland(Random(islands)); break;
            case 1: run->OpenGift(); break;
            case 2: SetOnline(!online); break;
            // Moves the clock by up to three days either way, and the errors add up. It shows only
            // from the next start on, which is where the clock is set.
            case 3: device.clockError += Random(-3.f, 3.f) * day; break;
            // Two of the six numbers end up here. A family keeps to two neighbouring games, so
            // that several devices really meet in the same ones: family 3 plays those at index 3
            // and 4.
            default: run->PlayGame(games[(GetParam() + RandomInteger(0, 2)) % games.size()]);
            }
        }
        // About half of the visits end without this pause, so what was not sent by then has to
        // wait for the device's next start.
        if (RandomInteger(0, 2) > 0) Pass(600);
    }
};

TEST_P(Family, LosesNoLevelNoIslandAndNoGift) {
    // The seed is the family's number, so a family that fails can be repeated by running the same
    // number again.
    SeedRandom(GetParam());
    // Families with an even number meet a back end that refuses older saves, the others one that
    // does not.
    backEnd.RefuseOlderSaves(GetParam() % 2 == 0);
    std::vector<Device> devices(RandomInteger(2, 4));
    for (int today = 0; today < 21; ++today)
        for (int visits = RandomInteger(0, 4); visits > 0; --visits) {
            // Time never runs backwards: if it stands at 0.8 of the day and 0.4 is drawn, the
            // visit takes place at 0.8.
            now = std::max(now, (today + Random(0.3f, 0.9f)) * day);
            Visit(devices[RandomInteger(0, int(devices.size()))]);
        }

    ExpectAllEverywhere(devices);
}

// FAMILIES=400 tries so many.
int Families() {
    const char* wanted = std::getenv("FAMILIES");
    // Without the variable, or if it holds no number, there are six families.
    return ParseInt(wanted ? wanted : "").value_or(6);
}

// The end of testing::Range is left out, so six families get the numbers 1 to 6.
INSTANTIATE_TEST_SUITE_P(, Family, testing::Range(1, 1 + Families()));

}
