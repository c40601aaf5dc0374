/*
 * Shows the chosen text in a box and, when clicked, builds a list over the canvas. Open makes it
 * all anew: a cover that is itself a closing button, on it the sheet, in that a scrolling view
 * with a row for each option. Close destroys the cover and everything on it, and cover alone tells
 * whether the list is open. A row's click goes to Choose, while the box reads options and index
 * again in LateUpdate, so whoever writes them need not tell it.
 */
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Panel.h"
#include "engine/canvas/ScrollView.h"
#include "engine/scene/Settings.h"
#include <climits>

namespace engine {

static constexpr float sheetRim = 10, textMargin = 24;

void DropDown::Settings(SettingList& list) {
    Control::Settings(list);
    list("options", options)("index", index)("placeholder", placeholder)("label", label);
    list("rowHeight", rowHeight)("mostRows", mostRows);
}

void DropDown::Created() {
    if (!label) AddParts();
    Control::Created();
}

void DropDown::AddParts() {
    Object& box = *AddPart(*object, "Box", palette::white).object;
    label = box.Add<Label>();
    label->style.align = TextAlign::Left;
    label->style.wrap = false;
    label->style.minFontSize = label->style.fontSize / 2;
    // The arrow's strokes reach about 55 in from the right edge, so 64 keeps the text clear of
    // them.
    label->padding = {.left = textMargin, .right = 64};
    for (const float side : {-1.f, 1.f}) { // the two strokes of an arrow
        Panel& stroke = AddPart(box, "Arrow", palette::ink);
        stroke.border = 0;
        stroke.object->rotation = 45 * side;
        Rect& rect = Rect::Of(*stroke.object);
        rect.anchorMin = rect.anchorMax = {1, 0.5f};
        rect.size = {24, 7};
        rect.offset = {-38 + 6 * side, 0};
    }
}

// The list hangs below the canvas and not below this object, so it would stay open by itself.
void DropDown::Disabled() {
    Control::Disabled();
    Close();
}

void DropDown::LateUpdate() {
    Control::LateUpdate();
    // An index outside the options, perhaps left from a longer list, counts as no choice and shows
    // the paler placeholder.
    const bool chosen = index >= 0 && index < std::ssize(options);
    label->text = chosen ? options[index] : placeholder;
    label->color.a = chosen ? 1 : 0.4f;
}

void DropDown::Choose(int option) {
    Close();
    // The index is stored before the event, so a subscriber already reads the new one. Choosing
    // the same option again raises nothing.
    if (std::exchange(index, option) != option) changed.Raise(option);
}

void DropDown::Close() {
    if (cover) cover->Destroy();
}

void DropDown::Open() {
    const auto canvas = object->FindAbove<Canvas>();
    if (cover || !canvas || options.empty() || !Interactable()) return;
    cover = canvas->object->Add("Options");
    // A layout on the canvas object would otherwise give the cover a place among its items.
    Rect::Of(*cover).ignoresLayout = true;
    Button& beside = cover->Add<Button>();
    beside.pressedScale = 1;
    beside.clicked.Subscribe(*this, &DropDown::Close);

    Object& sheet = *AddPart(*cover, "Sheet", palette::white).object;
    PlaceSheet(Rect::Of(sheet));
    Object& view = sheet.Add("View");
    Rect::Of(view).SetInsets(Edges::All(sheetRim));
    Object& rows = view.Add("Rows");
    rows.Add<VerticalLayout>().align = Align::Stretch;
    Rect::Of(rows).SetAnchor(Anchor::TopEdge);
    Rect::Of(rows).fitsHeight = true;
    for (int option = 0; option < std::ssize(options); ++option) AddRow(rows, option);

    const int hidden = int(options.size()) - mostRows;
    // Puts the choice near the middle of the rows in sight, where position 1 is the top. With 8
    // options and 5 rows, 3 are hidden: index 3 gives 1/3, and index 6 gives 4/3, held at 1, the
    // very end.
    const float above = hidden > 0 ? std::clamp(float(index - mostRows / 2) / float(hidden), 0.f, 1.f) : 0;
    view.Add<ScrollView>().SetPosition(Axis::Y, 1 - above);
    // Walks only once all parts are made, so that each gets the layer of the control.
    cover->Walk(Search::All, [this](Object& one) {
        one.layer = object->layer;
        return true;
    });
    cover->Add<Group>().order = INT_MAX;
}

// Below the box, or above it if there is more room; always within the canvas.
void DropDown::PlaceSheet(Rect& sheet) const {
    const Box box = Rect::Of(*object).WorldArea();
    const Vector low = cover->ToLocal(box.min);
    const Vector high = cover->ToLocal(box.max);
    const Box room = Rect::Of(*cover).Area();
    const float height = rowHeight * float(std::min(int(options.size()), mostRows)) + 2 * sheetRim;
    // Below wins if the sheet fits there or if above has no more room. A sheet of 320 needs 330:
    // with 140 below and 500 above it goes above, with 200 below and 100 above it stays below.
    const bool below = low.y - room.min.y >= std::min(height + sheetRim, room.max.y - high.y);
    const float middle = below ? low.y - (height + sheetRim) / 2 : high.y + (height + sheetRim) / 2;
    sheet.SetAnchor(Anchor::Centre);
    sheet.size = {high.x - low.x, height};
    // The upper bound comes last, so a sheet taller than the canvas keeps its top in sight.
    sheet.offset = {(low.x + high.x) / 2, std::min(std::max(middle, room.min.y + height / 2), room.max.y - height / 2)};
    sheet.PlaceNow();
}

void DropDown::AddRow(Object& rows, int option) {
    Object& row = rows.Add(options[option]);
    Rect::Of(row).size.y = rowHeight;
    Panel& ground = row.Add<Panel>();
    // Marked once, as the list opens; an index written while it is open shows in the box alone.
    ground.fill = option == index ? palette::yellow : palette::white;
    ground.border = 0;
    ground.radius = 16;
    Label& name = row.Add<Label>();
    name.text = options[option];
    name.style = label->style;
    // The sheet's rim already moves a row in by 10, so 14 more brings its text under that of the
    // box.
    name.padding = {.left = textMargin - sheetRim};
    Button& button = row.Add<Button>();
    button.pressedScale = 1;
    button.clicked.Subscribe(*this, [this, option] { Choose(option); });
}

}
