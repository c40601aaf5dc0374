// Plays the configuration's part of a start of the app, on a real database, and tells each step.
#include "app/config/ConfigService.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/Rehearsal.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "tools/programs/config/Options.h"
#include <iostream>
#include <random>

using namespace engine;
using namespace app;
using config_tool::Options;

namespace {

// Flushes after each line, so the steps keep their place among the log lines on std::cerr.
void Say(std::string_view line) {
    std::cout << line << std::endl;
}

// Whether this is the first launch after an update.
bool NoteLaunch(const std::string& version) {
    constexpr char key[] = "config-tool-version";
    // The default is the version itself, so a run that finds nothing stored is no update. After
    // 1.0.0, a run with 1.1.0 gives true and the next one with 1.1.0 false. The old value must be
    // read before the new one replaces it.
    const bool afterUpdate = Preferences::GetString(key, version) != version;
    Preferences::SetString(key, version);
    return afterUpdate;
}

void Summarise(const RemoteConfig& config) {
    const ClientConfig& client = config.Client;
    Say("  in force:");
    Say("    tests           " + config.RawCfg["tests"].Compact());
    Say("    main-cdn        " + config.RawClientCfg["protocols"]["main-cdn"].Plain());
    Say("    asset catalogs  " + Join(client.AddressablesConfigsUrls, ", "));
    Say("    first month     " + ToText(config.RawClientCfg.FindPath("kidscore_config.l10n.birthdate.months[0]")));
    Say(Format("    memory limit    {0} MB", client.FreeMemoryLimitMb));
    Say(Format("    daily events    {0}", client.IsDailyActive()));
    Say("    migrated to     " + config.RawClientCfg["lastKnownClientVersion"].Plain());
}

// One start for one language: a default configuration, its migration, the answer if one was given,
// and then whatever answer is stored. False means that no default could be had or that the given
// answer was refused.
bool Start(Language language, const Options& options) {
    Rehearsal engine;
    SeedRandom(std::random_device()()); // a rehearsal would draw the same groups every time
    ConfigService service(language);
    // Subscribed before the first load, so that updates announced by any later step are printed
    // with their reason.
    const Subscription told = service.ConfigUpdated.Subscribe(
        [](const SharedRemoteConfig&, const std::string& reason) { Say("  updated: " + reason); });

    // Generates a default only if none could be loaded; if both fail, there is nothing to migrate
    // or to show.
    if (!service.LoadDefault() && !service.GenerateDefault()) return false;
    engine.Await(service.Migrator().MigrateGeneratedConfig(NoteLaunch(options.version)));

    // Without --answer the right side isn't evaluated, and refused stays false.
    const bool refused = options.answer && !service.ApplyAnswer(*options.answer, "SyncFrom ComExperimentGenerate");
    if (refused) Say("  the answer was refused");
    service.Migrator().MigrateStoredAnswer();
    // Runs after a refusal and without --answer too, so an answer kept from an earlier run can
    // still come into force. Having none stored is told, but is no failure.
    if (!service.UpdateConfigFromPersisted("StoredAnswer")) Say("  no answer is stored");

    Summarise(*service.Config());
    if (options.print) Say(service.Config()->RawCfg.Indented());
    return !refused;
}

}

int main(int count, char** words) {
    const Result<Options> options = Options::Parse({words + 1, words + count});
    if (!options) {
        std::cerr << options.Why() << "\n\n" << config_tool::usage;
        return 2;
    }
    // Notes are dropped; louder lines go to std::cerr and leave std::cout to the steps.
    SetLogHandler([](LogLevel level, std::string_view text) {
        if (level != LogLevel::Note) std::cerr << "  " << text << "\n";
    });
    common::DebugTarv::SetMaskList({common::DebugTag::Critical});
    common::ApplicationUtils::SetVersion(options->version);

    // Declared outside the loop, so it outlasts the work of all languages.
    const TemporaryFolder throwaway;
    bool allWell = true;
    for (const Language language : options->languages) {
        // Must come before Start, which works in the data folder. Each language gets a folder
        // below the chosen one, so their records don't mix.
        SetDataFolder(options->data.value_or(throwaway.Path()) / ToLower(NameOf(language)));
        Say(Format("{0}, version {1}, in {2}", language, options->version, DataFolder().string()));
        // With &= Start runs for the next language even if an earlier one failed; && would skip
        // it.
        allWell &= Start(language, *options);
        // Lets go of this language's database before the next turn points the data folder
        // elsewhere.
        RealmDatabase::Dispose();
    }
    // 1 tells of a language that failed, while 2 above is kept for a wrong command line.
    return allWell ? 0 : 1;
}
