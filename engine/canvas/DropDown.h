// One of several texts, chosen from a list that opens over its canvas. If its file names no label, it makes a box with one.
#pragma once
#include "engine/canvas/Control.h"

namespace engine {

class Label;
class Rect;

class DropDown : public Control {
public:
    Event<int> changed;

    std::vector<std::string> options;
    int index = -1; // of the chosen one, or -1; writing it raises nothing
    std::string placeholder;
    Ref<Label> label;
    float rowHeight = 60;
    int mostRows = 5; // a longer list scrolls

    void Settings(SettingList& list) override;
    void Created() override;
    void Disabled() override;
    void LateUpdate() override;
    void Clicked(Touch&) override { Open(); }

    void Choose(int option);
    void Open();
    void Close();
    // While it is open. Its rows are named after the options.
    Ref<Object> List() const { return cover; }

private:
    void AddParts();
    void PlaceSheet(Rect& sheet) const;
    void AddRow(Object& rows, int option);

    Ref<Object> cover; // fills the canvas, so that a tap beside the list closes it
};

}
