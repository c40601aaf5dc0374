// Who sends, as the back end is told. It lives in memory only, and has no text or JSON form that could get into a log or file.
#pragma once
#include <optional>
#include <string>

namespace app {

struct AuthToken {
    static AuthToken CreateBearer(std::optional<std::string> accountToken) { return {"Bearer", std::move(accountToken)}; }
    // For an app without an account token.
    static AuthToken CreateFake(const std::string& uid, const std::string& appId) { return {"Fake", uid + "_" + appId}; }

    // The value of the Authorization header.
    std::string GetFullToken() const { return Type.value_or("") + " " + Value.value_or(""); }

    std::optional<std::string> Type, Value;
};

}
