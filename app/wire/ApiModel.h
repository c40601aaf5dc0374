// What all request and answer bodies of the game back end can do. A model lists its members once, for JSON and for debugging:
//     template <class Members> void Describe(Members& members) { members("available", Available).Required(); }
// Without what is required, a text is no answer: services report their troubles as objects too, and with status 200.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

namespace app {

// Gathers the lines of a model's debugging text.
class ModelLines {
public:
    struct Line {
        void Required() const {} // counts only in JSON
    };

    template <class T> Line operator()(std::string_view jsonName, const T& value) { return Add(jsonName, engine::ToText(value)); }
    template <class T> Line operator()(std::string_view jsonName, const std::optional<std::vector<T>>& list) {
        return Add(jsonName, list ? engine::Format("{0}[{1}]", engine::NameOf(typeid(T)), list->size()) : "");
    }

    std::string text;

private:
    Line Add(std::string_view jsonName, const std::string& value) {
        text += engine::Format("  {0}{1}: {2}\n", engine::ToUpper(jsonName.substr(0, 1)), jsonName.substr(1), value);
        return {};
    }
};

template <class Model> struct ApiModel {
    std::string ToJson() const { return engine::ToJsonText(static_cast<const Model&>(*this)); }

    std::string ToString() const {
        Model described = static_cast<const Model&>(*this);
        ModelLines lines;
        described.Describe(lines);
        return "class " + engine::NameOf(typeid(Model)) + " {\n" + lines.text + "}\n";
    }
};

}
