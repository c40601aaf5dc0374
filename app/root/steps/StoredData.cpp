// What start-up reads from the local database and leaves there for the next start.
#include "app/backend/PersistedResponses.h"
#include "app/catalog/host/TileCatalogInitializer.h"
#include "app/data/DataMigration.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "app/root/steps/Steps.h"
#include "common/files/SystemUtils.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// These keys name values already stored on devices; under a changed key, what an earlier start
// wrote is no longer found.
constexpr char lastLaunchVersionKey[] = "LastLaunchVersion";
constexpr char lastMigrationVersionKey[] = "LastMigrationVersion";
constexpr char firstStartKey[] = "first_app_start_was_sent";
constexpr char onboardingKey[] = "onboardingCompleteFlag", onboardingComplete[] = "complete";

void CheckIsLaunchAfterUpdate(AppManager& app) {
    // Both sides are trimmed and in capitals, so spaces and case make no update. A failed read
    // takes the current version, thus reports no update and saves nothing. With 8.9.15 stored and
    // 8.9.16 running, the new version is saved and the message carries true and 8.9.15. An empty
    // stored value is replaced as well, but reported as false.
    const std::string current = ToUpper(Trim(ApplicationUtils::Version()));
    const std::string last = ToUpper(Trim(RealmDatabase::ReadString(lastLaunchVersionKey).Or(current)));
    if (last != current) RealmDatabase::SaveString(lastLaunchVersionKey, current);
    app.msgs().launchAfterUpdateChecked(!last.empty() && last != current, last);
}

// Subscribers hear DeleteBackupDirectory before the downloader's backup directory goes. No message
// answers, with or without an update.
void HandelLaunchAfterUpdateFlag(AppManager& app, Cmd::HandelLaunchAfterUpdateFlag command) {
    if (!command.isLaunchAfterUpdate) return;
    app.services->events.DeleteBackupDirectory.Raise();
    SystemUtils::TryDeleteDirectory(app.services->content.downloader.BackupCacheRoot);
}

void TryToSendFirstAppStart(AppManager& app) {
    const auto sent = RealmDatabase::ReadBool(firstStartKey);
    // Only a successful read of false leads to the event. A failed read counts as sent, so an
    // unreadable database does not report a first start at each launch.
    if (!sent || *sent == true) return app.msgs().firstAppStartSendingNotRequired();
    app.services->events.FirstAppStart.Raise();
    RealmDatabase::SaveBool(firstStartKey, true);
    app.msgs().firstAppStartWasSent();
}

// What cannot be read, or was damaged, is no new family's device: theirs holds nothing yet.
Task<> ReadOnboardingCompletedFlag(AppManager& app) {
    const bool completed =
        RealmDatabase::ReadString(onboardingKey).Or(onboardingComplete) == onboardingComplete || DatabaseHandle::WasDamaged();
    co_await NextFrame();
    app.msgs().onboardingCompletedFlagWasRead(completed);
}

// What is no dotted version counts as the oldest: migrating once more loses nothing. What cannot be read waits for a later start.
bool IsMigrated() {
    const Result<std::string> last = RealmDatabase::ReadString(lastMigrationVersionKey);
    if (!last) return true;
    std::vector<int> version;
    // Parts are compared as numbers from the left: 8.10.0 gives {8, 10, 0}, which is above {8, 9,
    // 16}, though as text it would sort below. 8.9 gives {8, 9}, a shorter list, and counts as
    // older. A part that is no number becomes -1 and fails the test of the minimum.
    for (const std::string& number : Split(*last, ".")) version.push_back(ParseInt(number).value_or(-1));
    return std::ranges::min(version) >= 0 && version >= std::vector{8, 9, 16};
}

// Older versions kept a child's data under an id of the child's own; now it lies under the account's.
Task<> MigrateData(AppManager& app) {
    namespace Migration = RealmDatabase::DataMigration;
    // Read once, before the first wait, so all three moves go to the same account even if the user
    // changes meanwhile.
    const std::int64_t account = app.global().User.Auth.Puid;
    if (account <= 0 || IsMigrated()) co_return app.msgs().gameDataMigrationNotRequired();

    const auto parent = RealmDatabase::GetUserParentSave();
    if (!parent) co_return app.msgs().gameDataMigrationNotRequired();
    // No parent record, or one without a default child, leaves this empty; the moves are still
    // tried.
    const std::optional<int> child = *parent ? (*parent)->DefaultChildId : std::nullopt;
    const bool record = co_await Migration::MigrateChildSave(child, account);
    const bool saves = co_await Migration::MigrateGameData(ToText(child), ToText(account));
    const bool difficulties = co_await Migration::MigrateGameDifficulties(child, account);
    // All three have run by now, and a single true is enough. Only then is the version saved;
    // otherwise the next start looks again.
    if (!record && !saves && !difficulties) co_return app.msgs().gameDataMigrationNotRequired();
    RealmDatabase::SaveString(lastMigrationVersionKey, ApplicationUtils::Version());
    app.msgs().gameDataMigrationComplete();
}

}

void InitDifficultyOfAllGames(AppManager& app) {
    if (const auto stored = PersistedResponses::GetDifficultyOfGames(app.global().PlayerId(), app.global()))
        app.msgs().updateGamesDifficulty(stored->GamesDifficulty, stored->DefaultGamesDifficulty);
    // Sent with or without stored difficulties, and after the update if there is one.
    app.msgs().allGamesDifficultyInited();
}

void ConnectStoredData(AppManager& app) {
    app.On<Cmd::CheckIsLaunchAfterUpdate>(CheckIsLaunchAfterUpdate);
    app.On<Cmd::HandelLaunchAfterUpdateFlag>(HandelLaunchAfterUpdateFlag);
    app.On<Cmd::TryToSendFirstAppStart>(TryToSendFirstAppStart);
    app.On<Cmd::ReadOnboardingCompletedFlag>(ReadOnboardingCompletedFlag);
    app.On<Cmd::SaveFunnelCompleteFlag>([](AppManager&) { RealmDatabase::SaveString(onboardingKey, onboardingComplete); });
    app.On<Cmd::CheckVentrelCache>(
        [](AppManager& app) { app.msgs().ventrelCacheChecked(RealmDatabase::GetVentrelCacheFlag().Or(true)); });
    app.On<Cmd::SetVentrelCache>([](AppManager&, auto command) { RealmDatabase::SetVentrelCacheFlag(command.exists); });
    app.On<Cmd::MigrateGameData>(MigrateData);
    app.On<Cmd::InitDifficultyOfAllGames>(InitDifficultyOfAllGames);
    // They go by the child's age, and a user may come after they were chosen.
    app.services->events.UserUpdated.Subscribe(app, [&app] {
        if (app.global().DefaultDifficultyOfGames) InitDifficultyOfAllGames(app);
    });
    app.On<Cmd::SaveLaunchedGameLevelCompletedFlag>([](AppManager&, auto command) {
        const std::string key = catalog::CatalogStart().LevelCompletedFlagStorageKey;
        RealmDatabase::SaveBool(TileCatalogInitializer::KeyOfChild(key), command.flag);
    });
}

}
