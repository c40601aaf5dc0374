/*
 * Ties the buttons and links of the simple notice windows to their events, by the names that the
 * elements have in the templates. What follows a tap is up to whoever subscribes.
 */
#include "app/onboarding/windows/NoticeWindows.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"

namespace app {

void StartWindow::RegisterElements() {
    RegisterButton("StartButton", [this] { StartClicked.Raise(); });
    RegisterElementWithHyperlinks("Policy");
}

void ForceUpdateWindow::RegisterElements() {
    RegisterButton("Update", [this] { UpdateClicked.Raise(); });
    RegisterVisualElement("HelpL", [this] { HelpClicked.Raise(); });
}

void DeviceLimitWindow::RegisterElements() {
    RegisterButton("TryAgainButton", [this] { TryAgainClicked.Raise(); });
    RegisterButton("Games", [this] { GamesClicked.Raise(); });
    RegisterVisualElement("HelpL", [this] { HelpClicked.Raise(); });
}

void DeviceLimitWindow::Started() {
    // Asked once, at the start, so GamesClicked needs its subscriber before then.
    UIDocument().Named("Games").style.display = GamesClicked.HasSubscribers();
}

void NoInternetPopup::RegisterElements() {
    SlidingPopup::RegisterElements();
    CloseBy("CloseButton");
    RegisterElementWithHyperlinks("WriteToUs");
}

void NoInternetPopup::LocalizeElements() {
    SlidingPopup::LocalizeElements();
    std::string& text = UIDocument().Named("WriteToUs").GetLabel().text;
    // The base call comes first because it puts in the translation, whose placeholder the address
    // then fills.
    text = engine::Format(text, LocalizeAndReplaceExpressions("urls.help_email"));
}

}
