// The A/B tests that the device draws for itself, before the back end has said anything.
#pragma once
#include "app/wire/OsType.h"
#include "engine/storage/JsonRecord.h"

namespace app::experiments {

struct Group {
    std::string name;
    float weight = 0;
    engine::Json cfg_client; // merged into the configuration's "client"
    void Describe(engine::JsonMembers& members);
};

struct Filters {
    std::vector<std::string> payment_platform; // none means all
    std::vector<std::string> user_languages;   // not evaluated
    void Describe(engine::JsonMembers& members);
};

struct Test {
    std::string name;
    std::string status; // not evaluated
    std::vector<Group> groups;
    Filters filters;
    void Describe(engine::JsonMembers& members);
};

bool CanApply(const Filters& filters, OsType platform);

// The weights lie end to end, and `draw` is a point on them. None if no group has any weight.
const Group* GroupAt(const Test& test, float draw);
const Group* GetRandomGroup(const Test& test);
const Group* GroupNamed(const Test& test, std::string_view name);

}
