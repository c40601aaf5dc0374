/*
 * Pins down how the API's records are read and written, using a small family of stages made up for
 * the tests as well as the account records. StageType in the text picks the class, the packed
 * lists go through their converters, and JsonSerializerSettings decides which nulls and defaults
 * are left out. A read that fails gives a result that tests as false, which is what the checks on
 * bad input look for.
 */
#include "app/wire/AccountRecords.h"
#include "app/wire/ContentStatic.h"
#include "kit/content/PackedLists.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace app;
using namespace kit;

namespace {

// Unbuilt gets no class in Family, so that a known name without a class can be tested.
NAMED_ENUM(StageType, Shapes, Numbers, Unbuilt);

struct Stage {
    virtual ~Stage() = default;
    static JsonFamily<Stage> Family();
    virtual void Describe(JsonMembers&) {}
};

struct ShapesStage : Stage {
    std::vector<BrightnessCodePair> Colors;
    std::vector<Vector> Slots;
    std::vector<LinkData> Links;
    void Describe(JsonMembers& members) override {
        members("Colors", Colors, ColorListConverter::Read, ColorListConverter::Write);
        members("Slots", Slots, SlotCoordsConverter::Read, SlotCoordsConverter::Write);
        members("Links", Links, SlotLinksConverter::Read, SlotLinksConverter::Write);
    }
};

struct NumbersStage : Stage {
    int PlatformsCount = 1, Rounds = 0;
    void Describe(JsonMembers& members) override {
        members("PlatformsCount", PlatformsCount);
        // The declared default differs from the constructor's 0, so a test can see which of the
        // two was used.
        members("Rounds", Rounds).Default(5);
    }
};

JsonFamily<Stage> Stage::Family() {
    return JsonFamily<Stage>("StageType").Add<ShapesStage>(StageType::Shapes).Add<NumbersStage>(StageType::Numbers);
}

using AnyStage = std::shared_ptr<Stage>;

}

TEST(ApiJson, AFamilyMemberIsChosenByNameOrNumberInAnyCase) {
    for (const char* text : {R"({"StageType":"Numbers"})", R"({"stagetype":"NUMBERS"})", R"({"StageType":1})"})
        EXPECT_TRUE(std::dynamic_pointer_cast<NumbersStage>(FromJsonText<AnyStage>(text).Or(nullptr))) << text;
    // No type, a null one, a name without a class and an unknown number all fail; there is no
    // fallback to Stage itself.
    for (const char* text : {"{}", R"({"StageType":null})", R"({"StageType":"Unbuilt"})", R"({"StageType":7})"})
        EXPECT_FALSE(FromJsonText<AnyStage>(text)) << text;
    // Asking for one class does not skip the check: the text still has to carry that class's own
    // StageType.
    EXPECT_FALSE(FromJsonText<NumbersStage>(R"({"StageType":"Shapes"})"));
    EXPECT_FALSE(FromJsonText<NumbersStage>("{}"));
}

TEST(ApiJson, DeclaredDefaultsCountOnlyUnderTheApisRulesAndConstructorValuesAlways) {
    const char text[] = R"({"StageType":"Numbers"})";
    const NumbersStage plain = *FromJsonText<NumbersStage>(text);
    EXPECT_EQ(std::pair(plain.PlatformsCount, plain.Rounds), std::pair(1, 0));

    const NumbersStage populated = *ContentStatic<NumbersStage>::Create({ContentType::Math}, text)->Configuration;
    EXPECT_EQ(std::pair(populated.PlatformsCount, populated.Rounds), std::pair(1, 5));
    // Rounds is 5, its declared default, and is left out. PlatformsCount has no declared default,
    // so its 1 is written although the constructor sets the same value.
    EXPECT_EQ(ToJsonText(populated, JsonSerializerSettings), R"({"StageType":"Numbers","PlatformsCount":1})");
}

