/*
 * Builds the whole strip in one pass over the configuration. Sections become containers, stacks
 * become columns within them, and each tile passes through GenerateItem, which decides whether it
 * is an ordinary tile, a recommendation or the last game. Slots that cannot be filled yet wait in
 * a list until a recommendation with candidates turns up. Only when all is in place are the sizes
 * measured and the effect icons fetched.
 */
#include "app/catalog/tiles/TileCatalogViewGenerator.h"
#include "app/catalog/TileCatalogSettings.h"
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "app/catalog/scrolling/PaginatorController.h"
#include "app/catalog/scrolling/SectionContainer.h"
#include "app/catalog/tiles/CatalogHelper.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

using namespace TileCatalogSettings;

// On a screen 1080 high an icon gets 180 rows.
static float IconPixels() {
    return Engine::Current().screenSize.y / 6;
}

void TileCatalogViewGenerator::Settings(SettingList& list) {
    list("_contentParent", _contentParent)("_stripEnd", _stripEnd)("_paginator", _paginator);
    list("_islandsViewGenerator", _islandsViewGenerator)("_mainContainerPrototype", _mainContainerPrototype);
    list("_twoItemsContainerPrototype", _twoItemsContainerPrototype)("_cellItemPrototype", _cellItemPrototype);
    list("_recommendetIcon", _recommendetIcon)("_lastLaunchedGameIcon", _lastLaunchedGameIcon);
    list("_smallTileWidth", _smallTileWidth)("_bigTileWidth", _bigTileWidth);
}

std::vector<Ref<ICellItem>> TileCatalogViewGenerator::StartUp(CatalogConfig config) {
    // The configuration must be stored before anything is built, because _recommendationItem
    // points into it.
    _catalogConfig = std::move(config);
    recommendations.emplace(*session->storage);
    LoadBackgroundParticles();

    int index = 0; // a section without a button shares its index with the next
    for (const MainContainerItem& section : _catalogConfig.Content) {
        SectionContainer& container = GenerateSection(section, index);
        if (!section.IconData.empty() && _paginator->LinkSection(section.IconData, section.Name, container)) ++index;
    }
    // The sections were added behind the strip's end, so it has to move back to the last place.
    _stripEnd->SetSiblingIndex(int(_contentParent->Children().size()) - 1);
    // The paginator reads sizes on the next line, so the layout cannot wait for its usual turn.
    _contentParent->FindAbove<Canvas>()->object->Get<Rect>().ArrangeNow();
    _paginator->CacheSizes();
    // It is not awaited, so the icons may come after StartUp has returned. It must follow the
    // building of all tiles, as it walks through _cellItems across its waits, and a tile added
    // meanwhile would upset that walk.
    LoadFXIcons();
    return _visualItems;
}

void TileCatalogViewGenerator::LoadBackgroundParticles() {
    Template<> particles;
    if (session->IsWinter()) particles = GetScope().LoadTemplate("TileCatalog/VFX/CatalogParticles_winter");
    // Winter particles that cannot be loaded give way to the basic ones; without either the
    // background stays plain.
    if (!particles) particles = GetScope().LoadTemplate("TileCatalog/VFX/CatalogParticles_basic");
    if (particles) object->Scene().Add(particles);
}

SectionContainer& TileCatalogViewGenerator::GenerateSection(const MainContainerItem& section, int index) {
    SectionContainer& container = _contentParent->Add(_mainContainerPrototype);
    container.object->name = container.SectionName = section.Name;
    container.Index = index;
    // Islands leave here early: they are not listed among the main containers, so partners' tiles
    // cannot land in them.
    if (section.IsIsland()) {
        if (const Ref<IslandView> island = _islandsViewGenerator->GenerateIsland(container.Body(), section, index))
            _visualItems.push_back(island);
        return container;
    }
    // It must be listed before GenerateCrossPromo runs, whose search relies on finding at least
    // the section itself.
    _mainContainers.push_back(container);
    _tileIdxInContainer = 0;
    if (section.Name == CROSS_PROMO_SECTION_NAME) GenerateCrossPromo(section, container);
    else
        for (const ContainerItem& stack : section.Content) GenerateStack(stack, container);
    return container;
}

Object& TileCatalogViewGenerator::AddStack(SectionContainer& section, bool ofSmallTiles) {
    // Asked for here, so a section that gets no stack does not show an empty ground.
    section.ShowGround();
    Object& stack = section.Body().Add(_twoItemsContainerPrototype);
    stack.Get<Rect>().size.x = ofSmallTiles ? _smallTileWidth : _bigTileWidth;
    return stack;
}

