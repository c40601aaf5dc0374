/*
 * Gives the route tables their shared answers, their refusals and their way of reading a request
 * body. A handler that cannot go on throws, and the dispatcher then calls the route's refusal, for
 * which Logged does the work while Named and Echoed choose the suffix. Body parses once, and its
 * reads of a member go through Value, so a missing one throws in a single place.
 */
#include "app/webview/api/PageRoute.h"
#include "app/accounts/timer/TimerInitializer.h"
#include "common/log/DebugTarv.h"
#include "engine/web/WebView.h"

using namespace engine;
using namespace common;

namespace app::page_api {

Response Respond400(std::string reason, std::string body) {
    return ResponseHelper::Respond(400, std::move(reason), std::move(body));
}

Response Respond400(const std::string& both) {
    return Respond400(both, both);
}

Response Deprecated(const Request&) {
    return Respond400("Deprecated");
}

Response DoNothing(const Request&) {
    return RespondOk();
}

PageRoute::Refusal Logged(std::string name, std::string suffix) {
    // Name and suffix are captured by copy, because the refusal lives on in the route table long
    // after this call.
    return [=](const Request& request, const std::string& why) {
        DebugTarv::LogErrorFormat(DebugTag::Client,
                                  "[WebServerMessageHandler.{0}] Exception on handle request:{1}. Exception: {2}", name,
                                  request.path, why);
        return Respond400(why, request.path + suffix);
    };
}

PageRoute::Refusal Named(const std::string& name) {
    return Logged(name, " Error on [" + name + "]");
}

PageRoute::Refusal Echoed(const std::string& name) {
    // The suffix holds the request's own body, so Logged is built anew at each failure, not once
    // with the table.
    return [=](const Request& request, const std::string& why) {
        return Logged(name, " Error on parse " + request.body)(request, why);
    };
}

PageRoute::Handler InFront(PageRoute::Handler handler) {
    handler.call = [call = std::move(handler.call)](const Request& asked) {
        // Checked at each request, not when the table is built. The throw comes before the wrapped
        // handler starts and ends in the route's refusal.
        if (TimerInitializer::PlayIsOver()) throw Exception("play time is over");
        return call(asked);
    };
    return handler;
}

Ref<Object> Visit() {
    const Ref<WebView> page = AllScenes().FindBelow<WebView>();
    // Null when no page view is found, so callers must allow for having no visit.
    return page ? page->object->Parent() : nullptr;
}

// Not the parser's own words: they quote the text, and go to the log.
Body::Body(const Request& request) : json(Json::Parse(request.body).Or({})) {
    // A body that parses but is a list, such as [1], is refused here too.
    if (!json.IsObject()) throw ArgumentException("The body is not a JSON object");
}

// The reference points into this Body, so it must not outlive it.
const Json& Body::Value(std::string_view name) const {
    if (!Has(name)) throw ArgumentNullException(std::string(name));
    return *json.FindExact(name);
}

std::string Body::Text(std::string_view name) const {
    const Json& value = Value(name);
    return value.IsObject() || value.IsList() ? value.Indented() : value.Plain();
}

std::optional<std::string> Body::TextIfThere(std::string_view name) const {
    // A member that is there but null gives an empty text, not nullopt. Only a missing one gives
    // nullopt.
    return Has(name) ? std::optional(Text(name)) : std::nullopt;
}

}
