// Sending a command from a task: `const auto loaded = co_await SendAndWait(std::make_shared<ComLoadGameData>(game, user))`.
#pragma once
#include "app/backend/sending/HttpStatus.h"
#include "app/backend/sending/WebCommand.h"

namespace app {

template <class T> struct StepOutcome {
    bool success = false;
    bool isNetworkError = false;
    int status = 0;
    std::optional<T> value;
};

// Ends with the command's first outcome; being cancelled is a network error. It takes all three callbacks.
template <class Command, class T = typename Command::Response>
engine::Task<StepOutcome<T>> SendAndWait(const std::shared_ptr<Command>& command) {
    using Outcome = StepOutcome<T>;
    const engine::Completion<Outcome> done;
    const Command& sent = *command; // owns the callbacks, so it outlasts them
    command->OnSuccess = [done, &sent](const std::optional<T>& value) {
        done.Complete(Outcome{.success = true, .status = sent.StatusCode().value_or(0), .value = value});
    };
    command->OnError = [done, &sent] { done.Complete(Outcome{.status = sent.StatusCode().value_or(0)}); };
    command->OnNetworkError = [done] { done.Complete(Outcome{.isNetworkError = true, .status = HttpStatus::GatewayTimeout}); };
    command->SendAsync();
    return done;
}

}
