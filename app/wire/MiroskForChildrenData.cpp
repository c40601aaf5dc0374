/*
 * Turns a signed-in User into the record that older web pages read, and ties that record to its
 * snake_case JSON keys. CreateFromUserResponse flattens the auth part and the birth date into
 * texts, and GetMiroskId goes the other way, parsing the number back out of the id text.
 */
#include "app/wire/MiroskForChildrenData.h"
#include <charconv>

using namespace engine;

namespace app {

void MiroskUserData::Describe(JsonMembers& members) {
    members("id", Id);
    members("default_avatar_id", DefaultAvatarId);
    members("default_email", DefaultEmail);
    members("real_name", RealName);
    members("is_avatar_empty", IsAvatarEmpty);
    members("is_child", IsChild);
    members("login", Login);
    members("client_id", ClientId);
    members("display_name", DisplayName);
    members("first_name", FirstName);
    members("last_name", LastName);
    members("emails", Emails);
    members("birthday", Birthday);
    members("psuid", Psuid);
}

// ClientId, Emails and Psuid are not set here, so they keep their defaults: empty texts and an
// empty list. The designated initializers must stay in the order in which the header declares the
// members, or this does not compile.
MiroskForChildrenData MiroskForChildrenData::CreateFromUserResponse(const User& user, std::optional<std::string> token) {
    const AuthInfoResponse& auth = user.Auth;
    return {.AuthorizationStatus = "authorized",
            .UserIcon = auth.AvatarUrl,
            .Token = std::move(token),
            .Data = {.Id = ToText(auth.Puid),
                     .DefaultAvatarId = auth.DefaultAvatarId,
                     .DefaultEmail = auth.Email,
                     .RealName = auth.RealName,
                     .IsAvatarEmpty = auth.IsAvatarEmpty,
                     .IsChild = auth.IsChild,
                     .Login = auth.Login,
                     .DisplayName = auth.DisplayName,
                     .FirstName = auth.FirstName,
                     .LastName = auth.LastName,
                     .Birthday = ToText(user.Personal.BirthDate)}};
}

std::optional<std::uint64_t> MiroskForChildrenData::GetMiroskId() const {
    // Must be a named local, since the pointers given to from_chars point into its buffer.
    const std::string digits = Trim(ToText(Data.Id));
    const char* end = digits.data() + digits.size();
    std::uint64_t id = 0;
    const auto [stop, error] = std::from_chars(digits.data(), end, id);
    // The whole text has to be a number: "42" gives 42, while "42a" stops before its end and gives
    // none. Empty text, a minus sign and a value beyond 64 bits are errors of from_chars and give
    // none as well.
    if (error != std::errc{} || stop != end) return std::nullopt;
    return id;
}

std::string MiroskForChildrenData::GetMiroskIdAsString() const {
    return ToText(GetMiroskId());
}

void MiroskForChildrenData::Describe(JsonMembers& members) {
    members("authorization", AuthorizationStatus);
    members("user_icon", UserIcon);
    members("data", Data);
    members("token", Token);
}

}
