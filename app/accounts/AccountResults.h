// What the operations of the account service answer. None has a JSON or text form, so that no token gets into a log.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace app {

// The error of a logout when nobody was signed in.
inline constexpr char NO_ACCOUNT_RESON[] = "no_account";

struct LoginResult {
    struct AuthToken {
        std::string Value;
        std::int64_t ExpiresIn = 0;
    };

    bool Success = false;
    std::optional<AuthToken> Token;
    std::int64_t Uid = 0;
    std::optional<std::string> Error;
    std::vector<std::string> ErrorCodes;
};

struct LogoutResult {
    // Nobody is signed in now, whether or not somebody was.
    bool SignedOut() const { return Success || Error == NO_ACCOUNT_RESON; }

    bool Success = false;
    std::optional<std::string> Error;
};

struct DropTokenResult {
    bool Success = false;
    std::optional<std::string> Data; // an error, or a status
};

struct VentrelsResult {
    int VentrelsCount = -1; // of the accounts on this device; -1 if unknown
    bool Success = false;
    std::optional<std::string> Error;
};

struct CurrentVentrelResult {
    bool Exists = false;  // an account is signed in
    bool Success = false; // the question was answered
    bool IsChild = false;
    std::optional<std::string> Name, Login, AvatarUrl;
    std::int64_t Uid = -1;
    std::optional<std::string> Token, Error;
};

}
