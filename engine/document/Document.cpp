/*
 * Reads style sheets, either written in place or from the resource a text names, and lays their
 * classes onto the styles of the elements below.
 */
#include "engine/document/Document.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

namespace engine {

void Read(StyleSheet& sheet, const Node& from) {
    const auto read = [&](const Node& classes) { Read(sheet.classes, classes); };
    if (!from.value.IsText()) read(from);
    else if (!ReadResource(from.reading.scope, from.value.AsText(), read))
        from.Complain("no style sheet " + from.value.Compact());
}

void Document::Settings(SettingList& list) {
    Element::Settings(list);
    list("sheets", sheets);
}

void Document::Created() {
    // Looked for first, so that a canvas exists before the base class sets up the element.
    if (!object->FindAbove<Canvas>()) object->Add<Canvas>();
    Element::Created();
}

void Document::ApplyClass(const std::string& name, Style& onto) const {
    for (const StyleSheet& sheet : sheets)
        if (const auto found = sheet.classes.find(name); found != sheet.classes.end()) onto.Apply(found->second);
}

}
