/*
 * Checks that preferences reach the disk and come back, also when the file is damaged, unreadable
 * or cannot be written. Each test works in temporary folders, and pointing the data folder
 * elsewhere and back plays the part of a restart.
 */
#include "engine/storage/Preferences.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Folders, ATestFindsThePackagedFilesButNotTheUsers) {
    EXPECT_TRUE(exists(PackagedRoot() / "packages.txt"));
    EXPECT_FALSE(PrivateFolder().string().starts_with(UserDataFolder().string()));
    EXPECT_FALSE(PrivateFolder().string().starts_with(PersistentFolder().string()));
}

TEST(Preferences, OutlastTheRunAndSurviveADamagedFile) {
    const TemporaryFolder first, damaged, powerCut;
    SetDataFolder(first.Path());
    Preferences::SetString("name", "Маша");
    Preferences::SetInt("Name", 3);
    Preferences::SetFloat("level", -20);
    Preferences::SetInt("gone", 1);
    Preferences::DeleteKey("gone");

    // The text breaks off after the colon, so it is no valid JSON and the name has to read as
    // `otherwise`.
    ASSERT_TRUE(WriteFile(damaged / "private/preferences.json", "{\"name\":"));
    SetDataFolder(damaged.Path());
    EXPECT_EQ(Preferences::GetString("name", "nobody"), "nobody");

    ASSERT_TRUE(WriteFile(powerCut / "private/preferences.json", R"({"name": "Mila"})"));
    // Zeros in the file beside it must not be taken for the saved values.
    ASSERT_TRUE(WriteFile(powerCut / "private/preferences.json.new", std::string(20, '\0')));
    SetDataFolder(powerCut.Path());
    EXPECT_EQ(Preferences::GetString("name", "nobody"), "Mila");

    SetDataFolder(first.Path());
    EXPECT_EQ(Preferences::GetString("name"), "Маша");
    EXPECT_EQ(Preferences::GetInt("Name"), 3);
    // Keys differ by case: the 3 under "Name" left the text under "name" alone, and a text asked
    // for as a number gives the 7.
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);
    EXPECT_EQ(Preferences::GetFloat("level"), -20);
    EXPECT_FALSE(Preferences::HasKey("gone"));
}

TEST(Preferences, AFileThatCannotBeReadNowIsNeitherEmptyNorWrittenOver) {
    const TemporaryFolder folder, elsewhere;
    const std::filesystem::path file = folder / "private/preferences.json";
    ASSERT_TRUE(WriteFile(folder / "kept.json", R"({"account": "parent", "stars": 3})"));
    create_directories(file); // which cannot be read either, whoever runs this
    SetDataFolder(folder.Path());
    EXPECT_EQ(Preferences::GetString("account", "nobody"), "nobody");
    EXPECT_FALSE(Preferences::SetInt("stars", 4));
    EXPECT_EQ(Preferences::GetInt("stars"), 4);

    remove(file);
    rename(folder / "kept.json", file);
    // This save has to join three sources: the account from the file, the stars from the failed
    // save and the new moons.
    EXPECT_TRUE(Preferences::SetInt("moons", 1));
    for (const std::filesystem::path& next : {elsewhere.Path(), folder.Path()}) SetDataFolder(next), Preferences::HasKey("");
    EXPECT_EQ(Preferences::GetString("account"), "parent");
    // 4 * 10 + 1: the 4 that could not be saved earlier has won over the 3 in the file.
    EXPECT_EQ(Preferences::GetInt("stars") * 10 + Preferences::GetInt("moons"), 41);
}

TEST(Preferences, AFailedSaveIsToldEveryTime) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "private", "a file in the folder's place"));
    SetDataFolder(folder.Path());
    // The second call changes nothing in memory, yet must not answer true on that account.
    EXPECT_FALSE(Preferences::SetInt("stars", 1));
    EXPECT_FALSE(Preferences::SetInt("stars", 1));
}
