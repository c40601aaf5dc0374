// The gifts that a child earns by playing, for games and pages alike. Until Init has ended there are no points and no gift.
#pragma once
#include "app/gifts/IMetaGameController.h"
#include "common/runtime/RestartContainer.h"
#include "engine/base/Names.h"
#include "engine/flow/Task.h"
#include <functional>

namespace common {
class IProgressProviderWrapper;
}

namespace app {

NAMED_ENUM(MetaType, Catalog, Map);

class MetaGameController : public engine::Owner, public IMetaGameController, public common::IRestartable {
public:
    // Gives the progress store of one account.
    using Stores = std::function<std::shared_ptr<common::IProgressProviderWrapper>(std::int64_t childId)>;

    // The one that was made last, or, if there is none, one that is never initialised.
    static MetaGameController& Instance();

    // `config` is the text of the resource "meta_config".
    explicit MetaGameController(Stores stores = {}, std::string config = "");
    ~MetaGameController() override;

    // Calls off an earlier one that still waits for its progress.
    engine::Task<> Init(std::int64_t childId, MetaType type);
    // Forgets the child, since the next one may be another.
    void Restart() override;

    void GameLaunched(const std::string& game) override { mode->GameLaunched(game); }
    int GetPoints() const override { return mode->GetPoints(); }
    int GetMaxPoints() const override { return mode->GetMaxPoints(); }
    std::optional<std::string> AvailableGift() const override { return mode->AvailableGift(); }
    void TakeGift() override { mode->TakeGift(); }
    std::vector<std::string> GetCollectedGifts() const override { return mode->GetCollectedGifts(); }
    void ResetAvailableGift() override { mode->ResetAvailableGift(); }
    void UnlockNextGift() override { mode->UnlockNextGift(); }
    void Cheat_UnlockNextGift() override { mode->Cheat_UnlockNextGift(); }
    void Cheat_UnlockAllGifts() override { mode->Cheat_UnlockAllGifts(); }
    void Cheat_ClearProgress() override { mode->Cheat_ClearProgress(); }

    bool IsInitialized = false;
    MetaType Type = MetaType::Catalog;

private:
    template <class Mode, class Progress> void Install(MetaType type, Progress progress);

    Stores stores;
    std::string config;
    std::unique_ptr<IMetaGameController> mode;
};

}
