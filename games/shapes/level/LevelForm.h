// A house, at the top of a level's file. Each child with a PhaseContainer is a phase, and the shapes below it are its slots.
// The map shows the same file, finished or as a plan.
#pragma once
#include "games/shapes/level/Shape.h"

namespace shapes {

class PhaseContainer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    std::vector<engine::Ref<Shape>> Slots() const { return object->FindAllBelow<Shape>(); }
    bool Completed() const;

    int ropesAmount = 0; // at least as many as it has slots
};

class LevelForm : public engine::Component {
public:
    // The house of this number, as a child of `parent`, with all its slots hidden.
    static LevelForm& Add(engine::Object& parent, int level);

    void Settings(engine::SettingList& list) override;

    std::vector<engine::Ref<PhaseContainer>> Phases() const { return object->FindAllBelow<PhaseContainer>(); }
    std::vector<engine::Ref<Shape>> Shapes() const { return object->FindAllBelow<Shape>(); }
    // For a house that is shown small, and so needs thicker lines.
    void ShowAll(ShapeState state, float lineWidth) const;
    // Its door's sill, in the world.
    engine::Vector Entrance() const;
    // All is built, and the chimney smokes.
    void Finish();
    void LightUpWindows();
    void ShowGravikInWindow();

    std::string backdrop; // a template's path: the map has no use for it, so it is not loaded with the file

private:
    engine::Ref<engine::Object> smoke, gravikInWindow; // both inactive; not every house has a chimney
};

}
