/*
 * Holds the mode that answers for the gifts and swaps it as children come and go. It starts with
 * the mock; Init loads the child's progress from the store and installs the catalog or map mode,
 * and Restart goes back to the mock. The newest controller registers itself as the current one,
 * which Instance hands out.
 */
#include "app/gifts/MetaGameController.h"
#include "app/gifts/MetaGameModes.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

using CatalogGifts = StoredProgress<MetaGameCatalogProgress>;
using MapGifts = StoredProgress<MetaGameMapProgress>;

static MetaGameController* current = nullptr;

MetaGameController& MetaGameController::Instance() {
    if (current) return *current;
    // Its constructor makes the spare current as well, until another controller is made. It is not
    // deleted, so references to it stay valid.
    static MetaGameController* const spare = new MetaGameController;
    return *spare;
}

MetaGameController::MetaGameController(Stores stores, std::string config)
    : stores(std::move(stores)), config(std::move(config)), mode(std::make_unique<MetaGameControllerMockImpl>()) {
    current = this;
    RestartContainer::Register(this);
}

MetaGameController::~MetaGameController() {
    if (current == this) current = nullptr;
}

// The first start in map mode brings along what the child collected in catalog mode.
static void TakeOver(MapGifts& map, const CatalogGifts& catalog) {
    map.record = {};
    map->CollectedGifts = catalog->CollectedGifts;
    map->MigrationPerformed = true;
    // This must follow the last change to the record: Save then finds the text equal to the guess
    // and writes nothing, so the migration is tried again at the next Init.
    if (map.IsGuess() || catalog.IsGuess()) map.KeepInMemory();
    map.Save();
}

Task<> MetaGameController::Init(std::int64_t childId, MetaType type) {
    // An earlier Init that still waits for a load would otherwise install its child's progress
    // over this one's.
    EndWaitingTasks();
    const auto store = stores(childId);
    if (type == MetaType::Catalog) {
        Install<MetaGameControllerCatalogImpl>(type, co_await CatalogGifts::Load(store));
    } else {
        MapGifts progress = co_await MapGifts::Load(store);
        if (!progress->MigrationPerformed) TakeOver(progress, co_await CatalogGifts::Load(store));
        Install<MetaGameControllerMapImpl>(type, progress);
    }
    IsInitialized = true;
    Type = type;
}

template <class Mode, class Progress> void MetaGameController::Install(MetaType type, Progress progress) {
    const Result<kit::MetaGameConfig> gifts = FromJsonText<kit::MetaGameConfig>(config);
    if (gifts) mode = std::make_unique<Mode>(*gifts, std::move(progress));
    else
        DebugTarv::LogErrorFormat(
            DebugTag::Critical, "[MetaGameController.Init] Can't initialize (Type={0}), caught exception {1}", type, gifts.Why());
}

void MetaGameController::Restart() {
    // Ended first, so that no load can bring the former child's mode back after the reset.
    EndWaitingTasks();
    IsInitialized = false;
    mode = std::make_unique<MetaGameControllerMockImpl>();
}

}
