/*
 * Creates the islands in order and keeps them in one list, whose first entry is the home island.
 * Levels are stored as text in the session's progress; the island last played and whether its game
 * was won are in the session's storage. IslandDueToGrow reads that pair, and LevelUpIsland raises
 * the island, stores its level and clears the pair, so that one win grows an island only once.
 */
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "app/catalog/TileCatalogSettings.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

using namespace TileCatalogSettings;

void IslandsViewGenerator::Settings(SettingList& list) {
    list("_prototype", _prototype);
}

Ref<IslandView> IslandsViewGenerator::GenerateIsland(Object& parent, const IslandContainerItem& section, int sectionIndex) {
    if (section.TechName.empty()) {
        LogError("[IslandsViewGenerator.GenerateIsland] islandType is null or empty string");
        return nullptr;
    }
    const std::string stored = session->progress.GetProgress(section.TechName);
    if (stored.empty()) session->progress.SetDefault(section.TechName, "0");
    // When all islands are to be shown complete, the level comes from the number of games and the
    // stored one is left alone. Stored text that isn't a number counts as level 0.
    const int level = session->IslandsMaxed() ? int(section.Games.size()) : ParseInt(stored).value_or(0);

    IslandView& island = parent.Add(_prototype);
    // Fills only the place that the view inherits. The island's own index is the count so far, so
    // this must run before push_back: the first gets 0.
    static_cast<CellPlace&>(island) = {section.Name, sectionIndex, int(_usedItems.size())};
    island.Setup(section, GetIslandSkeletonView(section.TechName), level);
    if (_usedItems.empty()) island.SetUpHomeIsland();
    // The sound's key is copied into the handler, which may be called long after the section
    // reference has gone.
    island.celebrated.Subscribe(*this, [this, sound = section.SoundKey] { PlaySoundClick(sound); });
    _usedItems.push_back(island);
    return island;
}

std::shared_ptr<const FigureFile> IslandsViewGenerator::GetIslandSkeletonView(const std::string& assetName) const {
    const auto load = [&](const char* look) {
        return GetScope().resources.Load<FigureFile>(Format("TileCatalog/Islands/{0}/{1}_SkeletonData", look, assetName));
    };
    const auto winter = session->IsWinter() ? load("winter") : nullptr;
    // An island without a winter figure keeps its basic one in winter too. If that is lacking as
    // well, the result is null, which Setup accepts.
    return winter ? winter : load("basic");
}

Task<> IslandsViewGenerator::PlaySoundClick(std::string soundKey) {
    // A second tap ends the wait of the first; otherwise the background music would return in the
    // middle of the new tune.
    EndWaitingTasks();
    session->sounds->PlaySoundById(soundKey, "music");
    co_await RealSeconds(MAX_LEVEL_CLICK_ANIMATION_DURATION);
    session->sounds->PlaySoundById(CATALOG_BACKGROUND_MUSIC, "music", true);
}

// The first in the order in which they were built, or null when all are complete.
Ref<IslandView> IslandsViewGenerator::NotCompletedIsland() const {
    const auto found = std::ranges::find_if_not(_usedItems, &IslandView::IsComplete);
    return found == _usedItems.end() ? nullptr : *found;
}

Ref<IslandView> IslandsViewGenerator::GetIslandByKey(const std::string& techName) const {
    const auto found = std::ranges::find(_usedItems, techName, &IslandView::IslandType);
    return found == _usedItems.end() ? nullptr : *found;
}

int IslandsViewGenerator::FullCompletedIslandsCount() const {
    return int(std::ranges::count_if(_usedItems, &IslandView::IsComplete));
}

void IslandsViewGenerator::SetLastIsland(const std::string& techName) {
    // The flag is cleared before the name is written, so that an old win is never stored beside a
    // new island's name.
    session->storage->SaveBool(session->start.LevelCompletedFlagStorageKey, false);
    session->storage->SaveString(session->start.LastIslandStorageKey, techName);
}

std::optional<std::string> IslandsViewGenerator::IslandDueToGrow() const {
    const std::string island = session->storage->ReadString(session->start.LastIslandStorageKey);
    const bool won = session->storage->ReadBool(session->start.LevelCompletedFlagStorageKey) == true;
    return won && !island.empty() ? std::optional(island) : std::nullopt;
}

void IslandsViewGenerator::ShowStoredLevels() {
    // The stored levels may be lower and would take the islands down from their full height.
    if (session->IslandsMaxed()) return;
    for (const Ref<IslandView>& island : _usedItems)
        island->TakeLevel(ParseInt(session->progress.GetProgress(island->IslandType())).value_or(0));
}

void IslandsViewGenerator::LevelUpIsland(IslandView& island) {
    // Not awaited: the building show runs on, but Level() already gives the new level for the next
    // line to store.
    island.LevelUp();
    session->progress.SetProgress(island.IslandType(), std::to_string(island.Level()));
    ResetLastIsland();
}

}
