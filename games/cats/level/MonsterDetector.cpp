/*
 * Remembers which bubbles were in the area at the last call, so that entries and exits change the
 * answer.
 */
#include "games/cats/level/MonsterDetector.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace cats {

void MonsterDetector::Settings(SettingList& list) {
    list("area", area);
}

Ref<Bubble> MonsterDetector::LookAt(const std::vector<Ref<Bubble>>& bubbles) {
    const auto isOver = [this](const Ref<Bubble>& bubble) {
        return !bubble->Locked() && area.Contains(object->ToLocal(bubble->object->WorldPosition()));
    };
    // An exit clears the answer even if others remain: with A and B inside, B leaving gives none
    // until a bubble enters anew.
    if (std::erase_if(inside, std::not_fn(isOver)) > 0) current = nullptr;
    for (const Ref<Bubble>& bubble : bubbles)
        if (isOver(bubble) && !std::ranges::count(inside, bubble)) current = inside.emplace_back(bubble);
    return current;
}

}
