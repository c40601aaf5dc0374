/*
 * Watches the level's unseen triggers and, while the swimmer is in play, lets at most one of them
 * fire in a frame. A fired GoToPoint only raises the count that the lesson waits for; other
 * actions are queued in toPresent. The set of passed actions outlives Lay, so a rebuilt level
 * drops the ones already seen.
 */
#include "games/maze/level/TutorialManager.h"
#include "engine/drawing/Camera.h"
#include "games/maze/level/PlayerCharacter.h"

using namespace engine;

namespace maze {

void TutorialManager::Settings(SettingList& list) {
    list("player", player)("reach", reach);
}

void TutorialManager::Lay(const std::vector<TutorialTrigger>& all) {
    toPresent.clear();
    waiting = all;
    std::erase_if(waiting, [this](const TutorialTrigger& one) { return !one.repeats && passed.contains(one.action); });
}

bool TutorialManager::Fires(const TutorialTrigger& trigger) const {
    return trigger.space ? Distance(player->object->position, trigger.at) < reach
                         : Camera::Main()->WorldBounds().Contains(trigger.at);
}

// Only during play: what the opening flight passes is not used up by it.
void TutorialManager::LateUpdate() {
    if (!player->Swimming()) return;
    const auto found = std::ranges::find_if(waiting, [this](const TutorialTrigger& one) { return Fires(one); });
    if (found == waiting.end()) return;
    // Copied, because erasing it leaves found invalid.
    const TutorialTrigger fired = *found;
    waiting.erase(found);
    // Triggers that share a space number are one place: entering it at one spot retires the rest.
    if (fired.space) std::erase_if(waiting, [&](const TutorialTrigger& one) { return one.space == fired.space; });
    passed.insert(fired.action);
    if (fired.action == TutorialTrigger::GoToPoint) ++pointsReached;
    else toPresent.push_back(fired);
}

}
