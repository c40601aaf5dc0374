/*
 * Builds the child that an in-app game meets under the test host. The game's id picks the kind of
 * content, and the language picks the packaged configuration unless one is given. The game
 * parameters then decide between the tutorial's provider and one that answers from the start
 * record.
 */
#include "kit/testing/TestProvider.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "kit/minigame/FixedProviders.h"

using namespace engine;
using common::AgeCategoryV2_0;

namespace kit {

namespace {

const Json& Params(const Json& record) {
    return record["webgame"]["gameParams"];
}

// An id other than these two counts as math; there is no error for an unknown one.
ContentType KindOf(const std::string& gameId) {
    return gameId == "mg:Read" ? ContentType::Reading : gameId == "mg:Syntax" ? ContentType::Syntax : ContentType::Math;
}

class ChildOfRecord : public ProgressProviderTest {
public:
    ChildOfRecord(ContentType kind, Json config, const std::optional<Start>& start, const Json& record)
        : ProgressProviderTest(kind, std::move(config), start), params(Params(record)),
          age(FromName<AgeCategoryV2_0>(record["childAge"].AsText()).value_or(AgeCategoryV2_0::None)) {}

    ProviderType Type() const override { return ProviderType::User; }
    // Only an explicit false takes the account away; without the parameter there is one.
    bool HasAccount() const override { return params["account"] != Json(false); }
    AgeCategoryV2_0 ReducedAgeCategory() const override { return ReduceChildAgeCategory(age); }
    int ChildAge() const override { return common::AgeCategoryUtils::GetAge(age); }
    std::optional<MinigameSessionConfig> GetMiniGameSessionConfig() const override {
        MinigameSessionConfig session = usualSessionConfig;
        // Both bounds get the same value, so sessionSeconds=30 leaves no range to choose from.
        if (const Json* seconds = params.Find("sessionSeconds")) session.TimeMin = session.TimeMax = int(seconds->AsInteger());
        return session;
    }

private:
    Json params;
    AgeCategoryV2_0 age;
};

}

Json PackagedConfig(ContentType kind, const std::string& language) {
    const auto folder = PackagedRoot() / "app/package/json-storage-staticdatagamesurls" / (language == "rus" ? "Rus" : "Eng");
    // A missing file becomes empty text, which does not parse, and so ends as null like a broken
    // one.
    return Json::Parse(ReadFile(folder / (ToLower(NameOf(kind)) + ".json")).Or("")).Or({});
}

std::shared_ptr<IProgressProvider> MakeTestProvider(const std::string& gameId, const Json& record,
                                                    const std::optional<Json>& given, const std::string& progress) {
    const ContentType kind = KindOf(gameId);
    const Json config = given ? *given : PackagedConfig(kind, record["language"].AsText()), &params = Params(record);
    // Comes first, so a tutorial day ignores stage, level and saved progress.
    if (params["tutorialDay"] == Json(true)) return std::make_shared<ProgressProviderTutorial>(config);
    std::optional<ProgressProviderTest::Start> start;
    if (params.Find("stage") || params.Find("level") || !progress.empty()) {
        const int stage = std::max(int(params["stage"].AsInteger()), 1);
        // Levels count from 0 here: stage=2 and level=3 give {2, 2, 2, progress}. The lower bounds
        // turn stage=0 into 1 and keep level=0 from becoming -1.
        start = {stage, stage, std::max(int(params["level"].AsInteger()) - 1, 0), progress};
    }
    return std::make_shared<ChildOfRecord>(kind, config, start, record);
}

}
