// Signing in and out.
#include "app/accounts/MiroskManager.h"
#include "app/messages/PageHost.h"
#include "app/webview/api/PageRoute.h"
#include "engine/web/WebView.h"

using namespace engine;
using namespace app::page_api;

namespace app {

namespace {

// In seconds, in place of a route's default of three. The first is the largest signed 32-bit
// number, about 68 years, so the parent's typing does not run into a 408 in practice.
constexpr double whileTheParentTypes = 2147483647, whileTheServiceAnswers = 25;

MiroskManager& Accounts() {
    return Needed(MiroskManager::Instance);
}

Task<LoginResult> AskTheParent() {
    // Must be a named variable: it lasts until the end of this coroutine, through the sign-in and
    // the handling of its result.
    const auto aside = WebView::StepAside();
    const LoginResult result = co_await Accounts().AuthAsync();
    if (result.Success) Accounts().HandleReceivedTokenWithNotification(result.Token.value_or(LoginResult::AuthToken{}).Value);
    else Accounts().HandleAuthError(result.Error.value_or(""));
    co_return result;
}

// A page may ask again and again. The parent is asked once at a time, and a no holds for the whole visit.
Task<LoginResult> AskTheParentOnce() {
    // Both are static because they must outlast a single request: they remember the last question
    // and the visit in which it was asked.
    static Task<LoginResult> latest;
    static Ref<Object> askedIn;
    const Ref<Object> visit = Visit();
    // A no is a task that ended properly with an answer lacking Success. One that ended by an
    // exception is not a no and may be asked again.
    const bool saidNo = latest.Succeeded() && !latest.Answer().Success;
    // Asks anew without a visit, in a new visit, or when the last question is over and was not a
    // no. A second request while the parent types shares the open question, and one after a no
    // gets the same no. The exchange also records the current visit, so it must run before the
    // last test.
    if (!visit || std::exchange(askedIn, visit) != visit || (latest.Done() && !saidNo)) latest = AskTheParent();
    return latest;
}

Task<Response> HandleMiroskAuthClient(Request) {
    const LoginResult result = co_await AskTheParentOnce();
    const LoginResult::AuthToken token = result.Token.value_or(LoginResult::AuthToken{});
    // A declined sign-in is still a normal answer with Success false, and only a throw gives a
    // 400. ErrorCodes is null, not an empty list, when there are none.
    const Json answer = Json::Members{{"Success", result.Success},
                                      {"MiroskToken", token.Value},
                                      {"ExpiresIn", token.ExpiresIn},
                                      {"Error", result.Error},
                                      {"ErrorCodes", result.ErrorCodes.empty() ? Json() : ToJson(result.ErrorCodes)}};
    co_return RespondJson(answer.Compact());
}

Response HandleMiroskAuthServer(const Request& request) {
    // Called only for its throw: a body that is no object or a flag that is no boolean ends in the
    // refusal, while the rest get "Deprecated".
    Body(request).Flag("create_default_child");
    return Deprecated(request);
}

// Pages know a success by its "Deprecated". The manager has stored the token by then.
Task<Response> HandleMiroskAuthAutologin(Request request) {
    const LoginResult result = co_await Accounts().TryAutoLoginComplex();
    // Both branches answer 400, so only the text tells them apart.
    co_return result.Success ? Deprecated(request) : Respond400(result.Error.value_or(""));
}

Task<Response> HandleMiroskLogoutServer(Request) {
    const LogoutResult result = co_await Accounts().LogoutAsync();
    // Returns before the experiments are forgotten, so a failed sign-out leaves them in place.
    if (!result.SignedOut()) co_return Respond400(result.Error.value_or(""));
    PageHost::Current().ForgetExperiments();
    co_return RespondJson(R"({"Success":true,"Error":""})");
}

// Unlike the refusals made by Logged, this one writes nothing to the log.
Response LogoutFailed(const Request&, const std::string& why) {
    return Respond400("exception caught", "exception=" + why);
}

Response HandleMiroskClearAccounts(const Request&) {
    Accounts().ClearAccounts();
    return RespondOk();
}

}

PageRoutes SignInRoutes() {
    // InFront wraps only the route that asks the parent, so it is refused while play time is over
    // and the others still work. Routes without a refusal answer 500 if they throw.
    return {
        {"/mirosk/auth/client", InFront(HandleMiroskAuthClient), Named("HandleMiroskAuthClient"), whileTheParentTypes},
        {"/mirosk/auth/server", HandleMiroskAuthServer, Named("HandleMiroskAuthServer"), whileTheServiceAnswers},
        {"/mirosk/auth/autologin", HandleMiroskAuthAutologin, Named("HandleMiroskAuthAutologin"), whileTheServiceAnswers},
        {"/mirosk/logout", HandleMiroskLogoutServer, LogoutFailed, whileTheServiceAnswers},
        {"/mirosk/clearAccounts", HandleMiroskClearAccounts},
        {"/mirosk/device/detach", Deprecated},
        {"/mirosk/device/all", Deprecated},
        {"/restore-password", Deprecated},
    };
}

}
