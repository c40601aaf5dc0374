// The one source of chance. It starts from the same seed in every test and picture, and from a new one in a window.
#pragma once
#include <cstddef>
#include <iterator>
#include <stdexcept>
#include <utility>

namespace engine {

void SeedRandom(unsigned seed);

// From `from` up to, but never, `to`.
float Random(float from, float to);
int RandomInteger(int from, int to);

template <class List> const auto& Random(const List& of) {
    if (std::empty(of)) throw std::out_of_range("nothing to choose from");
    return *std::next(std::begin(of), RandomInteger(0, int(std::size(of))));
}

template <class List> void Shuffle(List& list) {
    for (int last = int(std::size(list)) - 1; last > 0; --last) std::swap(list[last], list[RandomInteger(0, last + 1)]);
}

}