TEST(ApiJson, PackedListsAreReadAndWrittenBack) {
    const ShapesStage stage =
        *FromJsonText<ShapesStage>(R"({"StageType":0,"Colors":"r2, g3,2a1b","Slots":"1.5;2|-3;0.1;9","Links":"1-2;2-3"})");
    // Items are split at commas and not trimmed, so the second code keeps its leading space. In
    // 2a1b the digits and the letters are gathered apart, in order: 2 and 1 make 21, a and b make
    // ab.
    EXPECT_EQ(stage.Colors, (std::vector<BrightnessCodePair>{{"r", 2}, {" g", 3}, {"ab", 21}}));
    // The third number of -3;0.1;9 is dropped, so writing back gives -3;0.1.
    EXPECT_EQ(stage.Slots, (std::vector<Vector>{{1.5f, 2}, {-3, 0.1f}}));
    EXPECT_EQ(stage.Links, (std::vector<LinkData>{{1, 2}, {2, 3}}));
    EXPECT_EQ(ToJsonText(stage), R"({"StageType":"Shapes","Colors":"r2, g3,ab21","Slots":"1.5;2|-3;0.1","Links":"1-2;2-3"})");
    EXPECT_TRUE(FromJsonText<ShapesStage>(ToJsonText(ShapesStage()))) << "empty lists";
}

TEST(ApiJson, OneBadPackedItemFailsTheRead) {
    // Among the bad items are a code without a number, a number that is too big, a lone
    // coordinate, a decimal comma and a fraction in a link.
    for (const std::string member : {R"("Colors":"r2,g")", R"("Colors":"r99999999999")", R"("Colors":["r2"])",
                                     R"("Slots":"1;2|3")", R"("Slots":"1,5;2")", R"("Links":"1-2;3")", R"("Links":"1-2.5")"})
        EXPECT_FALSE(FromJsonText<ShapesStage>(R"({"StageType":0,)" + member + "}")) << member;
}

TEST(ApiJson, RequestsLeaveOutWhatIsEmptyAndKeepAChosenZero) {
    UserCreateRequest request;
    request.Language = Language::Rus;
    // None is 0, yet it is written because the optional is set; the plain TimezoneOffset of 0 is
    // left out.
    request.Child = ChildCreateRequest{{.Gender = Gender::None}};
    EXPECT_EQ(ToJsonText(request, JsonSerializerSettings), R"({"Language":2,"Child":{"Gender":0}})");
    EXPECT_EQ(ToJsonText(UserParentCreateRequest{.Platform = OsType::Any}, JsonSerializerSettings), R"({"Platform":-1})");
    EXPECT_EQ(ToJsonText(UserChildParentViewResponse(), JsonSerializerSettings), "{}");
}

TEST(ApiJson, AnswersCarryTheEnvelope) {
    const auto parent = FromJsonText<UserParentViewResponse>(
        R"({"id":7,"language":"Rus","error":{"code":"BadArgument","messages":["a","b"],"innererror":{"innererror":{"code":"x"}}}})");
    EXPECT_EQ(parent->Id, 7);
    EXPECT_EQ(parent->Language, Language::Rus);
    EXPECT_FALSE(parent->Children);
    EXPECT_EQ(parent->Error->Innererror->Innererror->Code, "x");
    // The second of the error's messages became a detail with the error's code. ToString does not
    // use the API's rules, so nulls show.
    EXPECT_EQ(parent->Error->Details->at(1).ToString(),
              R"({"Code":"BadArgument","Message":"b","Target":null,"StackTrace":null,"Details":null,"Innererror":null})");

    const auto login = FromJsonText<LoginResponse>(R"({"error":"invalid_grant","Error":{"Code":"NewUser"}})");
    EXPECT_EQ(login->error, "invalid_grant");
    EXPECT_EQ(login->Error->Code, ErrorConstant::Login::NewUser);
}

TEST(ContentTypeConverter, ConvertsOnlyWhatHasACode) {
    std::vector<std::string> without;
    for (const auto& member : NamesOf(ContentType{}).members) {
        const Result<std::string> code = ContentTypeConverter::ConvertToCode(ContentType(member.value));
        if (code) EXPECT_EQ(*ContentTypeConverter::ConvertFromCode(*code), ContentType(member.value));
        else without.push_back(member.name);
    }
    // A new content type without a code has to be added here, in the order in which NamesOf gives
    // it.
    EXPECT_EQ(without, (std::vector<std::string>{"Hidden", "Painting", "SpeechRecognition", "Cartoon"}));
    EXPECT_EQ(ContentTypeConverter::ConvertToCode(ContentType::Hidden).Why(), "Контент тип 'Hidden' не поддерживается");
    EXPECT_EQ(ContentTypeConverter::ConvertFromCode("minigame.math").Why(), "Контент код 'minigame.math' не поддерживается");
}