void TileCatalogViewGenerator::GenerateStack(const ContainerItem& stack, SectionContainer& section) {
    // A lone tile is big; two or more share the stack as small ones, and the first of them is the
    // upper.
    Slot slot{.section = section, .isSmall = stack.Content.size() > 1};
    slot.stack = AddStack(section, slot.isSmall);
    // Each new stack goes to the front, so A, B, C end up as C, B, A.
    if (section.Reverse) slot.stack->SetSiblingIndex(0);
    for (const Item& tile : stack.Content) {
        GenerateItem(tile, slot);
        slot.isUpper = false;
    }
}

// Partners' tiles join the first section of the same index: one before it that has no button, or else their own.
void TileCatalogViewGenerator::GenerateCrossPromo(const MainContainerItem& section, SectionContainer& own) {
    own.Highlight();
    const Ref<SectionContainer> host =
        *std::ranges::find_if(_mainContainers, [&](const Ref<SectionContainer>& one) { return one->Index == own.Index; });
    for (const ContainerItem& stack : section.Content)
        for (const Item& tile : stack.Content) {
            if (!tile.Target.Partner) continue;
            for (const std::string& url : {tile.Target.Partner->PreviewImgUrl, tile.Target.Partner->Icon})
                if (!url.empty()) CatalogHelper::LoadSprite(*this, session->downloader, url); // into the cache
            // Each partner's tile gets a big stack to itself.
            const Slot slot{host, AddStack(*host, false)};
            // The new stack is last among its siblings and moves forward to the section's index if
            // that is smaller. With index 2, a stack at place 4 goes to 2, while one at place 1
            // stays.
            slot.stack->SetSiblingIndex(std::min(own.Index, slot.stack->SiblingIndex()));
            GenerateItem(tile, slot);
        }
}

// A last-game tile without a game to show becomes a recommendation, but the recommendation's own
// entry may come later in the configuration. Such slots are therefore kept and tried again after
// every tile.
void TileCatalogViewGenerator::GenerateItem(const Item& tile, const Slot& slot) {
    if (tile.Name == (session->start.IsProd ? PROD_RECOMMENDATION_TILES_NAME : DEV_RECOMMENDATION_TILES_NAME)) {
        // An entry without candidates is taken only if there is none yet, so it cannot displace a
        // useful one.
        if (!tile.Content.empty() || !_recommendationItem) _recommendationItem = &tile;
        GenerateRecommendation(slot);
    } else if (tile.Name != LAST_GAME_TILE_NAME) {
        GenerateTile(tile, slot);
    } else if (const std::optional<Item> last = recommendations->LastLaunched(_catalogConfig)) {
        GenerateTile(*last, slot).AddIcon(_lastLaunchedGameIcon);
    } else {
        _pendingRecommendations.push_back(slot);
    }
    // The list is emptied before the slots are filled, so none is filled twice.
    if (_recommendationItem && !_recommendationItem->Content.empty())
        for (const Slot& pending : std::exchange(_pendingRecommendations, {})) GenerateRecommendation(pending);
}

void TileCatalogViewGenerator::GenerateRecommendation(const Slot& slot) {
    // Without a candidate the slot stays empty.
    if (const Item* candidate = recommendations->Choose(*_recommendationItem))
        GenerateTile(*candidate, slot).AddIcon(_recommendetIcon);
}

CellItem& TileCatalogViewGenerator::GenerateTile(const Item& tile, const Slot& slot) {
    CellItem& cell = slot.stack->Add(_cellItemPrototype);
    if (slot.isUpper) cell.object->SetSiblingIndex(0); // a pending slot is filled after the one below it
    // The session must be there before Setup, which asks it for the language.
    cell.InjectDependencies(session);
    static_cast<CellPlace&>(cell) = {slot.section->SectionName, slot.section->Index, _tileIdxInContainer++};
    cell.Setup(tile, slot.isSmall, slot.isUpper && session->IsWinter());
    _cellItems.push_back(cell);
    _visualItems.push_back(cell);
    return cell;
}

Task<> TileCatalogViewGenerator::LoadFXIcons() {
    std::map<std::string, Sprite> icons;
    for (const Ref<CellItem>& cell : _cellItems) {
        const std::string url = cell->Item().FX ? cell->Item().FX->Icon : "";
        if (url.empty()) continue;
        // Tiles with the same icon share one load. The entry is made whatever the load gives, so a
        // failed address is not tried again for the next tile.
        if (!icons.contains(url)) {
            const Sprite icon = co_await CatalogHelper::LoadSprite(*this, session->downloader, url);
            icons[url] = co_await CatalogHelper::Rasterised(*this, icon, IconPixels());
        }
        cell->SetVfxIcon(icons[url]);
    }
}

}
