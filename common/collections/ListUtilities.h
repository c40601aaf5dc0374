// Work on lists that games and screens share. Picking from an empty list throws std::out_of_range.
#pragma once
#include "engine/base/Random.h"
#include "engine/flow/Task.h"
#include <algorithm>
#include <numeric>
#include <vector>

namespace common {

namespace ListUtilities {

template <class List> std::vector<int> GetIndexes(const List& list) {
    std::vector<int> indexes(std::size(list));
    std::iota(indexes.begin(), indexes.end(), 0);
    return indexes;
}

template <class List> auto GetRandomElement(const List& list) {
    return engine::Random(list);
}

template <class T> T RemoveRandomElement(std::vector<T>& list) {
    T picked = GetRandomElement(list);
    list.erase(std::find(list.begin(), list.end(), picked));
    return picked;
}

template <class List> void ShuffleElements(List& list) {
    engine::Shuffle(list);
}

// The first element and the rest; of an empty list, T's empty value and no rest.
template <class T> std::pair<T, std::vector<T>> Shift(const std::vector<T>& list) {
    if (list.empty()) return {};
    return {list.front(), {list.begin() + 1, list.end()}};
}

// Awaits the action's task for one item after the other; one that fails or is stopped ends the walk in the same way.
template <class List, class Action> engine::Task<> ForEachAsync(engine::Owner&, List items, Action action) {
    for (auto& item : items)
        if (!co_await engine::Task<>(action(item))) throw engine::TaskEnded{};
}

}

template <class T, class... More> T RandomFrom(T first, More... more) {
    const T values[]{first, more...};
    return engine::Random(values);
}

}
