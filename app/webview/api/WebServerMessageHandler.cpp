/*
 * Finds the route for a page's request and turns whatever happens into one answer. Handle looks up
 * the path and then the method, AnswerInTime sets the route against its time limit, and Answer
 * runs the handler and turns a throw into the route's refusal or a 500. The coroutines keep a
 * pointer to their route, which holds because the table is static and does not change once built.
 */
#include "app/webview/api/WebServerMessageHandler.h"
#include "app/content/ProtocolUrlResolver.h"
#include "app/webview/api/PageRoute.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app::WebServerMessageHandler {

namespace {

// A multimap, because one key may stand several times with different methods. Routes with an equal
// key keep the order in which they were added, and Handle takes the first that fits, so one
// without a method would hide those after it.
const std::multimap<std::string, PageRoute>& Handlers() {
    static const auto all = [] {
        std::multimap<std::string, PageRoute> byKey;
        for (const auto subject : {UserRoutes, SignInRoutes, PreferenceRoutes, SoundRoutes, AppRoutes, DeviceRoutes,
                                   AnalyticsRoutes, MetaRoutes, DifficultyRoutes})
            for (const PageRoute& route : subject()) byKey.emplace(route.key, route);
        return byKey;
    }();
    return all;
}

Task<Response> Answer(const PageRoute* route, Request request) {
    try {
        // The call itself stands inside the try, so a handler that throws before its first wait is
        // caught like one that throws later.
        co_return co_await route->handler.call(request);
    } catch (const std::exception& failure) {
        if (route->refusal) co_return route->refusal(request, failure.what());
        DebugTarv::LogError(DebugTag::Client, "[WebServerMessageHandler.Handle] " + request.path + " failed: " + failure.what());
    } catch (const TaskEnded&) { // what it waited for was ended, as by a restart
    }
    co_return ResponseHelper::Respond(500, "Internal Server Error");
}

Task<Response> AnswerInTime(const PageRoute* route, Request request) {
    const Task<Response> answer = Answer(route, request);
    if (!answer.Done()) co_await FirstOf(Unowned(), answer, Seconds(route->seconds));
    // The answer is looked at before the clock is blamed, so one that is there when the wait ends
    // still counts.
    if (answer.Done()) co_return answer.Answer();
    DebugTarv::LogError(DebugTag::Client, "[WebServerMessageHandler.Handle] Timeout handle request " + route->key);
    co_return ResponseHelper::Respond(408, "RequestTimeout.", request.path + " RequestTimeout.");
}

}

Task<Response> Handle(Request request) {
    // "/msg/user/me" becomes "/user/me", the form in which the tables hold their keys. The method
    // is trimmed and put in capitals to match theirs, so " put" finds "PUT".
    const std::string key = ProtocolUrlResolver::trimUntilInclusive(request.path, "/msg"), method = ToUpper(Trim(request.method));
    const auto [first, end] = Handlers().equal_range(key);
    if (first == end) {
        DebugTarv::LogError(DebugTag::Client, "[WebServerMessageHandler.Handle] Can't handle request " + key);
        return Ready(ResponseHelper::RespondNoRoute(request));
    }
    // Never the body: headers and saved values can hold tokens.
    DebugTarv::Log(DebugTag::Client, "[WebServerMessageHandler.Handle] Handle request " + key + " " + request.method);
    // An unknown path has been answered above. Coming through this loop means that the path is
    // known but not with this method, hence the 501.
    for (const auto& [_, route] : std::ranges::subrange(first, end))
        if (route.method.empty() || route.method == method) return AnswerInTime(&route, std::move(request));
    DebugTarv::LogError(DebugTag::Client,
                        "[WebServerMessageHandler.Handle] Can't handle request method " + method + " of " + key);
    return Ready(ResponseHelper::Respond(501, "Not Implemented", request.method + " not handled."));
}

std::set<std::string> RouteKeys() {
    std::set<std::string> keys;
    // The set folds repeated keys, so "/user/child" with its four methods is listed once.
    for (const auto& [key, route] : Handlers()) keys.insert(key);
    return keys;
}

}
