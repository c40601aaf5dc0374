// The rules of the reels. A reel's scroll counts pictures: at 1 it has moved down by one, and shows the next.
#pragma once
#include <string>
#include <vector>

namespace animalpuzzle {

struct LevelSettings;

struct Snap {
    int step = 0;       // -1, 0 or 1, however far the reel was dragged
    float duration = 1; // a share of the longest
};
Snap SnapFrom(float scroll);

// Held no longer and moved less than this, in seconds and units, a touch is a tap.
bool IsTap(float seconds, float moved);
// A tap turns the reel as if it had been dragged just far enough.
inline constexpr float scrollOfATap = 0.31f;

// For each reel the same animals, in an order of its own. As far as there are enough, each reel begins with another.
std::vector<std::vector<std::string>> Deal(const LevelSettings& level);

}
