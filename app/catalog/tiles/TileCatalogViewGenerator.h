// Builds the strip from the configuration: sections, their stacks of tiles, and islands.
#pragma once
#include "app/catalog/tiles/CellItem.h"
#include "app/catalog/tiles/Recommendations.h"

namespace app::catalog {

class IslandsViewGenerator;
class PaginatorController;
class SectionContainer;

class TileCatalogViewGenerator : public CatalogPart {
public:
    void Settings(engine::SettingList& list) override;

    // Once. All is arranged when it returns, still without pictures. Gives tiles and islands in the order of their making.
    std::vector<engine::Ref<ICellItem>> StartUp(CatalogConfig config);

private:
    // Where a tile goes.
    struct Slot {
        engine::Ref<SectionContainer> section;
        engine::Ref<engine::Object> stack;
        bool isSmall = false, isUpper = true;
    };

    void LoadBackgroundParticles();
    SectionContainer& GenerateSection(const MainContainerItem& section, int index);
    void GenerateStack(const ContainerItem& stack, SectionContainer& section);
    void GenerateCrossPromo(const MainContainerItem& section, SectionContainer& own);
    engine::Object& AddStack(SectionContainer& section, bool ofSmallTiles);
    void GenerateItem(const Item& tile, const Slot& slot);
    void GenerateRecommendation(const Slot& slot);
    CellItem& GenerateTile(const Item& tile, const Slot& slot);
    engine::Task<> LoadFXIcons();

    engine::Ref<engine::Object> _contentParent;
    engine::Ref<engine::Object> _stripEnd; // stays behind the last section
    engine::Ref<PaginatorController> _paginator;
    engine::Ref<IslandsViewGenerator> _islandsViewGenerator;
    engine::Template<SectionContainer> _mainContainerPrototype;
    engine::Template<> _twoItemsContainerPrototype;
    engine::Template<CellItem> _cellItemPrototype;
    engine::Sprite _recommendetIcon, _lastLaunchedGameIcon;
    float _smallTileWidth = 240, _bigTileWidth = 380;

    CatalogConfig _catalogConfig;
    std::optional<Recommendations> recommendations;
    const Item* _recommendationItem = nullptr; // the last one met in the configuration
    std::vector<Slot> _pendingRecommendations; // of a last game that there is not
    std::vector<engine::Ref<SectionContainer>> _mainContainers;
    std::vector<engine::Ref<CellItem>> _cellItems;
    std::vector<engine::Ref<ICellItem>> _visualItems;
    int _tileIdxInContainer = 0;
};

}
