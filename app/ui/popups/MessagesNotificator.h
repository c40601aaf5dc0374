// What the app tells a parent by itself. The texts must be loaded by then.
#pragma once
#include <string>

namespace app::MessagesNotificator {

// At the start, if the device has little room left.
void WarnOfLowStorage(int freeMemoryLimitMb);
// An address that nothing opens can still be typed elsewhere, or copied.
void ShowUnopenedLink(const std::string& url);

}
