/*
 * Works out a layer and an order from what lies above an object and writes them to its drawable,
 * again in each LateUpdate. Values flow from the top down, with an offset added at each step.
 */
#include "games/shared/scenery/RenderSorting.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void RenderSortingValues::Settings(SettingList& list) {
    list("sortingLayer", sortingLayer)("sortingOrder", sortingOrder)("sortingOrderOffset", sortingOrderOffset);
}

void RenderSorting::Settings(SettingList& list) {
    RenderSortingValues::Settings(list);
    list("sameAsParentLayer", sameAsParentLayer)("sameAsParentOrder", sameAsParentOrder);
}

void RenderSorting::Created() {
    const Ref<Drawable> own = object->Find<Drawable>();
    // Only with nothing above to follow does the drawable's first order become the base.
    if (!own || object->Parent()->FindAbove<Drawable>() || object->Parent()->FindAbove<RenderSortingValues>()) return;
    sortingLayer = own->sortingLayer;
    sortingOrder = own->order;
}

void RenderSorting::UpdateValues() {
    const Object& parent = *object->Parent();
    if (const Ref<RenderSorting> above = parent.FindAbove<RenderSorting>()) above->UpdateValues(); // its turn may come later
    const auto follow = [this](SortingLayer layer, int order) {
        if (sameAsParentLayer) sortingLayer = layer;
        if (sameAsParentOrder) sortingOrder = order;
    };
    if (const Ref<Drawable> drawn = parent.FindAbove<Drawable>()) follow(drawn->sortingLayer, drawn->order);
    else if (const Ref<RenderSortingValues> values = parent.FindAbove<RenderSortingValues>())
        follow(values->sortingLayer, values->SortingOrder());

    if (const Ref<Drawable> own = object->Find<Drawable>()) {
        // The sum goes to the drawable and not back into sortingOrder, or it would grow with each
        // frame: a base of 4 with an offset of 1 stays at 5.
        own->sortingLayer = sortingLayer;
        own->order = SortingOrder();
    }
}

}
