/*
 * Runs start-up's requests one after another and turns each failure into a result code. The user
 * flow asks for the user, creates one if there is none, and then adds an app record if the user
 * lacks it. The experiments flow is a single request that goes through the same mapping of
 * failures.
 */
#include "app/backend/Flows.h"
#include "app/backend/Commands.h"
#include "app/backend/StepOutcome.h"

using namespace engine;

namespace app {

namespace {

// The result code of a step that failed. Only a failure without a code of its own is logged.
template <class Code, class T> Code FailureOf(const StepOutcome<T>& step, Code otherwise, std::string_view report) {
    if (step.isNetworkError) return Code::ErrorNetwork;
    if (step.status == HttpStatus::Unauthorized) return Code::ErrorUnauthorized;
    LogError(report);
    return otherwise;
}

}

// The language is taken by value, so the coroutine owns a copy that outlives the waits before
// ComAppCreate uses it.
Task<CreateServerUserFlowV2::Answer> CreateServerUserFlowV2::Start(Owner&, std::string language) {
    using enum FlowResult;
    auto user = co_await SendAndWait(std::make_shared<ComUserGetV2>());
    if (user.isNetworkError) co_return {ErrorNetwork};
    // NotFound is let through, as it only means that the user has yet to be created.
    if (!user.success && user.status != HttpStatus::NotFound) {
        LogError("[CreateServerUserFlowV2.Start] GetUser Error! Status=" + HttpStatus::Name(user.status));
        co_return {user.status == HttpStatus::Unauthorized ? ErrorUnauthorized : ErrorGetUser};
    }

    if (!user.success) user = co_await SendAndWait(std::make_shared<ComUserCreateV2>());
    if (!user.success) co_return {FailureOf(user, ErrorCreateUser, "[CreateServerUserFlowV2.Start] CreateUser error!")};
    // Checks the fetched user as well as the created one, since both end up in the same variable.
    if (!user.value || !user.value->Auth) {
        LogError("[CreateServerUserFlowV2.Start] User is null!");
        co_return {ErrorNullUserAfterCreate};
    }
    if (user.value->App) co_return {Success, user.value};

    const auto app = co_await SendAndWait(std::make_shared<ComAppCreate>(language));
    if (!app.success) co_return {FailureOf(app, ErrorAppCreate, "[CreateServerUserFlowV2.Start] CreateApp error!")};
    // The new app record is put into the user already held, which spares a second fetch.
    user.value->App = app.value;
    co_return {Success, user.value};
}

Task<FetchExperimentsFlow::Answer> FetchExperimentsFlow::Start(Owner&, std::string clientVersion, std::string platform) {
    const auto generated = co_await SendAndWait(std::make_shared<ComExperimentGenerate>(clientVersion, platform));
    if (generated.success) co_return {FlowResult::Success, generated.value};
    co_return {FailureOf(generated, FlowResult::ErrorAbGenerate, "[FetchExperimentsFlow.Start] GenerateAb error!")};
}

}
