/*
 * Checks the preference calls against a real database, together with the engine's preferences from
 * which old values come. Each test starts with its own TestDataFolder, which has to exist before
 * the first value is stored. The tests go through the move of old values, failed writes, the
 * limits on size, and the keys that pages may not touch.
 */
#include "app/data/PlayerPrefsHelper.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/testing/TestDataFolder.h"
#include "engine/base/Strings.h"
#include "engine/storage/Preferences.h"

using namespace app;
using namespace app::PlayerPrefsHelper;
using namespace engine;

TEST(PlayerPrefsHelper, OldValuesMoveIntoTheDatabaseUnlessItHasOne) {
    const TestDataFolder folder;
    Preferences::SetString("old", "from before");
    Preferences::SetString("both", "from before");
    // A save leaves the old entry alone, so this key now has a value in both places until the load
    // below.
    EXPECT_TRUE(SavePrefs("both", "new"));

    EXPECT_EQ(LoadPrefs("old"), "from before");
    EXPECT_EQ(LoadPrefs("both"), "new");
    EXPECT_FALSE(Preferences::HasKey("old") || Preferences::HasKey("both"));
    EXPECT_EQ(LoadPrefs("old"), "from before");

    RealmDatabase::SaveInt("stars", 42);
    EXPECT_EQ(LoadIntPrefs("stars"), "42");
    // Integers have their own table, so a text under the same key is not found.
    EXPECT_EQ(LoadIntPrefs("old"), "");
    EXPECT_TRUE(SavePrefs("old", std::nullopt));
    // The null was stored as an empty text. The row exists, so the fallback is not used.
    EXPECT_EQ(RealmDatabase::ReadString("old", "absent"), "");
    EXPECT_FALSE(SavePrefs("", "value"));
}

TEST(PlayerPrefsHelper, AFailedWriteIsToldAndLosesNothing) {
    const TestDataFolder folder;
    Preferences::SetString("old", "from before");
    // SQLite now refuses writes on this connection while reads still work, so the move can read
    // but not save.
    DatabaseHandle()->Run("PRAGMA query_only = ON");

    EXPECT_FALSE(SavePrefs("key", "value"));
    EXPECT_EQ(LoadPrefs("old"), "from before");
    EXPECT_TRUE(Preferences::HasKey("old"));
}

TEST(PlayerPrefsHelper, APageCanFillItsRoomAndNoMore) {
    const TestDataFolder folder;
    // That is 1,048,566 bytes. With the 4 of "mine" it stays below the limit of 1,048,576; with
    // ten more it comes to 1,048,580 and is refused.
    const std::string large(largestPreference - 10, 'x');
    EXPECT_TRUE(SavePrefs("mine", "as it was"));
    EXPECT_FALSE(SavePrefs("mine", large + std::string(10, 'x')));
    std::size_t saved = 0;
    while (saved < 100 && SavePrefs("flood" + std::to_string(saved), large)) ++saved;
    // The expected count is 32. One either way is allowed, since the database also needs space of
    // its own.
    EXPECT_NEAR(double(saved), double(largestDatabase / largestPreference), 1);

    EXPECT_FALSE(SavePrefs("mine", large));
    EXPECT_EQ(LoadPrefs("mine"), "as it was");
    EXPECT_TRUE(SavePrefs("mine", "as it is"));
    // Shrinking is allowed in a full database, and the pages it frees make room for the large
    // value below.
    EXPECT_TRUE(SavePrefs("flood0", "") && SavePrefs("flood1", ""));
    EXPECT_TRUE(SavePrefs("mine", large));
}

TEST(PlayerPrefsHelper, PagesCannotReachTheAccessToken) {
    const TestDataFolder folder;
    const std::string key = RealmDatabase::ACCESS_TOKEN_KEY;
    RealmDatabase::SaveString(key, "token");

    for (const std::string& attempt : {key, ToUpper(key), key + '\0', key + " "}) {
        EXPECT_EQ(LoadPrefs(attempt), "");
        // Only the exact key is refused. The variants are ordinary keys with rows of their own, so
        // saving them works and leaves the token as it was.
        EXPECT_EQ(SavePrefs(attempt, "forged"), attempt != key);
    }
    EXPECT_EQ(RealmDatabase::ReadString(key), "token");
}

TEST(PlayerPrefsHelper, PagesLeaveTheAppsOwnValuesAlone) {
    const TestDataFolder folder;
    // A number is not a text, so the load must neither return it nor move it away.
    Preferences::SetFloat("MusicVolume", 0.5f);
    EXPECT_EQ(LoadPrefs("MusicVolume"), "");
    EXPECT_EQ(Preferences::GetFloat("MusicVolume"), 0.5f);

    for (const char* key : {"default-config", "abTest", "User_7"}) {
        RealmDatabase::SaveString(key, "the app's");
        EXPECT_EQ(LoadPrefs(key), "");
        EXPECT_FALSE(SavePrefs(key, "forged"));
        EXPECT_EQ(RealmDatabase::ReadString(key), "the app's");
    }
}
