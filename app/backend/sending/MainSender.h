// Where every command finds the back end's host, the token and the proxy that sends it. The back-end service fills it.
#pragma once
#include "app/backend/sending/AuthToken.h"
#include "app/backend/sending/IProxy.h"

namespace app {

class MainSender {
public:
    static MainSender& Instance();

    std::string ApiHost; // without a closing slash

    void Initialize(std::string apiHost, IProxy& newProxy);
    // Forgets host, token and proxy.
    void Reset() { *this = {}; }

    // Without a proxy the command gets a network error.
    void Send(const SharedCommand& command) const;
    void Abort(const IWebCommand& command) const;
    void CancelAllCommands() const;

    void SetAuthToken(AuthToken newToken) { token = std::move(newToken); }
    const AuthToken& GetAuthToken() const { return token; }
    // An empty value counts.
    bool HasToken() const { return token.Value.has_value(); }

private:
    IProxy* proxy = nullptr;
    AuthToken token;
};

}
