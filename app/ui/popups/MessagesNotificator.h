// What the app tells a parent by itself. The texts must be loaded by then.
#pragma once
#include <string>

namespace app::MessagesNotificator {

// At the start, if the device has little room left.
void WarnOfLowStorage(int freeMemoryLimitMb);
// If the back end took the parent's sign-in back.
void AskToSignInAgain();
// An address that nothing opens can still be typed elsewhere, or copied.
void ShowUnopenedLink(const std::string& url);

}
