// One request to the back end, as the sending side sees it. Commands are made with std::make_shared, on the main thread.
#pragma once
#include "engine/network/Http.h"
#include "engine/network/Url.h"

namespace engine {
class JsonMembers;
}

namespace app {

// Strong commands go to the blocking queue, weak ones to the other.
NAMED_ENUM(SyncInfluenceType, Strong, Weak);

class IWebCommand : public std::enable_shared_from_this<IWebCommand> {
public:
    virtual ~IWebCommand() = default;

    // A command that stays queued after a network error may report several of them, and its answer after those.
    std::function<void()> OnError, OnNetworkError;
    // Of the latest exchange that brought one.
    std::optional<engine::HttpResponse> HttpResponse;
    // Who was signed in when it was sent; below 0 a guest. It goes out under no token of another user. An early version has not
    // stored whose a command is: that is 0, and goes out under the next token that comes.
    std::int64_t Sender = 0;

    // Returns at once; the outcome comes through the callbacks, and a local answer even before this returns.
    void SendAsync();
    // Cancels the exchange in flight, which then counts as a network error.
    void Abort();

    virtual std::string Method() const = 0;
    virtual std::string GetFullUrl() const = 0;
    virtual engine::HttpHeaders Headers() const { return {}; }
    virtual std::string GetBody() const { return {}; }
    virtual bool NeedToClampLog() const { return false; }
    virtual app::SyncInfluenceType SyncInfluenceType() const { return app::SyncInfluenceType::Strong; }
    virtual bool AuthorizationRequired() const { return false; }
    // Whose data it carries or asks for, if it says so. It goes out only while that user is signed in.
    virtual std::optional<std::int64_t> OnBehalfOf() const { return std::nullopt; }
    // What it is about: a write goes out before all later commands about the same thing, and holds up no others.
    virtual std::string Subject() const { return GetFullUrl(); }
    // Whether the latest answer says what it should. A login page of some hotel comes with status 200.
    virtual bool IsAnswered() const { return true; }
    virtual bool CanSend() const { return true; }
    // For a write that would replace what another device has written: the read that goes ahead of it, at every try anew.
    virtual std::shared_ptr<IWebCommand> Look() const { return nullptr; }
    // What a stored queue keeps of this command.
    virtual void Describe(engine::JsonMembers&) {}

    // The class's simple name, for logs and statistics.
    std::string TypeName() const { return engine::NameOf(typeid(*this)); }
    bool IsRead() const { return Method() == "GET"; }
    // Then it has no place on the server.
    bool IsOfAGuest() const;
    bool IsOfAnAbsentUser() const;
    // For a token, or for its user.
    bool WaitsForSignIn() const;
    // None if the command is of another kind.
    template <class Kind> const Kind* As() const { return dynamic_cast<const Kind*>(this); }
    std::optional<engine::Url> Uri() const;
    std::optional<int> StatusCode() const;
    // For logs and analytics: the response's body, or "unknown_response_text".
    std::string ResponseText() const;

    // With the server's answer, or with the text of one that was stored.
    virtual void RaiseSuccess() = 0;
    virtual void RaiseSuccess(const std::optional<std::string>& localResponse) = 0;
    void RaiseError() const;
    void RaiseNetworkError() const;
    void RaiseNetworkError(const std::string& reason) const;
};

using SharedCommand = std::shared_ptr<IWebCommand>;

// A command whose copies in a stored queue may be merged.
class ICollapsible {
public:
    virtual ~ICollapsible() = default;
    // Commands with equal keys are candidates.
    virtual std::string CollapseKey() const = 0;
    // True if this command has absorbed the later one, which is then dropped.
    virtual bool TryCollapse(const ICollapsible& later) = 0;
};

// Watches every exchange. Each HandleSend is followed by exactly one of the other three.
class IResponseHandler {
public:
    virtual ~IResponseHandler() = default;
    virtual void HandleSend(const IWebCommand& command) = 0;
    virtual void HandleSuccess(const IWebCommand& command) = 0;
    virtual void HandleNetworkError(const IWebCommand& command) = 0;
    virtual void HandleHttpError(const IWebCommand& command) = 0;
};

// Applies the server's verdict to the app's state.
class IResponseApplier {
public:
    virtual ~IResponseApplier() = default;
    virtual void ApplySuccess(const IWebCommand& command) = 0;
    virtual void ApplyError(const IWebCommand& command) = 0;
};

// Runs a step that others supply (a callback, a handler, storage). Its failure is logged, and the command goes on its way.
void Guarded(const IWebCommand& command, const std::function<void()>& step);

}
