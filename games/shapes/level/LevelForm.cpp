#include "games/shapes/level/LevelForm.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shapes {

void PhaseContainer::Settings(SettingList& list) {
    list("ropesAmount", ropesAmount);
}

bool PhaseContainer::Completed() const {
    return std::ranges::all_of(Slots(), [](const Ref<Shape>& slot) { return slot->state == ShapeState::Completed; });
}

LevelForm& LevelForm::Add(Object& parent, int level) {
    return parent.Add(parent.GetScope().LoadTemplate<LevelForm>("ruzirirurevo/levels/level" + std::to_string(level)));
}

void LevelForm::Settings(SettingList& list) {
    list("backdrop", backdrop)("smoke", smoke)("gravikInWindow", gravikInWindow);
}

void LevelForm::ShowAll(ShapeState state, float lineWidth) const {
    for (const Ref<Shape>& shape : Shapes()) {
        shape->state = state;
        shape->lineWidth = lineWidth;
    }
}

Vector LevelForm::Entrance() const {
    for (const Ref<Shape>& shape : Shapes())
        if (shape->decoration == Decoration::Door) return shape->object->ToWorld({0, shape->Bounds().min.y});
    return object->WorldPosition();
}

void LevelForm::Finish() {
    for (const Ref<Shape>& shape : Shapes()) shape->state = ShapeState::Completed;
    if (smoke) smoke->SetActive(true);
}

void LevelForm::LightUpWindows() {
    for (const Ref<Shape>& shape : Shapes())
        if (shape->decoration == Decoration::Window) shape->LightUp();
}

void LevelForm::ShowGravikInWindow() {
    const Vector place = gravikInWindow->position;
    gravikInWindow->position.x -= 0.6f;
    gravikInWindow->SetActive(true);
    gravikInWindow->MoveTo(place, 0.5f, Ease::OutElastic);
}

}
