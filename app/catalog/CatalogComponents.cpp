/*
 * Makes the catalog's component types known to the engine in one call, in groups: the manager with
 * scrolling, the tiles, the islands, and the scenery. The includes stand here and not in the
 * header, which only declares `engine::Components`, so whoever calls the function does not depend
 * on all these types.
 */
#include "app/catalog/CatalogComponents.h"
#include "app/catalog/TileCatalogManager.h"
#include "app/catalog/islands/BubbleViewController.h"
#include "app/catalog/islands/CatalogGuide.h"
#include "app/catalog/islands/GiftBoxPromoPopupManager.h"
#include "app/catalog/islands/GravikViewController.h"
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "app/catalog/scenery/PortalButtonController.h"
#include "app/catalog/scenery/Scenery.h"
#include "app/catalog/scrolling/PaginatorButton.h"
#include "app/catalog/scrolling/PaginatorController.h"
#include "app/catalog/scrolling/SectionContainer.h"
#include "app/catalog/tiles/TileCatalogViewGenerator.h"
#include "engine/scene/Components.h"

namespace app::catalog {

// A component that the scene names belongs in one of these lists, so a new one has to be added
// here as well.
void AddCatalogComponents(engine::Components& components) {
    components.Add<TileCatalogManager, CatalogScrollRect, SectionContainer, PaginatorController, PaginatorButton>();
    components.Add<TileCatalogViewGenerator, CellItem, TilePicture, DownloadBar, Shading, TagView>();
    components.Add<IslandsViewGenerator, IslandView, CatalogGuide, GravikViewController, BubbleViewController,
                   GiftBoxPromoPopupManager>();
    components.Add<WinterLook, ParallaxController, RushFade, Drift, SimpleRotation, UIElementPositionController, GravikScaler,
                   MushroomController, PortalButtonController>();
}

}
