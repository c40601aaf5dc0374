// The parent's account of the older scheme, in which each child had an id of its own.
#pragma once
#include "app/wire/ChildRecords.h"

namespace app {

struct UserParentData {
    // Keeps the children as the account API lists them, and takes their ids.
    void SetChildren(std::optional<std::vector<UserChildParentViewResponse>> children) {
        ChildsList = std::move(children);
        ChildsIdsList.clear();
        if (!ChildsList) return;
        for (const UserChildParentViewResponse& child : *ChildsList) ChildsIdsList.push_back(child.Id);
    }
    bool IsCorrect() const { return true; }

    int Id = 0;
    std::optional<std::string> Email, Name, Phone;
    std::int16_t TimezoneOffset = 0;
    std::optional<int> DefaultChildId;
    std::vector<int> ChildsIdsList;
    bool AcceptTermsOfUse = false;
    std::optional<std::string> Country;
    app::Language Language{};
    std::optional<std::vector<UserChildParentViewResponse>> ChildsList; // none when read from the local database
};

}
