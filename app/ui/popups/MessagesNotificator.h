// Warns a parent at the start if the device has little room left.
#pragma once

namespace app::MessagesNotificator {

// The texts must be loaded by now.
void WarnOfLowStorage(int freeMemoryLimitMb);

}
