/*
 * Maps the answer envelope to and from JSON. An error's messages, whether passed to Create or read
 * from a text, go through DetailsOf, which turns them into details with the error's code. Writing
 * gives them as Details, so they do not come back out as messages.
 */
#include "app/wire/BaseResponse.h"

using namespace engine;

namespace app {

namespace {

using Details = std::optional<std::vector<Error>>;

Details DetailsOf(const std::optional<std::string>& code, const std::optional<std::vector<std::string>>& messages) {
    if (!messages) return std::nullopt;
    std::vector<Error> details;
    for (const std::string& message : *messages) details.push_back({.Code = code, .Message = message});
    return details;
}

}

void InnerError::Describe(JsonMembers& members) {
    members("Code", Code);
    members("Innererror", Innererror);
}

Error Error::Create(std::optional<std::string> code, std::optional<std::string> message, std::optional<std::string> target,
                    std::optional<std::string> stackTrace, const std::optional<std::vector<std::string>>& messages) {
    // The code is copied, not moved, because DetailsOf still needs it later in this list.
    return {code, std::move(message), std::move(target), std::move(stackTrace), DetailsOf(code, messages)};
}

std::string Error::ToString() const {
    return ToJsonText(*this);
}

void Error::Describe(JsonMembers& members) {
    const auto readMessages = [this](const Json& json) -> Result<app::Details> {
        const auto messages = FromJson<std::vector<std::string>>(json);
        if (!messages) return Failure{messages.Why()};
        return DetailsOf(Code, *messages);
    };
    const auto neverWritten = [](const app::Details&) { return Json(); };

    // Has to stand before messages, whose reader copies Code into each detail.
    members("Code", Code);
    members("Message", Message);
    members("Target", Target);
    members("StackTrace", StackTrace);
    // The writer yields null and IgnoreNull drops it, so this name is read but not written.
    members("messages", Details, readMessages, neverWritten).IgnoreNull();
    members("Details", Details);
    members("Innererror", Innererror);
}

void BaseResponse::Describe(JsonMembers& members) {
    members("Messages", Messages);
    members("Error", Error);
}

void MessageResponse::Describe(JsonMembers& members) {
    members("Code", Code);
    members("Description", Description);
}

}
