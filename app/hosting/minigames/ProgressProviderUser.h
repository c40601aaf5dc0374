// What an in-app game learns of the child who plays. Such a game's progress is not stored: it begins afresh each time.
#pragma once
#include "app/records/MiniGameType.h"
#include "kit/minigame/IProgressProvider.h"

namespace app {

class ProgressProviderUser : public kit::IProgressProvider {
public:
    explicit ProgressProviderUser(MiniGameType type) : type(type) {}

    kit::ProviderType Type() const override { return kit::ProviderType::User; }
    kit::ContentType GetContentType() const override;
    engine::Task<std::optional<engine::Json>> GetConfig() override;
    std::optional<kit::MinigameSessionConfig> GetMiniGameSessionConfig() const override { return kit::usualSessionConfig; }
    bool HasAccount() const override;
    common::AgeCategoryV2_0 ReducedAgeCategory() const override;
    int ChildAge() const override;
    std::shared_ptr<kit::MiniGameProgress> GetProgress() const override { return nullptr; }

private:
    MiniGameType type;
};

}
