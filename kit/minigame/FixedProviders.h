// Providers for running an in-app game without the app: each hands out the configuration and the progress that it was made with.
#pragma once
#include "kit/minigame/IProgressProvider.h"

namespace kit {

// For the games of the kinds Math, Reading, Smile and Syntax, with the tutorial done.
class ProgressProviderTest : public IProgressProvider {
public:
    struct Start {
        int firstStage = 0, currentStage = 0, lastLevelIndex = 0;
        std::string initial; // a progress as JSON, in place of the three
    };

    // Without a start there is no progress.
    ProgressProviderTest(ContentType type, engine::Json config, const std::optional<Start>& start = {});

    ProviderType Type() const override { return ProviderType::Test; }
    ContentType GetContentType() const override { return type; }
    engine::Task<std::optional<engine::Json>> GetConfig() override { return engine::Ready(std::optional(config)); }
    std::optional<MinigameSessionConfig> GetMiniGameSessionConfig() const override { return std::nullopt; }
    common::AgeCategoryV2_0 ReducedAgeCategory() const override { return common::AgeCategoryV2_0::Age_3_4; }
    std::shared_ptr<MiniGameProgress> GetProgress() const override { return progress; }

protected:
    std::shared_ptr<MiniGameProgress> progress;

private:
    ContentType type;
    engine::Json config;
};

// The reading game's first day: a level about sizes, then its first level twice, without a time limit.
class ProgressProviderTutorial : public ProgressProviderTest {
public:
    explicit ProgressProviderTutorial(const engine::Json& readingConfig);

    ProviderType Type() const override { return ProviderType::TutorialDay; }
    std::optional<MinigameSessionConfig> GetMiniGameSessionConfig() const override {
        return MinigameSessionConfig{.TimeMin = 999990, .TimeMax = 999999, .Scale = 1, .LevelCount = 3};
    }
    common::AgeCategoryV2_0 ReducedAgeCategory() const override { return common::AgeCategoryV2_0::None; }
};

}
