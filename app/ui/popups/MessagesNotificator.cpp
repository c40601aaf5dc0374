#include "app/ui/popups/MessagesNotificator.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/ScreenNames.h"
#include "app/ui/screens/UIManager.h"
#include "common/files/SystemUtils.h"

namespace app::MessagesNotificator {

void WarnOfLowStorage(int freeMemoryLimitMb) {
    if (common::Memory::AvailableSpaceInMb() >= freeMemoryLimitMb) return;
    const std::string text = LocalizationUI::MemoryWarning();
    const auto message = UIManager::Instance->GetOrSpawn<UIMessageWindowScreen>(ScreenNames::Message);
    if (message->Text() == text) return;
    message->InitScreen(text, false);
    message->Show(-1);
}

}
