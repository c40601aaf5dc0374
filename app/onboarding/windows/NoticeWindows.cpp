#include "app/onboarding/windows/NoticeWindows.h"
#include "engine/base/Strings.h"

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
    RegisterVisualElement("HelpL", [this] { HelpClicked.Raise(); });
}

void NoInternetPopup::RegisterElements() {
    SlidingPopup::RegisterElements();
    CloseBy("CloseButton");
    RegisterElementWithHyperlinks("WriteToUs");
}

void NoInternetPopup::OfferToWriteTo(const std::string& address) {
    UIDocument().Named("WriteToUs").SetText(engine::Format(LocalizeAndReplaceExpressions("write_to_us"), address));
}

}
