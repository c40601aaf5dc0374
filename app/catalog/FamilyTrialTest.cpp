// Families that play for three weeks on several devices with one account: offline in the car, killed in the middle, with clocks
// that are wrong. Each device has its own folder, store and queue. Whatever is earned on one of them is there in the end, on all.
#include "app/backend/testing/TestBackend.h"
#include "app/catalog/CatalogProgressManager.h"
#include "app/catalog/host/ProgressProviderWrapper.h"
#include "app/gifts/MetaGameController.h"
#include "engine/base/Random.h"

using namespace engine;
using namespace app;

namespace {

constexpr std::int64_t account = 7;
// In seconds, like `now` and `clockError`.
constexpr double day = 24 * 3600;
constexpr char gifts[] = R"({"Gifts": [{"GiftId": "a"}, {"GiftId": "b"}, {"GiftId": "c"}, {"GiftId": "d"}, {"GiftId": "e"}]})";
const std::vector<std::string> games{"maze", "dots"}, islands{"gravik_island", "fair_island"};

// Outlives the runs, so what was stored or queued in its folder is found again at the next visit.
// A changed clock error shows only from the next Start on.
struct Device {
    TemporaryFolder folder;
    double clockError = 0;
};

// One family is one seed. `now` is the true time, and `levels` and `collected` are the ledger of
// what was earned on any device, with which the devices are compared in the end. Visits take turns
// on the one service of the base class, which Start moves from device to device.
struct Family : TestBackend, testing::WithParamInterface<int> {
    // A run of the app on one device. What it holds goes with it, as after a kill.
    struct Run {
        explicit Run(Family& family) : family(family) {
            family.scene.Await(islands.Initialize(store));
            family.scene.Await(gifts.Init(account, MetaType::Map));
        }

        void PlayGame(const std::string& game) {
            const std::string text = family.scene.Await(saver.LoadProgress(account, game)).progress;
            // A game without readable progress begins at level 0. The upper bound of RandomInteger
            // is not reached, so there are one to three wins: from level 4, two wins save 5 and
            // then 6.
            Json progress = Json::Parse(text).Or(Json::Members{{"level", 0}, {"last", 0}});
            for (int wins = RandomInteger(1, 4); wins > 0; --wins) {
                const int level = int(progress["level"].AsInteger()) + 1;
                progress.Set("level", level);
                progress.Set("last", std::int64_t(family.now));
                family.scene.Await(saver.SaveProgress(account, game, progress.Compact()));
                // A device that is behind may win level 3 when another already has 5; the family's
                // level then stays 5.
                family.levels[game] = std::max(family.levels[game], level);
                if (RandomInteger(0, 3) == 0) family.Pass(RandomInteger(1, 20));
            }
        }
        void GrowIsland(const std::string& island) {
            const int level = ParseInt(islands.GetProgress(island)).value_or(0) + 1;
            islands.SetProgress(island, ToText(level));
            family.levels[island] = std::max(family.levels[island], level);
        }
        void OpenGift() {
            if (!gifts.AvailableGift()) gifts.UnlockNextGift();
            // Noted before it is taken, since a gift that is unlocked and left lying must not get
            // lost either.
            family.collected.insert(*gifts.AvailableGift());
            if (RandomInteger(0, 4) > 0) gifts.TakeGift();
        }

        Family& family;
        WebGlGameDataSaver saver;
        std::shared_ptr<ProgressProviderWrapper> store = std::make_shared<ProgressProviderWrapper>(saver, account);
        catalog::CatalogProgressManager islands;
        // `::gifts` is the list at the top of the file; the plain name would be this member
        // itself.
        MetaGameController gifts{[this](std::int64_t) { return store; }, ::gifts};
    };

    // The clock and the data folder are global. Without this the next test would start with the
    // last device's time and a folder that is deleted.
    ~Family() override {
        DateTime::SetNow(std::nullopt);
        SetDataFolder(data.Path());
    }

    // The clock jumps over all waits.
    void Pass(double seconds) {
        now += seconds;
        // 600 seconds become three frames of 200. After each one pending work is finished, so what
        // it sets waiting gets another turn in the next jump.
        for (int jump = 0; jump < 3; ++jump) {
            scene.Engine::Frame(float(seconds / 3));
            scene.WaitUntil([] { return !WorkPending(); });
        }
    }

