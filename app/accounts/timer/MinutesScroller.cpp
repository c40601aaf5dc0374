#include "app/accounts/timer/MinutesScroller.h"
#include "engine/base/Approach.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollView.h"
#include "engine/scene/Settings.h"
#include <cmath>

using namespace engine;

namespace app {

void MinutesScroller::Settings(SettingList& list) {
    list("cell", cell)("cellsCount", cellsCount)("firstValue", firstValue)("cellHeight", cellHeight);
    list("snapBelowSpeed", snapBelowSpeed)("middleScale", middleScale)("farScale", farScale);
}

void MinutesScroller::Started() {
    view = object->Get<ScrollView>();
    for (int number = 1; number <= cellsCount; ++number) {
        Label& label = view->content->object->Add(cell);
        label.text = label.object->name = std::to_string(number);
        label.object->SetActive(true);
        cells.push_back(label);
    }
    Rect::Of(*object).ArrangeNow();
    view->content->offset.y = float(firstValue - 1) * cellHeight;
}

// In cells from the first.
float MinutesScroller::Place() const {
    return view ? view->content->offset.y / cellHeight : float(firstValue - 1);
}

int MinutesScroller::Value() const {
    return std::clamp(int(std::nearbyint(Place())), 0, cellsCount - 1) + 1;
}

void MinutesScroller::Update() {
    if (!view->Dragging() && std::abs(view->velocity.y) < snapBelowSpeed) Snap();
    SizeCells();
}

void MinutesScroller::Snap() {
    view->velocity = {};
    float& at = view->content->offset.y;
    const float step = snapBelowSpeed * GetClock().unscaledFrameTime;
    at = MoveTowards(at, float(Value() - 1) * cellHeight, step);
}

void MinutesScroller::SizeCells() {
    for (int index = 0; index < cellsCount; ++index) {
        const float far = std::min(std::abs(float(index) - Place()) / 2, 1.f);
        cells[index]->object->scale = Vector::Both(std::lerp(middleScale, farScale, std::sqrt(far)));
        cells[index]->color.a = 1 - 0.65f * far;
    }
}

}
