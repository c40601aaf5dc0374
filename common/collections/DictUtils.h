// Work on tables that tolerates a missing table and a missing key.
// A table is a map, or a vector of pairs where the order counts; a missing one is an empty optional or a null pointer.
#pragma once
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>
#include <map>

namespace common {

// Names and values of a query string, in order; a name may come more than once.
using NameValueCollection = std::vector<std::pair<std::string, std::string>>;

namespace DictUtils {

template <class T> auto* Present(T& maybe) {
    if constexpr (requires { maybe ? &*maybe : nullptr; } && !std::is_array_v<T>) return maybe ? &*maybe : nullptr;
    else return &maybe;
}

template <class Dict> using PairOf = typename std::remove_pointer_t<decltype(Present(std::declval<Dict&>()))>::value_type;
template <class Dict> using KeyOf = std::remove_const_t<typename PairOf<Dict>::first_type>;
template <class Dict> using ValueOf = typename PairOf<Dict>::second_type;

template <class Table> auto Locate(Table& table, const KeyOf<Table>& key) {
    if constexpr (requires { table.find(key); }) return table.find(key);
    else return std::ranges::find(table, key, &PairOf<Table>::first);
}

template <class Dict> ValueOf<Dict> SafeGet(const Dict& dict, const KeyOf<Dict>& key) {
    const auto* table = Present(dict);
    if (!table) return {};
    const auto found = Locate(*table, key);
    return found == table->end() ? ValueOf<Dict>{} : found->second;
}

template <class Dict> void SafeAdd(Dict&& dict, const KeyOf<Dict>& key, ValueOf<Dict> value) {
    auto* table = Present(dict);
    if (!table) return;
    if (const auto found = Locate(*table, key); found != table->end()) found->second = std::move(value);
    else table->insert(table->end(), {key, std::move(value)});
}

template <class Dict> void SafeDelete(Dict&& dict, const KeyOf<Dict>& key) {
    auto* table = Present(dict);
    if (!table) return;
    if (const auto found = Locate(*table, key); found != table->end()) table->erase(found);
}

// The stored value; `make` is called only if there is none.
template <class Table, class Make> ValueOf<Table>& Ensure(Table& table, const KeyOf<Table>& key, Make make) {
    if (Locate(table, key) == table.end()) SafeAdd(table, key, make());
    return Locate(table, key)->second;
}

// The values of `second` win.
template <class First, class Second> void Merge(First&& first, const Second& second) {
    if (const auto* table = Present(second))
        for (const auto& [key, value] : *table) SafeAdd(first, key, value);
}

// For a repeated key the last pair wins.
template <class Pairs> auto SafeToDictionary(const Pairs& pairs) {
    std::map<KeyOf<Pairs>, ValueOf<Pairs>> table;
    Merge(table, pairs);
    return table;
}

// JSON; "null" for a missing table.
template <class Dict> std::string AsString(const Dict& dict) {
    const auto* table = Present(dict);
    return table ? engine::ToJsonText(*table) : "null";
}

// JSON; the empty text for a missing table.
template <class Dict> std::string DictToJsonString(const Dict& dict) {
    return Present(dict) ? AsString(dict) : "";
}

// A line "key = value" for each pair.
template <class Dict> std::string DictToString(const Dict& dict) {
    std::vector<std::string> lines;
    if (const auto* table = Present(dict))
        for (const auto& [key, value] : *table) lines.push_back(engine::Format("{0} = {1}", key, value));
    return engine::Join(lines, "\n");
}

// Pairs with a missing key or value are left out.
template <class Dict> NameValueCollection ToNameValueCollection(const Dict& dict) {
    const auto isMissing = [](const auto& one) {
        if constexpr (requires { one.IsNull(); }) return one.IsNull();
        else return !Present(one);
    };
    NameValueCollection collection;
    if (const auto* table = Present(dict))
        for (const auto& [key, value] : *table)
            if (!isMissing(key) && !isMissing(value)) collection.emplace_back(engine::ToText(key), engine::ToText(value));
    return collection;
}

}

}
