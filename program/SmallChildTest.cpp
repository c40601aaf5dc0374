// For a longer search: CHILD_SEED=5 CHILD_MINUTES=120 CHILD_KILLS=50 build/plain/bin/program-tests --gtest_filter='SmallChild*'
#include "program/testing/SmallChild.h"
#include "engine/base/Strings.h"
#include "kit/GameProtocol.h"
#include "kit/ProtocolSession.h"
#include <csignal>
#include <sys/wait.h>

using namespace engine;
using namespace program;

namespace {

// The save check asks for progress under this same account, so both halves of that test must sign
// in with it.
constexpr int account = 7;

// The fallback stands in only for a variable that is unset; one that is set has to parse as an
// int.
int Asked(const char* variable, int otherwise) {
    const char* value = std::getenv(variable);
    return value ? ParseInt(value).value() : otherwise;
}

std::string LastGame(const WholeApp& app) {
    const auto& info = app.root().global().WebGameInfo;
    return info ? info->id.value_or("") : "";
}

// The limit is compared with the app's clock itself, not with a span from here, so time already on
// that clock counts. It is looked at between rounds only, and the last round may run past it.
void Wander(WholeApp& app, unsigned seed, double seconds, float secondsInAGame) {
    SmallChild child(app, seed);
    while (app->App().GetClock().realTime < seconds) {
        child.ChooseGame();
        child.Play(secondsInAGame);
        ASSERT_TRUE(child.FindCatalog()) << "seed " << seed << ", last in " << LastGame(app);
    }
}

// Tells the process that watches of each save, and again when the game hears that it is safe.
void TellOfSaves(WholeApp& app) {
    // The leading newline gives the JSON a line of its own even after unfinished output. The flush
    // is needed because a killed process never writes out what stdio still buffers.
    const auto tell = [](const char* what, const std::string& gameId, const std::string& progress) {
        std::printf("\n%s\n", Json(Json::List{what, gameId, progress}).Compact().c_str());
        std::fflush(stdout);
    };
    kit::GameProtocol::_SaveProgress.Subscribe(app.root(), [&app, tell](const std::string& progress) {
        const std::string gameId = LastGame(app);
        tell("sent", gameId, progress);
        // Without a waiting callback there is nothing to wrap, and the save is told as
        // acknowledged right after it was told as sent.
        kit::Callback& answer = kit::ProtocolSession::Current().pending.ProgressSaved;
        if (!answer) return tell("acknowledged", gameId, progress);
        // The wrapper holds a copy of the former callback, tells first and then calls it, so the
        // game still gets its answer.
        answer = [=, own = answer] {
            tell("acknowledged", gameId, progress);
            own();
        };
    });
}

// The saves of one game in the order told, over all kills so far; acknowledged is an index into
// sent.
struct Saves {
    std::vector<std::string> sent;
    std::optional<std::size_t> acknowledged; // the latest
};

// Runs this test's other half in a process of its own, and kills that a moment after so many saves.
void PlayUntilKilled(const std::filesystem::path& data, unsigned seed, int saves, std::map<std::string, Saves>& games) {
    setenv("CHILD_DATA", data.c_str(), 1);
    // The shell prints its own process id, and exec keeps that id for the app, so the first line
    // names the process to kill. The folder goes through the environment, so the shell never
    // parses its path as code.
    const std::string command = Format(
        "echo $$; CHILD_SEED={0} TMPDIR=\"$CHILD_DATA\" exec /proc/{1}/exe --gtest_filter='SmallChild.Loses*'", seed, getpid());
    // Closing with pclose also waits for the process to end, so on return nothing of it still
    // writes to the folder.
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    // The new process has its copy by now. Left set, the variable would send a later run of the
    // test in this process down the other half's path.
    unsetenv("CHILD_DATA");
    int process = 0;
    ASSERT_EQ(std::fscanf(output.get(), "%d", &process), 1);

    bool killed = false;
    // Kills once at most, after a delay that depends on the seed: under 3 ms for odd ones, under
    // 400 ms for even ones. Seed 1001 waits 7926919 % 3000 = 919 microseconds, seed 1000 waits 319
    // ms.
    const auto killIfDue = [&] {
        if (saves > 0 || std::exchange(killed, true)) return;
        usleep(seed * 7919 % (seed % 2 ? 3'000 : 400'000));
        kill(process, SIGKILL);
    };
    // With zero saves wanted, the kill falls into the start of the app.
    killIfDue();
    std::string line;
    // Reading goes on to the end of the pipe, so lines written before the kill still count after
    // it.
    for (int letter; (letter = std::fgetc(output.get())) != EOF;) {
        if (line += char(letter); letter != '\n') continue;
        // Other output of the process, such as the test's own report, gives no list of three and
        // is passed over.
        const Json::List told = Json::Parse(std::exchange(line, "")).Or({}).Items();
        if (told.size() != 3) continue;
        Saves& game = games[told[1].AsText()];
        if (told[0] == "sent") game.sent.push_back(told[2].AsText()), --saves;
        else game.acknowledged = game.sent.size() - 1;
        killIfDue();
    }
    EXPECT_TRUE(killed) << "the app ended by itself";
}

}

