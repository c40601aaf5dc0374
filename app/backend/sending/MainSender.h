// Where every command finds the back end's host, the token and the proxy that sends it. The back-end service fills it.
#pragma once
#include "app/backend/sending/AuthToken.h"
#include "app/backend/sending/IProxy.h"

namespace app {

class MainSender {
public:
    static MainSender& Instance();

    std::string ApiHost;   // without a closing slash
    std::int64_t Puid = 0; // who is signed in; nobody below 1

    void Initialize(std::string apiHost, IProxy& newProxy);
    // Forgets host, user, token and proxy.
    void Reset() { *this = {}; }

    // Without a proxy the command gets a network error.
    void Send(const SharedCommand& command) const;
    void Abort(const IWebCommand& command) const;
    void CancelAllCommands() const;
    void ForgetAllCommands() const;

    void SetAuthToken(AuthToken newToken) { token = std::move(newToken); }
    const AuthToken& GetAuthToken() const { return token; }
    // An empty value counts.
    bool HasToken() const { return token.Value.has_value(); }

private:
    IProxy* proxy = nullptr;
    AuthToken token;
};

}
