/*
 * Fills in the waiting windows step by step: the spinner when elements are registered, the logo at
 * the start, the help button after a delay.
 */
#include "app/onboarding/windows/SplashWindow.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void WaitingWindow::Settings(SettingList& list) {
    UIWindowBase::Settings(list);
    list("logoAnimation", logoAnimation);
}

void WaitingWindow::RegisterElements() {
    spinner.emplace(RegisterElement("Spinner"), Color::Hex(0x39FF7B));
}

void WaitingWindow::Started() {
    if (const auto place = RegisterElement<Object>("Bunny"); place && logoAnimation) place->Add(logoAnimation);
}

void WaitingWindow::Update() {
    if (spinner) spinner->Update();
}

Task<> SplashWindow::ShowHelpButtonAfterDelay(float seconds, std::function<void()> helpCallback) {
    co_await Seconds(seconds);
    // The button gets its callback before it is displayed, and a template without "Help" is passed
    // over.
    if (const auto help = RegisterVisualElement("Help", std::move(helpCallback))) help->style.display = true;
}

}
