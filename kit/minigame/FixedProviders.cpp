/*
 * Builds the fixed configuration and progress for games that run without the app. The test
 * provider makes a JSON record, marks it with its kind and reads it as any stored progress is
 * read; the tutorial provider reworks the reading configuration and starts from a blank record.
 */
#include "kit/minigame/FixedProviders.h"

using namespace engine;

namespace kit {

namespace {

// Each kind takes the members that it has.
Json FreshProgress(const ProgressProviderTest::Start& start) {
    return Json::Members{{"FirstStage", start.firstStage},
                         {"CurrentStage", start.currentStage},
                         {"LastLevelIndex", start.lastLevelIndex},
                         {"FirstLevelTutorialCompleted", true}};
}

Json TutorialConfig(const Json& reading) {
    const Json sizes =
        *Json::Parse(R"({"DontUseComplications": true, "LevelParts": [{"PlatformInfos": [{"sizeConfig": {"Size": 3}}]}]})");
    // The reading configuration must have at least one level.
    const Json& first = reading["Levels"].Items().at(0);
    Json config = Json::Members{{"Levels", Json::List{sizes, first, first}}};
    for (const char* name :
         {"AgeCategoryStartLevels", "Sizes", "readingColorDatas", "ReadingAudioClips", "GlyphInfos", "WordInfos"})
        if (const Json* member = reading.Find(name)) config.Set(name, *member);
    return config;
}

}

ProgressProviderTest::ProgressProviderTest(ContentType type, Json config, const std::optional<Start>& start)
    : type(type), config(std::move(config)) {
    if (!start) return;
    Json record = start->initial.empty() ? FreshProgress(*start) : *Json::Parse(start->initial);
    // Smile keeps its tutorial flag unset, and a given progress is taken as it is.
    if (start->initial.empty() && type != ContentType::Smile) record.Set("TutorialLevelCompleted", true);
    // Set last, so that the constructor's type decides which record is read, whatever a given
    // progress says.
    record.Set("ContentType", NameOf(type));
    progress = *FromJson<std::shared_ptr<MiniGameProgress>>(record);
}

ProgressProviderTutorial::ProgressProviderTutorial(const Json& readingConfig)
    : ProgressProviderTest(ContentType::Reading, TutorialConfig(readingConfig)) {
    progress = std::make_shared<ReadingProgress>();
}

}
