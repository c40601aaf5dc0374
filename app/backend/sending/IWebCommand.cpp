/*
 * Holds what commands of every kind share: the way to the proxy through MainSender, the tests of
 * whose command it is, and access to the latest response. The tests build on each other, from
 * guest to absent user to waiting for sign-in, and the answers of the last two change with
 * MainSender's user and token.
 */
#include "app/backend/sending/IWebCommand.h"
#include "app/backend/sending/MainSender.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

void IWebCommand::SendAsync() {
    // Throws std::bad_weak_ptr if no shared_ptr owns the command.
    MainSender::Instance().Send(shared_from_this());
}

void IWebCommand::Abort() {
    MainSender::Instance().Abort(*this);
}

bool IWebCommand::IsOfAGuest() const {
    // A user that the command names outranks Sender.
    if (const auto user = OnBehalfOf()) return *user < 1;
    return AuthorizationRequired() && Sender < 0;
}

bool IWebCommand::IsOfAnAbsentUser() const {
    return IsOfAGuest() || (OnBehalfOf() && OnBehalfOf() != MainSender::Instance().Puid);
}

bool IWebCommand::WaitsForSignIn() const {
    const MainSender& sender = MainSender::Instance();
    if (!AuthorizationRequired()) return IsOfAnAbsentUser();
    // With Puid 8, a Sender of 7 waits, but 0 passes.
    return IsOfAnAbsentUser() || !sender.HasToken() || (Sender > 0 && Sender != sender.Puid);
}

std::optional<Url> IWebCommand::Uri() const {
    const std::string address = GetFullUrl();
    if (const Result<Url> url = Url::Parse(address)) return *url;
    LogWarning("[WebCommandBase.Uri] can't create uri from url: " + address);
    return std::nullopt;
}

std::optional<int> IWebCommand::StatusCode() const {
    if (!HttpResponse) return std::nullopt;
    return HttpResponse->status;
}

std::string IWebCommand::ResponseText() const {
    return HttpResponse && !HttpResponse->body.empty() ? HttpResponse->body : "unknown_response_text";
}

void IWebCommand::RaiseError() const {
    if (OnError) OnError();
}

void IWebCommand::RaiseNetworkError() const {
    if (OnNetworkError) OnNetworkError();
}

void IWebCommand::RaiseNetworkError(const std::string& reason) const {
    LogError("[WebCommandBase.RaiseCustomNetworkError] " + TypeName() + " custom network error: " + reason);
    RaiseNetworkError();
}

void Guarded(const IWebCommand& command, const std::function<void()>& step) {
    try {
        step();
    } catch (...) {
        LogFailure(std::current_exception(), "handling " + command.TypeName());
    }
}

}
