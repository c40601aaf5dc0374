#include "games/animalpuzzle/Reels.h"
#include "engine/base/Random.h"
#include "games/animalpuzzle/GameSettings.h"

using namespace engine;

namespace animalpuzzle {

Snap SnapFrom(float scroll) {
    constexpr float threshold = 0.3f;
    return {(scroll > threshold) - (scroll < -threshold), std::clamp(1.7f - std::abs(scroll), 0.2f, 1.f)};
}

bool IsTap(float seconds, float moved) {
    return seconds <= 0.3f && std::abs(moved) < 0.3f;
}

std::vector<std::vector<std::string>> Deal(const LevelSettings& level) {
    std::vector<std::string> chosen = level.skins;
    Shuffle(chosen);
    chosen.resize(std::min(chosen.size(), std::size_t(level.amount)));
    std::vector<std::vector<std::string>> reels(level.columns * level.rows, chosen);
    for (std::size_t i = 0; i < reels.size() && !chosen.empty(); ++i) {
        Shuffle(reels[i]);
        std::ranges::rotate(reels[i], std::ranges::find(reels[i], chosen[i % chosen.size()]));
    }
    return reels;
}

}
