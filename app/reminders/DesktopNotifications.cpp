#include "app/reminders/NotificationCenter.h"
#include "engine/base/Log.h"
#include "engine/flow/Threads.h"
#include <gio/gio.h>

namespace app {

static void Notify(const Notification& notification) {
    constexpr char service[] = "org.freedesktop.Notifications";
    constexpr int patienceInMilliseconds = 3000, usualTime = -1;
    g_autofree char* title = g_utf8_make_valid(notification.Title.c_str(), -1);
    g_autofree char* text = g_utf8_make_valid(notification.Text.c_str(), -1);
    g_autofree char* body = g_markup_escape_text(text, -1); // a page may have written it, and the desktop reads tags

    g_autoptr(GError) error = nullptr;
    g_autoptr(GDBusConnection) bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &error);
    if (bus) {
        GVariant* call = g_variant_new("(susssasa{sv}i)", "Gravik", 0u, "", title, body, nullptr, nullptr, usualTime);
        GVariant* answer = g_dbus_connection_call_sync(bus, service, "/org/freedesktop/Notifications", service, "Notify", call,
                                                       nullptr, G_DBUS_CALL_FLAGS_NONE, patienceInMilliseconds, nullptr, &error);
        if (answer) g_variant_unref(answer);
    }
    if (error) engine::LogWarning(std::string("[NotificationCenter.ShowOnDesktop] not shown: ") + error->message);
}

void ShowOnDesktop(const Notification& notification) {
    engine::StartOnWorker([notification] { Notify(notification); });
}

}
