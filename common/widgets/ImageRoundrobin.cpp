/*
 * Gives each image a turn number from a counter shared by its group, and picks its sprite and
 * scale from that number when it is created.
 */
#include "common/widgets/ImageRoundrobin.h"
#include "engine/base/Log.h"
#include "engine/canvas/Image.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

// Unlike InTurn it also counts from below zero.
template <class T> static const T& AtTurn(const std::vector<T>& variants, int turn) {
    // For turn -1 of 3 variants, -1 % 3 is -1, plus 3 is 2: the last one.
    const int count = int(variants.size());
    return variants[std::size_t((turn % count + count) % count)];
}

void ImageRoundrobin::Settings(SettingList& list) {
    list("_robinGroupKey", _robinGroupKey);
    list("_image", _image);
    list("_spriteVariants", _spriteVariants);
    list("_scaleVariants", _scaleVariants);
    list("_iterationId", _iterationId);
}

void ImageRoundrobin::Created() {
    if (_robinGroupKey.empty()) LogError("Please set Key for robin group");
    const int turn = TakeTurn();
    // With 3 sprites, turn 4 is round 1: the second sprite at the second scale.
    const int round = _spriteVariants.empty() ? 0 : turn / int(_spriteVariants.size());
    if (!_spriteVariants.empty()) _image->sprite = AtTurn(_spriteVariants, turn);
    if (!_scaleVariants.empty()) _image->object->scale = AtTurn(_scaleVariants, round);
}

int ImageRoundrobin::TakeTurn() const {
    static std::map<std::string, int> lastTurns;
    // Only the first image of a group sets the start; the _iterationId of later ones is not used.
    const auto [last, isFirst] = lastTurns.try_emplace(_robinGroupKey, _iterationId);
    return isFirst ? last->second : ++last->second;
}

}
