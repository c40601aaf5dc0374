#include "webkit/WebKitView.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Clock.h"
#include "engine/flow/Threads.h"
#include "engine/network/Url.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Json.h"
#include "engine/web/DeadWebView.h"
#include "webkit/EmbeddedWindow.h"
#include "webkit/PageProcesses.h"
#include <deque>
#include <webkit2/webkit2.h>

using namespace engine;

namespace webkit {

namespace {

// A message does not say which frame sent it. So pages cannot reach the channel at all: it lies in a script world of its own,
// where a listener in the main frame passes on what that frame says, together with an origin that the page cannot touch.
constexpr char privateWorld[] = "app";
constexpr char originNow[] = "(location.protocol + '//' + location.host)";
constexpr char inThePage[] = "window.{0} = text => void dispatchEvent(new CustomEvent('to-app', {{detail: String(text)}}));";
constexpr char inPrivate[] =
    "addEventListener('to-app', e => webkit.messageHandlers.app.postMessage(({0} + ' ' + e.detail).slice(0, {1})));";

// Cookies know no ports: another program on the page's host would be sent ours. So nothing may go there, by any way.
std::string RulesAgainstOtherPorts(const Url& own) {
    const auto literal = [](const std::string& text) {
        return Replace(Replace(Replace(text, ".", "\\."), "[", "\\["), "]", "\\]");
    };
    const auto rule = [](const std::string& pattern, const char* action) -> Json {
        return Json::Members{{"trigger", Json::Members{{"url-filter", pattern}}}, {"action", Json::Members{{"type", action}}}};
    };
    return Json(Json::List{rule("^[a-z]+://([^/]*@)?" + literal(own.host) + "[:/]", "block"),
                           rule("^" + literal(own.Origin()) + "/", "ignore-previous-rules")})
        .Compact();
}

// What a page may have sent before the app has come to it. One that sends more is ended, or it would fill the app's memory.
constexpr std::size_t mostNews = 10'000, largestNews = 32 << 20, largestMessage = 4 << 20;
constexpr auto timeForNews = std::chrono::milliseconds(4); // in each frame, so that the app draws on

std::string TextOf(const char* text) {
    return text ? text : "";
}

class WebKitView : public WebView {
public:
    std::unique_ptr<EmbeddedWindow> window; // before it is created

    void Created() override;
    void Update() override;
    void Disabled() override { Arrange(); }
    void Destroyed() override;

private:
    void Navigate(const WebRequest& wanted) override;
    void Run(const std::string& script, const std::string& origin) override;
    void Arrange() override;

    void MakePage();
    void OpenChannel();
    void Listen();
    void ShowNoDialogs();
    void ShowNoBubbles();
    Task<> WatchMemory();
    void ShutOtherPortsAndLoad(const Url& own);
    void SetCookiesAndLoad(std::size_t next = 0);
    void LoadFinished();
    void ShowOnceDrawn();
    bool LoadFailed(const GError& error);

    // Calls this lambda, which takes the view and then the signal's own arguments.
    template <class Handler> void On(gpointer source, const char* signal, Handler handler) {
        g_signal_connect_swapped(source, signal, G_CALLBACK(+handler), this);
    }
    // Out of WebKit's calls, and into the engine's frame.
    void Later(std::function<void()> call, std::size_t size = 0);
    void TellNews();
    std::string Address() const { return TextOf(webkit_web_view_get_uri(page)); }
    WebKitUserContentManager* Content() const { return webkit_web_view_get_user_content_manager(page); }