    // What is cut off has arrived, but the device does not know.
    void SetOnline(bool online) {
        const devserver::Trouble troubles[] = {{.status = 503}, {.cutOff = true}};
        if (online) server.Behave();
        else server.Misbehave("/v*", Random(troubles));
    }

    void Start(Device& device) {
        // The run goes first, then the service, then the open database; only then may the folder
        // change, or the old device's data would still be in use. Launch comes after folder and
        // clock, so the new service begins with both.
        run.reset();
        service.reset();
        RealmDatabase::Dispose();
        SetDataFolder(device.folder.Path());
        // With `now` at 90000 and an error of -86400 the device believes it is 01:00 on the first
        // day.
        DateTime::SetNow(At(0).AddSeconds(now + device.clockError));
        Launch();
        SignIn(account);
    }

    void Visit(Device& device) {
        Start(device);
        const bool online = RandomInteger(0, 3) > 0;
        SetOnline(online);
        // The run is made after the network is set, so its first loads already meet the trouble.
        run.emplace(*this);
        for (int deeds = RandomInteger(0, 4); deeds > 0; --deeds) {
            switch (RandomInteger(0, 6)) {
            case 0: run->GrowIsland(Random(islands)); break;
            case 1: run->OpenGift(); break;
            // `online` keeps its first value, so this switches once, and a second time changes
            // nothing.
            case 2: SetOnline(!online); break;
            case 3: device.clockError += Random(-3.f, 3.f) * day; break;
            default: run->PlayGame(Random(games));
            }
        }
        // In half of the visits there is no time left to send, and the next Start cuts off
        // whatever is still under way.
        if (RandomInteger(0, 2) > 0) Pass(600);
    }

    double now = 0;
    std::optional<Run> run;
    std::map<std::string, int> levels;
    std::set<std::string> collected;
};

TEST_P(Family, LosesNoLevelNoIslandAndNoGift) {
    // The same parameter plays the same family again, which makes a failure repeatable.
    SeedRandom(GetParam());
    backEnd.RefuseOlderSaves(GetParam() % 2 == 0);
    std::vector<Device> devices(RandomInteger(2, 4));
    for (int today = 0; today < 21; ++today)
        for (int visits = RandomInteger(0, 4); visits > 0; --visits) {
            // Visits of one day are drawn in no order, so the later time is kept and the true time
            // does not run backwards.
            now = std::max(now, (today + Random(0.3f, 0.9f)) * day);
            Visit(devices[RandomInteger(0, int(devices.size()))]);
        }

    SetOnline(true);
    // In the first round each device only delivers what it still holds. The first device cannot
    // yet know what the last one brings, so the comparison waits for the second round.
    for (int round = 0; round < 2; ++round)
        for (Device& device : devices) {
            Start(device);
            run.emplace(*this);
            run->saver.SendWhatWaits(account);
            ASSERT_TRUE(Drain());
            if (round == 0) continue;
            // A fresh run loads again after the queue is empty, so it shows what the device finds
            // now, not what was in memory.
            run.emplace(*this);
            for (const std::string& game : games) {
                const std::string text = scene.Await(run->saver.LoadProgress(account, game)).progress;
                EXPECT_EQ(Json::Parse(text).Or({})["level"].AsInteger(), levels[game]) << game << ": " << text;
            }
            for (const std::string& island : islands)
                EXPECT_EQ(ParseInt(run->islands.GetProgress(island)).value_or(0), levels[island]) << island;
            std::vector<std::string> all = run->gifts.GetCollectedGifts();
            // The ledger also holds gifts that were unlocked but not taken, so the waiting one
            // counts too.
            if (const auto waiting = run->gifts.AvailableGift()) all.push_back(*waiting);
            for (const std::string& gift : collected) EXPECT_TRUE(std::ranges::count(all, gift)) << gift;
        }
}

// FAMILIES=400 tries so many.
int Families() {
    // Without the variable, or if it is no number, there are 6 families.
    const char* wanted = std::getenv("FAMILIES");
    return ParseInt(wanted ? wanted : "").value_or(6);
}

// The end of the range is left out, so 6 families get the seeds 1 to 6.
INSTANTIATE_TEST_SUITE_P(, Family, testing::Range(1, 1 + Families()));

}
