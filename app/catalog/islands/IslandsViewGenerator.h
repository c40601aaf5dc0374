// Builds the islands, keeps their levels, and knows whose game was played last. The first one is the home island.
#pragma once
#include "app/catalog/islands/IslandView.h"

namespace app::catalog {

class IslandsViewGenerator : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    // None if the section names no island.
    engine::Ref<IslandView> GenerateIsland(engine::Object& parent, const IslandContainerItem& section, int sectionIndex);

    const std::vector<engine::Ref<IslandView>>& Islands() const { return _usedItems; }
    engine::Ref<IslandView> HomeIsland() const { return _usedItems.empty() ? nullptr : _usedItems.front(); }
    engine::Ref<IslandView> NotCompletedIsland() const;
    engine::Ref<IslandView> GetIslandByKey(const std::string& techName) const;
    int FullCompletedIslandsCount() const;

    // A game is launched from this island; from none, if the name is empty. What earlier games reported no longer counts.
    void SetLastIsland(const std::string& techName);
    void ResetLastIsland() { SetLastIsland(""); }
    // The island whose game was played last, if that was won. It is stored, so it holds over a restart.
    std::optional<std::string> IslandDueToGrow() const;
    void LevelUpIsland(IslandView& island);
    // After they have changed elsewhere.
    void ShowStoredLevels();

private:
    std::shared_ptr<const engine::FigureFile> GetIslandSkeletonView(const std::string& assetName) const;
    engine::Task<> PlaySoundClick(std::string soundKey);

    engine::Template<IslandView> _prototype;
    std::vector<engine::Ref<IslandView>> _usedItems;
};

}