TEST(SmallChild, BreaksNothingAndAlwaysFindsTheCatalog) {
    const unsigned seed = Asked("CHILD_SEED", 1);
    WholeApp app;
    app.options.language = seed % 2 ? app::Language::Rus : app::Language::Eng;
    app.SignIn(account);
    ASSERT_TRUE(app.StartsToCatalog());
    Wander(app, seed, 60 * Asked("CHILD_MINUTES", 10), 30);
}

// Plays both halves. With CHILD_DATA set it is the app that gets killed; otherwise it owns the
// server and the folder, starts the other half again and again, and after each kill opens the same
// data to compare.
TEST(SmallChild, LosesNothingThatWasAcknowledgedWhenTheAppIsKilled) {
    const unsigned seed = Asked("CHILD_SEED", 1);
    WholeApp app;
    if (const char* data = std::getenv("CHILD_DATA")) {
        SetDataFolder(data);
        const std::string server = std::getenv("CHILD_SERVER"); // one of its own would know nothing of earlier saves
        common::AdminData::Instance().connectionsData = {server, server, server, server, server};
        app.SignIn(account);
        ASSERT_TRUE(app.StartsToCatalog());
        TellOfSaves(app);
        return Wander(app, seed, 600, 4);
    }

    setenv("CHILD_SERVER", app.server.Url().c_str(), 1);
    std::map<std::string, Saves> games;
    // Successive rounds kill after 0, 2, 4 and 6 saves, then begin again; each has a seed of its
    // own.
    for (int kill = 0; kill < Asked("CHILD_KILLS", 4); ++kill) {
        ASSERT_NO_FATAL_FAILURE(PlayUntilKilled(app.data.Path(), seed * 1000 + kill, kill % 4 * 2, games));
        ASSERT_TRUE(app.StartsToCatalog());
        for (const auto& [gameId, saves] : games) {
            if (!saves.acknowledged) continue;
            const std::string kept = app->Await(app.services().hosting.saver.LoadProgress(account, gameId)).progress;
            EXPECT_TRUE(Json::Parse(kept)) << gameId;
            // It may be a newer one, of which the app had no time to tell.
            const auto latest = std::find(saves.sent.rbegin(), saves.sent.rend(), kept);
            // The distance to rend is the index plus one. With a, b, c sent and b acknowledged
            // (index 1), a kept c gives 3 and b gives 2, which pass, while a gives 1 and fails.
            if (latest != saves.sent.rend()) EXPECT_GT(std::size_t(saves.sent.rend() - latest), *saves.acknowledged) << gameId;
        }
        // The app and its database are let go before the next round's process works in the same
        // folder.
        app.Quit();
        app::RealmDatabase::Dispose();
    }
    // If no save was ever acknowledged, the loop above compared nothing, and the test must not
    // pass on that.
    EXPECT_TRUE(std::ranges::any_of(games, [](const auto& game) { return game.second.acknowledged.has_value(); }));
}
