/*
 * Shows a notification through the desktop's D-Bus service and waits to learn whether it was
 * clicked or closed. Connecting and sending block, so they run on a worker; after that the task
 * polls the bubble's own main context for signals. A click stores the intent data in the center
 * and raises its event.
 */
#include "app/reminders/NotificationCenter.h"
#include "engine/base/Log.h"
#include "engine/base/Result.h"
#include "engine/flow/Clock.h"
#include "engine/flow/Threads.h"
#include <gio/gio.h>

using namespace engine;

namespace app {

namespace {

constexpr char service[] = "org.freedesktop.Notifications", servicePath[] = "/org/freedesktop/Notifications";

// It has a connection of its own, since the service may tell only the sender what became of it.
class Bubble {
public:
    Bubble() = default;
    Bubble(const Bubble&) = delete;
    ~Bubble();

    // Blocks until the service has answered.
    Result<> Show(const Notification& notification);
    void TakeNews();
    bool clicked = false, closed = false;

private:
    bool Connect(GError** error);
    bool Notify(const Notification& notification, GError** error);
    void Hear(std::string_view signal, GVariant* values);

    // Signals queue up in this context until TakeNews runs it, so Hear is not called behind the
    // task's back.
    GMainContext* const news = g_main_context_new();
    GDBusConnection* bus = nullptr;
    guint id = 0, subscription = 0;
};

Bubble::~Bubble() {
    if (bus) {
        g_dbus_connection_signal_unsubscribe(bus, subscription);
        g_object_unref(bus);
    }
    TakeNews(); // the library cleans up through it
    g_main_context_unref(news);
}

Result<> Bubble::Show(const Notification& notification) {
    g_autoptr(GError) error = nullptr;
    // GLib delivers a subscription's signals to the context that was the thread's default when
    // subscribing. Without this push they would go elsewhere and TakeNews would find nothing.
    g_main_context_push_thread_default(news);
    const bool shown = Connect(&error) && Notify(notification, &error);
    g_main_context_pop_thread_default(news);
    return shown ? Result<>{} : Failure{error->message};
}

bool Bubble::Connect(GError** error) {
    constexpr auto asClient =
        GDBusConnectionFlags(G_DBUS_CONNECTION_FLAGS_AUTHENTICATION_CLIENT | G_DBUS_CONNECTION_FLAGS_MESSAGE_BUS_CONNECTION);
    g_autofree char* address = g_dbus_address_get_for_bus_sync(G_BUS_TYPE_SESSION, nullptr, error);
    if (address) bus = g_dbus_connection_new_for_address_sync(address, asClient, nullptr, nullptr, error);
    if (!bus) return false;
    const auto hear = [](GDBusConnection*, const char*, const char*, const char*, const char* signal, GVariant* values,
                         gpointer self) { static_cast<Bubble*>(self)->Hear(signal, values); };
    // Subscribing comes before Notify, so that a quick click is not missed. Its signal waits in
    // the context until the id is known.
    subscription = g_dbus_connection_signal_subscribe(bus, service, service, nullptr, servicePath, nullptr,
                                                      G_DBUS_SIGNAL_FLAGS_NONE, hear, this, nullptr);
    return true;
}

bool Bubble::Notify(const Notification& notification, GError** error) {
    constexpr int patienceInMilliseconds = 3000, usualTime = -1;
    constexpr const char* clickOnTheBubble[] = {"default", "Gravik", nullptr};
    // D-Bus strings must be valid UTF-8, so broken bytes are replaced first.
    g_autofree char* title = g_utf8_make_valid(notification.Title.c_str(), -1);
    g_autofree char* text = g_utf8_make_valid(notification.Text.c_str(), -1);
    g_autofree char* body = g_markup_escape_text(text, -1); // a page may have written it, and the desktop reads tags

    // The 0 asks for a new bubble instead of replacing one, and the null stands for an empty set
    // of hints. The call takes over this floating value, so nobody frees it here.
    GVariant* call = g_variant_new("(susss^asa{sv}i)", "Gravik", 0u, "", title, body, clickOnTheBubble, nullptr, usualTime);
    g_autoptr(GVariant) answer =
        g_dbus_connection_call_sync(bus, service, servicePath, service, "Notify", call, G_VARIANT_TYPE("(u)"),
                                    G_DBUS_CALL_FLAGS_NONE, patienceInMilliseconds, nullptr, error);
    if (answer) g_variant_get(answer, "(u)", &id);
    return answer;
}

void Bubble::TakeNews() {
    // Passing false means not to wait: this handles what is queued and returns.
    while (g_main_context_iteration(news, false)) {
    }
}

void Bubble::Hear(std::string_view signal, GVariant* values) {
    // Both signals start with the bubble's id as a "u"; the check keeps the read below from
    // meeting another type.
    if (!std::string_view(g_variant_get_type_string(values)).starts_with("(u")) return;
    guint about = 0;
    g_variant_get_child(values, 0, "u", &about);
    // The service reports on other bubbles too, hence the comparison of ids. A flag once set stays
    // set, so a click is still known after the close that follows it.
    clicked |= about == id && signal == "ActionInvoked";
    closed |= about == id && signal == "NotificationClosed";
}

}

Task<> ShowOnDesktop(NotificationCenter& center, Notification notification) {
    const auto bubble = std::make_shared<Bubble>();
    const Result<> shown = co_await OnWorker([bubble, notification] { return bubble->Show(notification); });
    if (!shown) co_return LogWarning("[NotificationCenter.ShowOnDesktop] not shown: " + shown.Why());
    while (!bubble->clicked && !bubble->closed) {
        co_await RealSeconds(0.2);
        bubble->TakeNews();
    }
    if (!bubble->clicked) co_return;
    // Set before the event, since listeners read it from there. The center is held by reference
    // across the waits and must outlive the task.
    center.LastIntentData = notification.IntentData;
    center.Opened.Raise();
}

}
