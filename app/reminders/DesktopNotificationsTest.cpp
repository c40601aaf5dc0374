/*
 * Runs ShowOnDesktop against a private session bus on which the test itself plays the notification
 * service. A filter on the test's connection answers each Notify call and at once sends the
 * signals that a user's actions would cause. The title of the notification decides whether a click
 * on it is among them.
 */
#include "app/data/testing/TestDataFolder.h"
#include "app/reminders/NotificationCenter.h"
#include "engine/TestScene.h"
#include <gio/gio.h>
#include <gtest/gtest.h>

using namespace engine;
using namespace app;

namespace {

constexpr char service[] = "org.freedesktop.Notifications";

// Takes over the caller's reference to the message; sending does not consume it, so it is released
// here.
void Send(GDBusConnection* bus, GDBusMessage* message, GVariant* values) {
    g_dbus_message_set_body(message, values);
    g_dbus_connection_send_message(bus, message, G_DBUS_SEND_MESSAGE_FLAGS_NONE, nullptr, nullptr);
    g_object_unref(message);
}

// A parent who clicks another program's bubble, then ours if it says "Click", and closes it.
GDBusMessage* Serve(GDBusConnection* bus, GDBusMessage* message, gboolean, gpointer) {
    // A filter that returns the message lets it travel on; returning null, as below, swallows it.
    if (g_strcmp0(g_dbus_message_get_member(message), "Notify") != 0) return message;
    const auto tell = [&](const char* signal, GVariant* values) {
        Send(bus, g_dbus_message_new_signal("/org/freedesktop/Notifications", service, signal), values);
    };
    const char* title = "";
    // Child 3 of the call is the title, after program name, replaced id and icon. "&s" borrows the
    // text from the message, which is therefore released last.
    g_variant_get_child(g_dbus_message_get_body(message), 3, "&s", &title);
    Send(bus, g_dbus_message_new_method_reply(message), g_variant_new("(u)", 7));
    // The answer gave our bubble the id 7, so this click with id 6 must be ignored.
    tell("ActionInvoked", g_variant_new("(us)", 6, "default"));
    if (g_str_equal(title, "Click")) tell("ActionInvoked", g_variant_new("(us)", 7, "default"));
    tell("NotificationClosed", g_variant_new("(uu)", 7, 2));
    g_object_unref(message);
    return nullptr;
}

// A session bus of its own, with that service on it.
struct TestDesktop {
    TestDesktop() {
        // This also points the session address at the new bus, so it must come before any
        // connection is made.
        g_test_dbus_up(session);
        bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
        // The filter is in place before the name is taken, so no call can arrive unanswered.
        g_dbus_connection_add_filter(bus, Serve, nullptr, nullptr);
        g_variant_unref(g_dbus_connection_call_sync(bus, "org.freedesktop.DBus", "/", "org.freedesktop.DBus", "RequestName",
                                                    g_variant_new("(su)", service, 0), nullptr, G_DBUS_CALL_FLAGS_NONE, -1,
                                                    nullptr, nullptr));
    }
    ~TestDesktop() {
        // Our reference goes first, because stopping the bus waits for the shared connection to be
        // destroyed.
        g_object_unref(bus);
        g_test_dbus_down(session);
        g_object_unref(session);
    }
    GTestDBus* const session = g_test_dbus_new(G_TEST_DBUS_NONE);
    GDBusConnection* bus;
};

}

TEST(DesktopNotifications, AClickOnItsOwnBubbleOpensTheApp) {
    const TestDesktop desktop;
    const TestDataFolder folder;
    TestScene app;
    NotificationCenter center;
    std::vector<std::string> opened;
    center.Opened.Subscribe(center, [&] { opened.push_back(center.LastIntentData.value()); });
    for (const char* title : {"Click", "Dismiss"}) {
        const Task<> bubble = ShowOnDesktop(center, {.Title = title, .IntentData = title});
        ASSERT_TRUE(app.WaitUntil([&] { return bubble.Done(); }));
    }
    // "Dismiss" gets the foreign click and its own closing, and neither may raise Opened.
    EXPECT_EQ(opened, std::vector<std::string>{"Click"});
}
