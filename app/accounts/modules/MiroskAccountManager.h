// Takes the results of an account kit that delivers them as named messages, and pairs token and id.
// Each result ends all subscriptions: one serves one result.
// Only its test uses it today.
#pragma once
#include "engine/flow/Event.h"
#include <optional>
#include <string>

namespace app {

class MiroskAccountManager {
public:
    using Text = const std::string&;
    struct Events {
        engine::Event<Text /*token*/, std::int64_t /*uid*/> OnSuccess, OnAutoLoginSuccess;
        engine::Event<Text> OnError, OnAutoLoginError, OnLogoutError;
        engine::Event<> OnLogoutSuccess;
        engine::Event<bool, Text> OnDropTokenResult;
    };

    // Those of the next result.
    Events& Next() const { return *events; }
    // False for a name that is none of the kit's, such as "OnMiroskLogoutDidFinish".
    bool Receive(Text name, Text text);

    // "token=hidden" in place of every token, as a value after "=" or as a member of JSON.
    static std::string MaskTokens(std::string_view text);

private:
    bool ReceiveHalfOfLogin(Text name, Text text);
    bool ReceiveError(Text name, Text text);
    std::unique_ptr<Events> ResetActions();

    std::unique_ptr<Events> events = std::make_unique<Events>();
    std::string pendingToken;
    std::optional<std::int64_t> pendingUid;
};

}
