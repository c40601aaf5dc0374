#include "games/shared/view/LevelStrip.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace shared {

LevelStrip::LevelStrip() {
    horizontal = true;
    vertical = false;
    wheelStep = 1;
}

void LevelStrip::Settings(SettingList& list) {
    list("content", content)("movement", movement)("deceleration", deceleration);
    list("margin", margin)("spacing", spacing)("rows", rows)("zigzag", zigzag)("places", places);
}

void LevelStrip::Created() {
    object->GetOrAdd<TouchGround>();
    const Vector at = object->position;
    object->Add<Rect>([&](Rect& view) { view.offset = at; });
    if (!content) content = Rect::Of(object->Children().empty() ? object->Add("Content") : *object->Children().front());
    content->SetAnchor(Anchor::Left);
    Fit();
}

Vector LevelStrip::PlaceOf(int index) const {
    if (index < int(places.size())) return places[index];
    const int column = index / rows, row = index % rows;
    return {margin + spacing.x * float(column), spacing.y * (float(rows - 1) / 2 - float(row)) + (column % 2 ? -zigzag : zigzag)};
}

float LevelStrip::Length() const {
    return length.value_or(slots.empty() ? 0 : PlaceOf(int(slots.size()) - 1).x + margin);
}

void LevelStrip::Adopt(Object& slot) {
    slots.push_back(slot);
    RestOutOfSight(slot);
    Fit();
}

void LevelStrip::Remove(int index, float seconds) {
    slots.at(index)->Destroy();
    slots.erase(slots.begin() + index);
    for (int i = index; i < int(slots.size()); ++i) slots[i]->MoveTo(PlaceOf(i), seconds, Ease::InOutQuad);
}

void LevelStrip::RestOutOfSight(Object& scenery) {
    for (const Ref<Figure>& figure : scenery.FindAllBelow<Figure>(Search::All)) figures.push_back(figure);
}

void LevelStrip::Fit() {
    Rect& view = object->Get<Rect>();
    if (const Ref<Camera> camera = Camera::Main()) view.size = camera->WorldBounds().Size() / object->WorldScale();
    view.PlaceNow();
    content->size = {Length(), view.size.y};
    content->PlaceNow();
}

void LevelStrip::LateUpdate() {
    Fit();
    ScrollView::LateUpdate();
    const Box view = object->Get<Rect>().WorldArea();
    for (const Ref<Figure>& figure : figures)
        if (figure)
            figure->byHand = std::abs(figure->object->WorldPosition().x - view.Centre().x) > view.Size().x / 2 + spacing.x;
}

float LevelStrip::ShareOf(int index) const {
    const float fromLeft = PlaceOf(index).x * content->object->scale.x - object->Get<Rect>().Size().x / 2;
    return Range().x > 0 ? std::clamp(fromLeft / Range().x, 0.f, 1.f) : 0;
}

void LevelStrip::JumpTo(int index) {
    glide.Stop();
    waiting = index;
    Fit();
    SetPosition(Axis::X, ShareOf(index));
}

Tween LevelStrip::GlideTo(int index, float seconds, Ease ease) {
    glide.Stop();
    waiting = index;
    Fit();
    const auto set = [this](float share) { SetPosition(Axis::X, share); };
    return glide = Animate(*this, [this] { return Position().x; }, set, ShareOf(index), seconds, ease);
}

Task<int> LevelStrip::Choose(std::function<bool(int)> playable) {
    const Completion<int> choice;
    const Subscription listening = tapped.Subscribe([&](int index) {
        if (!playable || playable(index)) choice.Complete(index);
        else LeadBack();
    });
    locked = false;
    const int chosen = co_await choice;
    locked = true;
    glide.Stop();
    co_return chosen;
}

// One flick takes a small child to where all is closed.
Task<> LevelStrip::LeadBack() {
    const Ref<Object> slot = slots.at(waiting);
    const Box view = object->Get<Rect>().WorldArea();
    const bool seen = std::abs(slot->WorldPosition().x - view.Centre().x) < 0.4f * view.Size().x;
    if (!seen && !co_await GlideTo(waiting, 1)) co_return;
    if (slot && !nod.Running()) nod = slot->PunchScale({0.15f, 0.15f}, 0.5f);
}

bool LevelStrip::DragBegins(Touch& touch) {
    if (locked || !ScrollView::DragBegins(touch)) return false;
    glide.Stop();
    return true;
}

void LevelStrip::Clicked(Touch& touch) {
    if (locked || touch.dragged) return;
    const auto slot = std::ranges::find_if(slots, [&](const Ref<Object>& one) {
        const auto within = [&](const Ref<Object>& part) { return one && part && (part == one || part->IsBelow(*one)); };
        return within(touch.touched) && within(touch.over);
    });
    if (slot != slots.end()) tapped.Raise(int(slot - slots.begin()));
}

}
