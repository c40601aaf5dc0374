/*
 * Puts the device into a group of a local A/B test by weighted chance, or finds a group by name.
 * GetRandomGroup adds up the weights and draws a point within the total, and GroupAt walks along
 * the groups to the one that holds it. The pointers lead into the given Test, so it must outlive
 * them and its groups must not change.
 */
#include "app/config/LocalExperiments.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include <algorithm>

using namespace engine;

namespace app::experiments {

void Group::Describe(JsonMembers& members) {
    members("name", name);
    members("weight", weight);
    members("cfg_client", cfg_client);
}

void Filters::Describe(JsonMembers& members) {
    members("payment_platform", payment_platform);
    members("user_languages", user_languages);
}

void Test::Describe(JsonMembers& members) {
    members("name", name).Required();
    members("status", status);
    members("groups", groups);
    members("filters", filters);
}

bool CanApply(const Filters& filters, OsType platform) {
    const auto isOurs = [&](const std::string& name) { return EqualsIgnoringCase(name, NameOf(platform)); };
    // An empty list is tested by itself, because any_of finds nothing in it and would refuse every
    // platform.
    return filters.payment_platform.empty() || std::ranges::any_of(filters.payment_platform, isOurs);
}

const Group* GroupAt(const Test& test, float draw) {
    const Group* lastWithWeight = nullptr; // for a draw that rounding has carried past the end
    for (const Group& group : test.groups) {
        // GetRandomGroup counts such a weight as 0, so the total and this walk agree.
        if (group.weight <= 0) continue;
        if (group.weight > draw) return &group;
        // The draw now counts from the start of the next group. With weights 1, 0 and 3, a draw of
        // 2.5 passes the first group, becomes 1.5 and lands in the third.
        draw -= group.weight;
        lastWithWeight = &group;
    }
    return lastWithWeight;
}

const Group* GetRandomGroup(const Test& test) {
    float total = 0;
    for (const Group& group : test.groups) total += std::max(group.weight, 0.f);
    return GroupAt(test, Random(0, total));
}

const Group* GroupNamed(const Test& test, std::string_view name) {
    // Of groups with the same name the first is found.
    const auto group = std::ranges::find(test.groups, name, &Group::name);
    return group == test.groups.end() ? nullptr : &*group;
}

}
