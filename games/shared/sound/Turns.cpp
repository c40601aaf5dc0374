/*
 * Chooses the next index from the last one, by chance or in order.
 */
#include "games/shared/sound/Turns.h"
#include "engine/base/Random.h"

using namespace engine;

namespace shared {

int Turns::Next(Pick pick, int count, int restarts) {
    if (count <= 1) return last = 0;
    if (pick == Pick::InTurn) return last = (last + 1) % count;
    // Steps on by 1 to count - 1, so it never lands on the same index: with 3, from 2 to 0 or 1.
    if (pick == Pick::NoRepeat && last >= 0) return last = (last + RandomInteger(1, count)) % count;
    if (pick != Pick::OneOrTwoOn) return last = RandomInteger(0, count);
    last = std::max(last, 0) + RandomInteger(1, 3);
    if (last >= count) last = RandomInteger(0, std::min(restarts, count));
    return last;
}

}
