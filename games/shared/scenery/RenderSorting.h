// Lets a branch of drawables follow one layer and order, while other things may still lie between them. (A Group lets none.)
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

// A layer and an order for the objects below it.
class RenderSortingValues : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    int SortingOrder() const { return sortingOrder + sortingOrderOffset; }

    engine::SortingLayer sortingLayer;
    int sortingOrder = 0, sortingOrderOffset = 0;
};

// Draws its object at its offset from the nearest drawable above it; without one, from the nearest values; without those, from
// where its own drawable began.
class RenderSorting : public RenderSortingValues {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override { UpdateValues(); }

private:
    void UpdateValues();

    bool sameAsParentLayer = true, sameAsParentOrder = true;
};

}
