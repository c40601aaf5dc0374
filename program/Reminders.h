// Reminders call the family back while the app is closed, so the desktop's session keeps them then: in timers of its own
// (systemd), which start this program with --remind and are lost when the session ends.
#pragma once
#include <string>

namespace app {
class NotificationCenter;
}

namespace program {

void HandToSession(const app::NotificationCenter& reminders, const std::string& devserver);
void TakeFromSession();

// Shows what is due, without a window, until it is closed or clicked. Answers the key of what was clicked, or nothing.
std::string Remind();

}
