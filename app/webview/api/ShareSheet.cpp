/*
 * Asks in a popup whether to send a text by mail, and gives the choice back as a task. Ask fills
 * the labels and the mail link and returns at once. The two buttons only note an outcome and close
 * the sheet, and Destroyed completes the task with what was noted, so a sheet that goes without a
 * button still ends the wait, with Unknown.
 */
#include "app/webview/api/ShareSheet.h"
#include "app/device/UrlOpener.h"
#include "app/messages/Needed.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/screens/UIManager.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

// So much fits the card. The mail gets all of it.
static std::string Shortened(const std::string& text) {
    constexpr std::size_t most = 200;
    // The count is taken from the whole text: 200 characters stay as they are, while 201 lose the
    // last one and gain the ellipsis.
    return Replace(Substring(text, 0, most), "\n", " ") + (CharacterCount(text) > most ? "…" : "");
}

Task<ShareSheet::Outcome> ShareSheet::Ask(const std::string& title, const std::string& text) {
    ShareSheet& sheet = *Needed(UIManager::Instance).GetOrSpawn<ShareSheet>("ShareSheet");
    sheet.titleLabel->text = title.empty() ? LocalizationUI::GetText("ShareTitle") : title;
    sheet.textLabel->text = Shortened(text);
    sheet.mailLabel->text = LocalizationUI::GetText("ShareByMail");
    sheet.cancelLabel->text = LocalizationUI::Cancel();
    // Encoding keeps an "&" or a line break in the text from ending the body field early.
    sheet.mailLink = "mailto:?subject=" + PercentEncode(title) + "&body=" + PercentEncode(text);
    sheet.Show();
    return sheet.closed;
}

void ShareSheet::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("title", titleLabel);
    list("text", textLabel);
    list("mail", mailLabel);
    list("cancel", cancelLabel);
    list.Operation("SendByMail", [this] { SendByMail(); });
    list.Operation("Cancel", [this] {
        // Once the sheet is closing, the first choice stands, and a second press cannot change it.
        if (!IsClosing()) outcome = {Result::NotShared};
        Close();
    });
}

void ShareSheet::SendByMail() {
    // Shared means that the mail link could be opened, not that a mail was sent.
    if (!IsClosing()) outcome = UrlOpener::Open(mailLink) ? Outcome{Result::Shared, "mail"} : Outcome{Result::NotShared};
    Close();
}

void ShareSheet::Destroyed() {
    closed.Complete(outcome);
}

}
