// What an in-app game asks for all that depends on who is playing. The app has one for the child; see also FixedProviders.h.
#pragma once
#include "engine/flow/Task.h"
#include "engine/storage/Json.h"
#include "kit/content/MiniGameProgress.h"
#include "kit/content/StaticConfig.h"

namespace kit {

NAMED_ENUM(ProviderType, User, TutorialDay, Test);

inline constexpr MinigameSessionConfig usualSessionConfig{.TimeMin = 120, .TimeMax = 300, .Scale = 2, .LevelCount = 5};

// To one of those that the games have content for. None stays None.
common::AgeCategoryV2_0 ReduceChildAgeCategory(common::AgeCategoryV2_0 category);

// As it stands, it keeps nothing: saves do nothing and call nobody back.
class IProgressProvider {
public:
    using Callback = std::function<void(bool)>;

    virtual ~IProgressProvider() = default;

    virtual ProviderType Type() const = 0;
    virtual ContentType GetContentType() const = 0;
    // The game's static configuration, whose record lies with the game. None if it cannot be had.
    virtual engine::Task<std::optional<engine::Json>> GetConfig() = 0;
    virtual std::optional<MinigameSessionConfig> GetMiniGameSessionConfig() const = 0;

    virtual bool HasAccount() const { return false; }
    // None for a child of unknown age: start at the lowest stage then.
    virtual common::AgeCategoryV2_0 ReducedAgeCategory() const = 0;
    // In years; -1 if it is unknown.
    virtual int ChildAge() const { return 0; }

    // None: begin afresh.
    virtual std::shared_ptr<MiniGameProgress> GetProgress() const = 0;
    virtual int LastSessionDuration() const { return 0; } // seconds
    virtual void SaveProgress(const MiniGameProgress&) {}
    virtual void SaveMiniGameComplete(Callback /*saveProgressCallback*/) {}
    virtual void SaveMiniGameIntermediateInfo(int /*sessionDuration*/, int /*completedLevelCount*/, bool /*gemClaimedOnLevel*/,
                                              Callback /*saveProgressCallback*/, Callback /*callback*/) {}
};

}
