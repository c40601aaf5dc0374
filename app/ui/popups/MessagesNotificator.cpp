/*
 * Fills the app's message screen, or for a link a popup with a copy button, and shows it.
 * UIManager::Instance must exist before anything is told.
 */
#include "app/ui/popups/MessagesNotificator.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/ScreenNames.h"
#include "app/ui/screens/UIManager.h"
#include "common/files/SystemUtils.h"
#include "engine/device/Clipboard.h"
#include "engine/network/Url.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace app::MessagesNotificator {

static void Tell(const std::string& text) {
    const auto message = UIManager::Instance->GetOrSpawn<UIMessageWindowScreen>(ScreenNames::Message);
    // The same message, still on show, keeps its running time instead of starting over.
    if (message->Text() == text) return;
    message->InitScreen(text, false);
    // -1 keeps the screen's own time.
    message->Show(-1);
}

void WarnOfLowStorage(int freeMemoryLimitMb) {
    if (common::Memory::AvailableSpaceInMb() < freeMemoryLimitMb) Tell(LocalizationUI::MemoryWarning());
}

void AskToSignInAgain() {
    Tell(LocalizationUI::AuthorizationError());
}

void ShowUnopenedLink(const std::string& url) {
    const auto parsed = Url::ParseAny(url);
    // For a mail link only the bare address is shown and copied, with %40 turned into @.
    const std::string address = parsed && parsed->scheme == "mailto" ? PercentDecode(parsed->path) : url;
    const auto popup = UIManager::Instance->GetOrSpawn<UIPopupOneButton>(ScreenNames::UnopenedLink);
    popup->Init(LocalizationUI::LinkNotOpened() + "\n\n<b>" + address + "</b>", LocalizationUI::CopyLink(),
                [address] { Engine::Current().Get<Clipboard>().Copy(address); });
    popup->Show();
}

}
