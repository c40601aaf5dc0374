// The top element of a window, with the style classes of all below it. It fills its canvas, and makes one if there is none.
#pragma once
#include "engine/document/Element.h"
#include <map>

namespace engine {

// Style classes by name. In a file: { "title": { "fontSize": 48 }, "button:pressed": { … } }.
struct StyleSheet {
    std::map<std::string, Style> classes;
};
// The sheet itself, or the path of a file that holds it.
void Read(StyleSheet& sheet, const Node& from);

class Document : public Element {
public:
    std::vector<StyleSheet> sheets; // a later one wins

    void Settings(SettingList& list) override;
    void Created() override;

    void ApplyClass(const std::string& name, Style& onto) const;
};

}
