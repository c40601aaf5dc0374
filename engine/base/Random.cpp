#include "engine/base/Random.h"
#include <random>

namespace engine {

// Other threads get dice of their own, so that they do not disturb the main thread's order.
static thread_local std::mt19937 dice{std::random_device{}()};

void SeedRandom(unsigned seed) {
    dice.seed(seed);
}

float Random(float from, float to) {
    const float drawn = from + (to - from) * (float(dice() >> 8) / float(1 << 24));
    return drawn == to ? from : drawn; // rounding may reach the end
}

int RandomInteger(int from, int to) {
    return to <= from ? from : std::uniform_int_distribution(from, to - 1)(dice);
}

}
