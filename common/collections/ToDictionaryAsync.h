// Builds a table whose values take time.
// Only its test uses it today.
#pragma once
#include "engine/flow/Task.h"
#include <map>
#include <vector>

namespace common::DictUtils {

void LogNoDictionary(std::exception_ptr error);

// Starts the task of every item before it awaits the first. For a repeated key the later item wins.
// After any failure there is no table, and one error in the log.
template <class Items, class KeyOfItem, class ValueOfItem, class Item = typename Items::value_type,
          class Key = std::decay_t<std::invoke_result_t<KeyOfItem, Item&>>,
          class Pending = std::invoke_result_t<ValueOfItem, Item&>, class Table = std::map<Key, typename Pending::Awaiter::Value>>
engine::Task<std::optional<Table>> ToDictionaryAsync(Items items, KeyOfItem syncKeySelector, ValueOfItem asyncValueSelector) {
    std::exception_ptr failure;
    std::vector<std::pair<Key, Pending>> started;
    for (auto& item : items) {
        try {
            Key key = syncKeySelector(item);
            started.emplace_back(std::move(key), asyncValueSelector(item));
        } catch (const std::exception&) {
            if (!failure) failure = std::current_exception();
        }
    }
    Table table;
    for (const auto& [key, value] : started) {
        try {
            table.insert_or_assign(key, co_await value);
        } catch (const std::exception&) {
            if (!failure) failure = std::current_exception();
        }
    }
    if (!failure) co_return table;
    LogNoDictionary(failure);
    co_return std::nullopt;
}

}
