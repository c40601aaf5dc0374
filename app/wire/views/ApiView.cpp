/*
 * Writes a record as JSON text, or as debug lines made from the same JSON entries under the
 * object's runtime type name.
 */
#include "app/wire/views/ApiView.h"
#include "app/wire/ApiModel.h"

namespace app::views {

std::string ApiView::ToJson() const {
    return engine::ToJsonText(*this);
}

std::string ApiView::ToString() const {
    const engine::Json record = engine::ToJson(*this);
    ModelLines lines;
    for (const auto& [name, value] : record.Entries()) lines(name, value);
    return "class " + engine::NameOf(typeid(*this)) + " {\n" + lines.text + "}\n";
}

}
