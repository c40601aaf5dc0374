// The signed-in account in the form in which older web pages expect it.
#pragma once
#include "app/wire/User.h"

namespace app {

struct MiroskUserData {
    std::optional<std::string> Id = "", DefaultAvatarId = "", DefaultEmail = "", RealName = "";
    bool IsAvatarEmpty = false, IsChild = false;
    std::optional<std::string> Login = "", ClientId = "", DisplayName = "", FirstName = "", LastName = "";
    std::vector<std::string> Emails;
    std::optional<std::string> Birthday = "", Psuid = "";

    void Describe(engine::JsonMembers& members);
};

struct MiroskForChildrenData {
    static MiroskForChildrenData CreateFromUserResponse(const User& user, std::optional<std::string> token);

    std::optional<std::uint64_t> GetMiroskId() const;
    // The empty text if the id is no number.
    std::string GetMiroskIdAsString() const;

    std::optional<std::string> AuthorizationStatus, UserIcon, Token;
    MiroskUserData Data;

    void Describe(engine::JsonMembers& members);
};

}