    WebKitWebView* page = nullptr;
    WebRequest request;
    struct News {
        std::function<void()> tell;
        std::size_t size;
    };
    std::deque<News> news;
    std::size_t newsSize = 0; // of all together, in bytes
    bool failed = false, drawn = false;
};

void WebKitView::Created() {
    MakePage();
    OpenChannel();
    Listen();
    ShowNoDialogs();
    ShowNoBubbles();
    WatchMemory();
}

void WebKitView::MakePage() {
    WebKitMemoryPressureSettings* memory = webkit_memory_pressure_settings_new();
    webkit_memory_pressure_settings_set_memory_limit(memory, guint(mostMegabytes));
    webkit_memory_pressure_settings_set_kill_threshold(memory, 1);
    webkit_memory_pressure_settings_set_poll_interval(memory, 2);
    g_autoptr(WebKitWebsiteDataManager) nothingKept = webkit_website_data_manager_new_ephemeral();
    auto* const context = WEBKIT_WEB_CONTEXT(g_object_new(WEBKIT_TYPE_WEB_CONTEXT, "website-data-manager", nothingKept,
                                                          "memory-pressure-settings", memory, nullptr));
    webkit_memory_pressure_settings_free(memory);
    webkit_web_context_set_sandbox_enabled(context, TRUE);
    webkit_website_data_manager_set_network_proxy_settings(webkit_web_context_get_website_data_manager(context),
                                                           WEBKIT_NETWORK_PROXY_MODE_NO_PROXY, nullptr);
    g_signal_connect(context, "download-started",
                     G_CALLBACK(+[](WebKitWebContext*, WebKitDownload* download) { webkit_download_cancel(download); }), nullptr);
    page = WEBKIT_WEB_VIEW(webkit_web_view_new_with_context(context));
    g_object_unref(context);
    webkit_settings_set_enable_page_cache(webkit_web_view_get_settings(page), FALSE);
    const GdkRGBA seeThrough{};
    webkit_web_view_set_background_color(page, &seeThrough);
    window->Hold(GTK_WIDGET(page));
}

void WebKitView::OpenChannel() {
    constexpr auto frames = WEBKIT_USER_CONTENT_INJECT_TOP_FRAME;
    constexpr auto when = WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START;
    const std::string listener = Format(inPrivate, originNow, largestMessage + 1);
    for (WebKitUserScript* script :
         {webkit_user_script_new_for_world(listener.c_str(), frames, when, privateWorld, nullptr, nullptr),
          webkit_user_script_new(Format(inThePage, pageFunction).c_str(), frames, when, nullptr, nullptr)}) {
        webkit_user_content_manager_add_script(Content(), script);
        webkit_user_script_unref(script);
    }
    webkit_user_content_manager_register_script_message_handler_in_world(Content(), "app", privateWorld);
    On(Content(), "script-message-received::app", [](WebKitView* view, WebKitJavascriptResult* result) {
        g_autofree char* sent = jsc_value_to_string(webkit_javascript_result_get_js_value(result));
        const std::string both = TextOf(sent);
        view->Later([view, both] { view->Receive(both.substr(0, both.find(' ')), both.substr(both.find(' ') + 1)); },
                    both.size());
    });
}

void WebKitView::Listen() {
    On(page, "notify::uri",
       [](WebKitView* view) { view->Later([view, url = view->Address()] { view->loadStarted.Raise(url); }); });
    On(page, "load-changed", [](WebKitView* view, WebKitLoadEvent event) {
        if (event == WEBKIT_LOAD_STARTED) view->failed = false;
        if (event == WEBKIT_LOAD_FINISHED && !view->failed) view->LoadFinished();
    });
    On(page, "load-failed",
       [](WebKitView* view, WebKitLoadEvent, char* address, GError* error) -> gboolean {
           // The page's own address does not change for a link that leads nowhere.
           if (address != view->request.url) view->Later([view, url = TextOf(address)] { view->loadStarted.Raise(url); });
           return view->LoadFailed(*error);
       });
    On(page, "web-process-terminated", [](WebKitView* view) { view->Later([view] { view->died.Raise(); }); });
    On(page, "button-press-event", [](WebKitView* view) -> gboolean {
        view->window->TakeKeyboard();
        return FALSE;
    });
}

// What WebKit would show a window of its own for, some of which stop the whole app, is answered with a no. "True" is for: done.
void WebKitView::ShowNoDialogs() {
    for (const char* signal :
         {"context-menu", "show-option-menu", "print", "show-notification", "enter-fullscreen", "leave-fullscreen"})
        On(page, signal, [](WebKitView*) -> gboolean { return TRUE; });
    On(page, "script-dialog", [](WebKitView*, WebKitScriptDialog* dialog) -> gboolean {
        if (webkit_script_dialog_get_dialog_type(dialog) == WEBKIT_SCRIPT_DIALOG_BEFORE_UNLOAD_CONFIRM)
            webkit_script_dialog_confirm_set_confirmed(dialog, TRUE); // the page wants to leave, and asks whether to stay
        return TRUE;
    });
    On(page, "run-file-chooser", [](WebKitView*, WebKitFileChooserRequest* request) -> gboolean {
        webkit_file_chooser_request_cancel(request);
        return TRUE;
    });
    On(page, "run-color-chooser", [](WebKitView*, WebKitColorChooserRequest* request) -> gboolean {
        webkit_color_chooser_request_cancel(request);
        return TRUE;
    });
    On(page, "authenticate", [](WebKitView*, WebKitAuthenticationRequest* request) -> gboolean {
        webkit_authentication_request_authenticate(request, nullptr); // the page gets the 401
        return TRUE;
    });
    On(page, "permission-request", [](WebKitView*, WebKitPermissionRequest* request) -> gboolean {
        webkit_permission_request_deny(request);
        return TRUE;
    });
}

// Suggestions, calendars, complaints about a form and tooltips would lie over what is kept on top, and take its taps.
void WebKitView::ShowNoBubbles() {
    constexpr std::string_view unwanted[] = {"DataListElement", "InputTypeDate", "InputTypeDateTimeLocal",
                                             "InteractiveFormValidation"};
    g_autoptr(WebKitFeatureList) features = webkit_settings_get_all_features();
    for (gsize i = 0; i < webkit_feature_list_get_length(features); ++i) {
        WebKitFeature* feature = webkit_feature_list_get(features, i);
        if (std::ranges::count(unwanted, webkit_feature_get_identifier(feature)))
            webkit_settings_set_feature_enabled(webkit_web_view_get_settings(page), feature, FALSE);
    }
    On(page, "query-tooltip", [](WebKitView* view) -> gboolean {
        g_signal_stop_emission_by_name(view->page, "query-tooltip"); // before WebKit's own answer
        return FALSE;
    });
}

// WebKit's own limit counts only the process in which the page runs, but its blobs lie in that of the network.
Task<> WebKitView::WatchMemory() {
    while (co_await RealSeconds(1)) {
        if (co_await OnWorker(MegabytesOfPages) <= mostMegabytes) continue;
        LogError("the page takes too much memory, and is ended");
        webkit_web_view_terminate_web_process(page);
    }
}

void WebKitView::Update() {
    TellNews();
    Arrange();
}

void WebKitView::Later(std::function<void()> call, std::size_t size) {
    if (news.size() >= mostNews || newsSize + size > largestNews || size > largestMessage) {
        LogError("the page sends more than the app can take, and is ended");
        news.clear();
        newsSize = size = 0;
        g_signal_handlers_disconnect_by_data(Content(), this);
        call = [this] { died.Raise(); };
    }
    news.push_back({std::move(call), size});
    newsSize += size;
}

void WebKitView::TellNews() {
    const auto end = std::chrono::steady_clock::now() + timeForNews;
    for (std::size_t waiting = news.size(); waiting > 0 && Alive() && std::chrono::steady_clock::now() < end; --waiting) {
        const News next = std::move(news.front());
        news.pop_front();
        newsSize -= next.size;
        next.tell();
    }
}

void WebKitView::Destroyed() {
    if (!page) return;
    g_signal_handlers_disconnect_by_data(Content(), this);
    g_signal_handlers_disconnect_by_data(page, this);
    webkit_web_view_terminate_web_process(std::exchange(page, nullptr)); // even one that is caught in a loop
    window.reset();
}

// Until it has drawn something, it would only cover the game with white.
void WebKitView::Arrange() {
    using enum EmbeddedWindow::State;
    if (!window) return;
    window->Arrange(!Visible() || !Running() ? Hidden : drawn ? Shown : Waiting, Margins());
    window->KeepOnTop(onTop && onTop->Running() ? &*onTop : nullptr);
}

void WebKitView::Navigate(const WebRequest& wanted) {
    request = wanted;
    if (!page) return;
    const auto url = Url::Parse(request.url);
    if (url && !request.cookies.empty()) ShutOtherPortsAndLoad(*url);
    else SetCookiesAndLoad();
}

void WebKitView::ShutOtherPortsAndLoad(const Url& own) {
    const auto goOn = [](GObject* store, GAsyncResult* result, gpointer data) {
        const std::unique_ptr<Ref<WebKitView>> held(static_cast<Ref<WebKitView>*>(data));
        const Ref<WebKitView>& view = *held;
        g_autoptr(GError) error = nullptr;
        g_autoptr(WebKitUserContentFilter) filter =
            webkit_user_content_filter_store_save_finish(WEBKIT_USER_CONTENT_FILTER_STORE(store), result, &error);
        if (!view) return;
        if (!filter) return void(view->LoadFailed(*error));
        webkit_user_content_manager_add_filter(view->Content(), filter);
        view->SetCookiesAndLoad();
    };
    const std::string rules = RulesAgainstOtherPorts(own);
    g_autoptr(GBytes) source = g_bytes_new(rules.data(), rules.size());
    g_autoptr(WebKitUserContentFilterStore) store = webkit_user_content_filter_store_new((CacheFolder() / "page-rules").c_str());
    webkit_user_content_filter_store_save(store, "ports", source, nullptr, goOn, new Ref<WebKitView>(this));
}

void WebKitView::SetCookiesAndLoad(std::size_t next) {
    const auto url = Url::Parse(request.url);
    if (!url || next >= request.cookies.size()) {
        g_autoptr(WebKitURIRequest) load = webkit_uri_request_new(request.url.c_str());
        if (SoupMessageHeaders* headers = webkit_uri_request_get_http_headers(load); headers && request.headers.AreWellFormed())
            for (const auto& [name, value] : request.headers) soup_message_headers_append(headers, name.c_str(), value.c_str());
        return webkit_web_view_load_request(page, load);
    }
    const auto& [name, value] = request.cookies[next];
    g_autoptr(SoupCookie) cookie = soup_cookie_new(name.c_str(), value.c_str(), url->host.c_str(), "/", -1);
    soup_cookie_set_http_only(cookie, TRUE);
    soup_cookie_set_same_site_policy(cookie, SOUP_SAME_SITE_POLICY_STRICT);

    struct Rest {
        Ref<WebKitView> view;
        std::size_t next;
        std::shared_ptr<WebKitWebContext> context;
    };
    const auto goOn = [](GObject*, GAsyncResult*, gpointer data) {
        const std::unique_ptr<Rest> rest(static_cast<Rest*>(data));
        if (rest->view) rest->view->SetCookiesAndLoad(rest->next);
    };
    // The cookies' keeper crashes if it outlives its context, and the call holds it until a moment after the callback.
    const auto letGo = [](WebKitWebContext* context) { g_idle_add_once(g_object_unref, context); };
    const std::shared_ptr<WebKitWebContext> context(WEBKIT_WEB_CONTEXT(g_object_ref(webkit_web_view_get_context(page))), letGo);
    webkit_cookie_manager_add_cookie(webkit_web_context_get_cookie_manager(context.get()), cookie, nullptr, goOn,
                                     new Rest{this, next + 1, context});
}

// The page may leave while the script is on its way, so the script itself looks where it has arrived.
void WebKitView::Run(const std::string& script, const std::string& origin) {
    if (!page || OriginOf(Address()) != origin) return;
    const std::string guarded = Format("if ({0} === {1}) {{\n{2}\n}}", originNow, Json(origin).Compact(), script);
    webkit_web_view_evaluate_javascript(page, guarded.data(), std::ssize(guarded), nullptr, nullptr, nullptr, nullptr, nullptr);
}

void WebKitView::LoadFinished() {
    WebKitWebResource* document = webkit_web_view_get_main_resource(page);
    WebKitURIResponse* response = document ? webkit_web_resource_get_response(document) : nullptr;
    const unsigned status = response ? webkit_uri_response_get_status_code(response) : 0;
    if (status >= 400) return Later([this, status] { loadFailed.Raise(Format("HTTP {0}", status)); });
    if (!drawn) ShowOnceDrawn();
    Later([this, url = Address()] { loaded.Raise(url); });
}

// The second frame begins when the first is done.
void WebKitView::ShowOnceDrawn() {
    constexpr char twoFrames[] = "await new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done)))";
    const auto goOn = [](GObject*, GAsyncResult*, gpointer data) {
        const std::unique_ptr<Ref<WebKitView>> view(static_cast<Ref<WebKitView>*>(data));
        if (*view) (*view)->drawn = true;
    };
    webkit_web_view_call_async_javascript_function(page, twoFrames, -1, nullptr, nullptr, nullptr, nullptr, goOn,
                                                   new Ref<WebKitView>(this));
}

bool WebKitView::LoadFailed(const GError& error) {
    failed = true;
    const bool replaced = g_error_matches(&error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED);
    if (!replaced) Later([this, why = TextOf(error.message)] { loadFailed.Raise(why); });
    return true; // what was shown stays, in place of an error page
}

}

// Tried beforehand, since WebKit ends the whole program when its sandbox fails.
bool SandboxWorks() {
    static const bool works = [] {
        int status = 1;
        return g_spawn_command_line_sync("/usr/bin/bwrap --ro-bind / / /bin/true", nullptr, nullptr, &status, nullptr) &&
               status == 0;
    }();
    return works;
}

void InstallWebKit() {
    WebView::SetMaker([](Object& object) -> WebView& {
        auto window = SandboxWorks() ? EmbeddedWindow::Open() : Failure{"the sandbox cannot start on this machine"};
        if (!window) {
            LogError("no page can be shown: " + window.Why());
            return object.Add<DeadWebView>();
        }
        return object.Add<WebKitView>([&](WebKitView& view) { view.window = std::move(*window); });
    });
}

}
