// Start-up's two questions to the back end. Each ends with a result code, whatever the server does.
#pragma once
#include "app/wire/UserModels.h"
#include "engine/flow/Task.h"

namespace app {

// Makes sure that the account has a user record and an app record, and answers with the user.
namespace CreateServerUserFlowV2 {

NAMED_ENUM(FlowResult, Success, ErrorGetUser, ErrorCreateUser, ErrorNullUserAfterCreate, ErrorAppCreate, ErrorUnauthorized,
           ErrorNetwork, Error);

struct Answer {
    FlowResult result = FlowResult::Error;
    std::optional<UserInfoResponseV2> user;
};

engine::Task<Answer> Start(engine::Owner& owner, std::string language);

}

// Has the back end draw this client's experiments, and answers with their configuration.
namespace FetchExperimentsFlow {

NAMED_ENUM(FlowResult, Success, ErrorAbGenerate, ErrorUnauthorized, ErrorNetwork);

struct Answer {
    FlowResult result = FlowResult::ErrorAbGenerate;
    std::optional<std::string> ab; // as it came, unchecked
};

engine::Task<Answer> Start(engine::Owner& owner, std::string clientVersion, std::string platform);

}

}
