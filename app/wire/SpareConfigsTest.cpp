/*
 * Checks that the spare configurations survive a round trip: JSON text is read into a record,
 * written again and compared with the parsed source. The smiles part reads a packaged file, so
 * that file has to be present under PackagedRoot.
 */
#include "app/wire/SpareConfigs.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace app;

// Reads it, and expects it to be written as it came.
template <class T> static T ThereAndBack(const std::string& text) {
    const Result<T> read = FromJsonText<T>(text);
    EXPECT_TRUE(read) << read.Why();
    // Compares parsed JSON, so spacing does not matter. Members without a value are left out when
    // writing, since the sources do not mention them: the constructor text has no SfxPin.
    EXPECT_EQ(ToJson(read.Or({}), {.ignoreNulls = true}), *Json::Parse(text));
    return read.Or({});
}

TEST(SpareConfigs, KeepTheirKindsAndPackedLists) {
    const auto smiles =
        ThereAndBack<SmilesConfig>(*ReadFile(PackagedRoot() / "app/package/json-storage-staticdatagamesurls/Eng/smiles.json"));
    ASSERT_EQ(smiles.GameTypeConfigs.size(), 4u);
    EXPECT_EQ(smiles.GameTypeConfigs[3]->GetStageCount(), 2);
    // Without a GameType no class can be chosen, so the read has to fail.
    EXPECT_FALSE(FromJsonText<SmilesConfig>(R"({ "GameTypeConfigs": [{ "StageConfigs": [] }] })"));

    // Stage 4 stands before stage 2, so taking the last element would give 2 and fail the check
    // below.
    const auto constructor = ThereAndBack<ConstructorConfig>(R"({
        "AgeCategoryStartLevels": [], "VoicesMiddle": ["go_on"], "VoicesTutorial": [], "Music": "tune",
        "Stages": [{ "Stage": 4, "SlotCoords": "1.5;2|3;4", "SlotLinks": "0-1" }, { "Stage": 2, "SlotCoords": "", "SlotLinks": "" }] })");
    EXPECT_EQ(constructor.GetLastStage(), 4);

    ThereAndBack<EducationVideosConfig>(R"({ "VideosByAge": [{ "AgeCategory": "Age_4_5", "Videos": [
        { "Id": 1, "VimeoId": 11, "Condition": { "Type": "OldUser" } },
        { "Id": 2, "VimeoId": 12, "Condition": { "Type": "DayNumberReached", "DayNumber": 3 } },
        { "Id": 3, "VimeoId": 13, "Condition": { "Type": "StagesCompleted", "Stages": [{ "ContentType": "Math", "MinStage": 5 }] } }] }] })");
}
