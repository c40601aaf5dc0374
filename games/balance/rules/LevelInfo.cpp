/*
 * Weighs what is pinned on a platform against its own objects, and tells which of those still lack
 * a bubble. The wanted weights are taken off first, so an empty platform is out of balance and its
 * own objects bring it back to 0.
 */
#include "games/balance/rules/LevelInfo.h"

namespace balance {

bool ObjectInfo::Matches(const ObjectInfo& other) const {
    return Value == other.Value && ShapeId == other.ShapeId && Color == other.Color && Size == other.Size;
}

int PlatformInfo::Weight(const Objects& pinned) const {
    int weight = 0;
    for (const ObjectInfo& wanted : ObjectInfos) weight -= wanted.Weight;
    // A sorter is measured by its first object, so it must have at least one.
    for (const ObjectInfo& one : pinned) weight += Sorts() && !one.Matches(ObjectInfos.front()) ? -one.Weight : one.Weight;
    return weight;
}

Objects PlatformInfo::Missing(const Objects& pinned) const {
    Objects missing = ObjectInfos;
    for (const ObjectInfo& one : pinned) {
        const auto met = std::ranges::find_if(missing, [&](const ObjectInfo& wanted) { return wanted.Matches(one); });
        // A pin takes away one copy at most, so equal slots need a pin each: of 2, 2 and 1, a
        // single 2 leaves 2 and 1.
        if (met != missing.end()) missing.erase(met);
    }
    return missing;
}

bool PlatformInfo::Wants(const ObjectInfo& object, const Objects& others) const {
    return std::ranges::any_of(Missing(others), [&](const ObjectInfo& wanted) { return wanted.Matches(object); });
}

int LevelInfo::SlotsCount() const {
    int count = 0;
    for (const PlatformInfo& platform : PlatformInfos) count += int(platform.ObjectInfos.size());
    return count;
}

}
