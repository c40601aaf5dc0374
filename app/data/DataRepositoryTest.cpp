/*
 * Checks that a repository gives back the very object it was handed, that a second repository
 * finds it in the file, and what happens when a file is broken, unreadable or impossible to write.
 * The tests look at both sides of a record, the one in memory and the one on disk, because saving
 * can succeed in the first and fail in the second.
 */
#include "app/data/DataRepository.h"
#include "app/data/testing/TestDataFolder.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace app;

namespace {

std::shared_ptr<TileCatalogData> Record(std::string data) {
    const auto record = std::make_shared<TileCatalogData>();
    record->Data = data;
    return record;
}

}

TEST(DataRepository, KeepsTheObjectForThisRunAndTheFileForTheNext) {
    const TestDataFolder folder;
    DataRepository repository;
    const auto saved = Record("tiles");
    EXPECT_TRUE(repository.SaveDataById("child/7", saved));
    EXPECT_EQ(repository.GetDataById<TileCatalogData>("child/7"), saved);
    // The id is kept in memory, but the cast to another type gives null, and the file is not
    // asked.
    EXPECT_FALSE(repository.GetDataById<InCatalogUserData>("child/7"));
    EXPECT_EQ(ReadFile(PersistentFolder() / "child/7.data").Or(""), R"({"Data":"tiles"})");
    // A new repository has nothing in memory, so this one has to parse the file.
    EXPECT_EQ(DataRepository().GetDataById<TileCatalogData>("child/7")->Data, "tiles");

    EXPECT_TRUE(repository.DeleteDataById("child/7"));
    EXPECT_FALSE(repository.GetDataById<TileCatalogData>("child/7"));
    EXPECT_FALSE(repository.DeleteDataById("child/7"));
}

TEST(DataRepository, ABrokenFileIsTriedAgain) {
    const TestDataFolder folder;
    DataRepository repository;
    // This text can be read but not parsed. Nothing is kept for it, so the next call goes to the
    // file again.
    LocalFileWriter::Write(DataContainersId::SawCatalog, R"({"SawCat)");
    EXPECT_FALSE(repository.GetDataById<InCatalogUserData>(DataContainersId::SawCatalog));
    LocalFileWriter::Write(DataContainersId::SawCatalog, R"({"SawCatalog":true})");
    EXPECT_TRUE(repository.GetDataById<InCatalogUserData>(DataContainersId::SawCatalog)->SawCatalog);
}

TEST(DataRepository, AFileThatCannotBeReadNowIsNotWrittenOver) {
    const TestDataFolder folder;
    DataRepository repository;
    const std::filesystem::path file = PersistentFolder() / "child.data";
    create_symlink("/proc/self/mem", file); // which gives an input/output error, also to root
    EXPECT_FALSE(repository.GetDataById<TileCatalogData>("child"));
    // The failed read above marked the id as unreadable, so the record goes into memory and the
    // write is skipped.
    EXPECT_FALSE(repository.SaveDataById("child", Record("tiles")));
    EXPECT_TRUE(is_symlink(file));
    EXPECT_EQ(repository.GetDataById<TileCatalogData>("child")->Data, "tiles");
}

TEST(DataRepository, WhatCannotBeWrittenLastsForThisRun) {
    const TestDataFolder folder;
    DataRepository repository;
    ASSERT_TRUE(WriteFile(PersistentFolder() / "file", ""));
    // The length 10 counts the zero byte after the nine characters of the name; without it the
    // string would end before that byte.
    for (const std::string& id : {std::string("file/below"), std::string("a/../../outside"), std::string("page.html\0", 10),
                                  (DataFolder() / "outside").string()}) {
        EXPECT_FALSE(repository.SaveDataById(id, Record("tiles"))) << id;
        EXPECT_TRUE(repository.GetDataById<TileCatalogData>(id)) << id;
    }
    EXPECT_FALSE(std::filesystem::exists(DataFolder() / "outside.data"));
}
