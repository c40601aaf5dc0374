/*
 * Builds a Keyset from exported JSON, item by item. The first item that breaks a rule ends the
 * work with a Failure that names it where it can, so a caller gets a whole keyset or none.
 */
#include "app/texts/Keyset.h"

using namespace engine;

namespace app {

static Translation TranslationFrom(const Json& json) {
    const auto form = [&](const char* name) { return json["payload"][name].Plain(); };
    const Json& status = json["status"];
    // The braces fill PluralForms by position, so these names must keep the order of its fields.
    // The status is tried as a name first and, where none matches, taken as a number.
    return {
        {form("singular_form"), form("dual_form"), form("few_form"), form("many_form"), form("zero_form"), form("other_form")},
        json["language"].Plain(),
        FromName<TranslationStatus>(status.AsText()).value_or(TranslationStatus(status.AsInteger()))};
}

Result<Keyset> Keyset::From(const Json& exported) {
    Keyset keyset;
    for (const Json& json : exported["items"].Items()) {
        const Json& plural = json["meta"]["plural"];
        KeysetItem item{json["name"].Plain(), plural.AsBool()};
        if (json["name"].IsNull()) return Failure{"an item has no name"};
        if (json["translations"].IsList() || !(plural.IsNull() || plural.IsBool())) return Failure{item.Name + " is malformed"};
        for (const auto& [code, translation] : json["translations"].Entries())
            item.Translations[code] = TranslationFrom(translation);
        // emplace does not overwrite an item of the same name; its false result is what reveals
        // the duplicate.
        if (!keyset.Items.emplace(item.Name, item).second) return Failure{item.Name + " comes twice"};
    }
    return keyset;
}

}
