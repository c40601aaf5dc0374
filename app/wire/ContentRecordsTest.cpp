/*
 * Reads JSON into the content, resource and game records and writes some of it back. The tests pin
 * down how a progress object gets its kind, which spellings of member names are accepted, and what
 * the serializer settings do to the output.
 */
#include "app/wire/ContentRecords.h"
#include "app/wire/GameStatic.h"
#include "app/wire/ResourceRecords.h"
#include "app/wire/SessionRecords.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;

TEST(ContentRecords, ProgressKeepsItsKindThroughJson) {
    // Each kind goes from JSON to an object and back, and must come out with the same kind and
    // stage.
    for (const char* kind :
         {"Math", "Reading", "Smile", "Syntax", "Constructor", "Cats", "Cats2", "Constructor2", "EducationVideo"}) {
        const Json sent = Json::Members{{"Progress", Json::Members{{"ContentType", kind}, {"CurrentStage", 3}}}};
        const ContentUpdateRequest request = *FromJson<ContentUpdateRequest>(sent);
        EXPECT_EQ(NameOf(request.Progress->ContentType()), kind);
        EXPECT_EQ(ToJson(request)["Progress"]["ContentType"], Json(kind));
        EXPECT_EQ(ToJson(request)["Progress"]["CurrentStage"], Json(3));
    }
    // Three refusals: progress without a ContentType, Cats progress under "Math", and Hidden under
    // "Cats".
    for (const char* wrong :
         {R"({"Math": {}})", R"({"Math": {"ContentType": "Cats"}})", R"({"Cats": {"ContentType": "Hidden"}})"})
        EXPECT_FALSE(FromJsonText<ContentViewResponse>(wrong)) << wrong;

    // Member names match in any letter case, and the kind may be given as a number: 2 is Reading.
    const auto view = FromJsonText<ContentViewResponse>(R"({"reading": {"contenttype": 2, "AdditionalLevelIds": [4, 7]}})");
    // ToString puts ", " after every id, the last one too, hence "4, 7, , ".
    EXPECT_THAT(view->Reading->ToString(), testing::HasSubstr("AdditionalLevelIds=4, 7, , TutorialLevelCompleted=False"));
}

TEST(ContentRecords, HaveTheNamesThatTheServerUses) {
    // The server's name begins with the Cyrillic letter U+0421, which looks like a Latin C. The
    // Latin spelling must not fill the field.
    EXPECT_EQ(FromJsonText<ResourceViewResponse>(R"({"CdnUrl": "latin"})")->CdnUrl, std::nullopt);
    EXPECT_EQ(FromJsonText<ResourceViewResponse>("{\"\u0421dnUrl\": \"cyrillic\"}")->CdnUrl, "cyrillic");

    const auto all = FromJsonText<AllGamesDifficultyResponse>(R"({"GamesDifficultyResponse": [{"GameId": "maze"}]})");
    // Absent members are left out under these settings. The outer name is written with a small g,
    // while GameId keeps its capital.
    EXPECT_EQ(ToJsonText(*all, JsonSerializerSettings), R"({"gamesDifficultyResponse":[{"GameId":"maze"}]})");
    EXPECT_EQ(ToJsonText(GameStatic{.Reading = ContentStatic<Json>()}, JsonSerializerSettings), R"({"Reading":{}})");
}
