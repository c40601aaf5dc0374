// One line of the page API's tables, and what their handlers share. A handler gives its answer, or throws to be refused.
#pragma once
#include "app/messages/Needed.h"
#include "app/webserver/Response.h"
#include "engine/flow/Task.h"
#include "engine/scene/Object.h"
#include "engine/storage/JsonRecord.h"

namespace app {

struct PageRoute {
    // One that answers at once, or a task.
    struct Handler {
        Handler(Response (*plain)(const Request&))
            : call([plain](const Request& asked) { return engine::Ready(plain(asked)); }) {}
        Handler(engine::Task<Response> (*task)(Request)) : call(task) {}
        std::function<engine::Task<Response>(const Request&)> call;
    };
    // The answer when the handler has thrown. Without one it is 500.
    using Refusal = std::function<Response(const Request&, const std::string& why)>;

    std::string key;
    Handler handler;
    Refusal refusal;
    double seconds = 3; // of the app's clock
    std::string method; // empty for any
};
using PageRoutes = std::vector<PageRoute>;

PageRoutes UserRoutes(), SignInRoutes(), PreferenceRoutes(), SoundRoutes(), AppRoutes(), DeviceRoutes(), AnalyticsRoutes(),
    MetaRoutes(), DifficultyRoutes();

namespace page_api {

using ResponseHelper::RespondJson;
using ResponseHelper::RespondOk;

Response Respond400(std::string reason, std::string body);
// With this text as reason and body.
Response Respond400(const std::string& both);
Response Deprecated(const Request&);
Response DoNothing(const Request&);

// These log the failure under the handler's name, and answer 400 with it as the reason. The body is the path and then:
// this suffix; " Error on [name]"; the request's own body.
PageRoute::Refusal Logged(std::string name, std::string suffix);
PageRoute::Refusal Named(const std::string& name);
PageRoute::Refusal Echoed(const std::string& name);

// For what appears in front of a person, over the page: it is refused while the end of play time covers that.
PageRoute::Handler InFront(PageRoute::Handler handler);

// What shows the page. It is the same for as long as the child stays with pages, even if a game starts itself anew.
engine::Ref<engine::Object> Visit();

// A request's JSON object. What is none, and a member that is missing or of the wrong kind, throws.
class Body {
public:
    explicit Body(const Request& request);

    bool Has(std::string_view name) const { return json.FindExact(name); }
    const engine::Json& Value(std::string_view name) const;
    template <class T> T Read(std::string_view name) const { return Require(engine::FromJson<T>(Value(name))); }
    bool Flag(std::string_view name) const { return Has(name) && Read<bool>(name); }
    // A text as it is, null as the empty text, anything else as its JSON.
    std::string Text(std::string_view name) const;
    std::optional<std::string> TextIfThere(std::string_view name) const;
    std::string TextOrEmpty(std::string_view name) const { return TextIfThere(name).value_or(""); }

    const engine::Json json;
};

}

}
