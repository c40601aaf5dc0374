// Touches as a small child does, for tests and measurements. Its dice are its own, so the game's chance stays what it is.
#pragma once
#include "engine/Rehearsal.h"
#include <random>

namespace engine {

class RandomFinger {
public:
    RandomFinger(Rehearsal& game, unsigned seed) : game(game), dice(seed) {}

    // From 0 to 1.
    float Share() { return std::uniform_real_distribution<float>()(dice); }
    template <class T> const T& AnyOf(const std::vector<T>& some) { return some.at(dice() % some.size()); }
    // Mostly on what can be touched.
    Vector Somewhere();
    // A tap, a drag, or a drag while another finger rests.
    void Touch();

    std::function<bool(const Object&)> avoids = [](const Object&) { return false; };

private:
    void Drag();

    Rehearsal& game;
    std::mt19937 dice;
};

}
