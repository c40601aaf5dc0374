/*
 * Serves as the base of exhibits that are a page of buttons, each showing one thing. Created finds
 * the buttons' parent and loads the texts, so a derived class calls it before its first Offer.
 * Language and orientation are changed by operations that a scene calls by name.
 */
#include "tools/programs/gallery/Showcase.h"
#include "app/texts/LocalizationSystem.h"
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/screens/UIManager.h"
#include "app/ui/start/LoadingSceneAnimationsController.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace app;

namespace gallery {

void Showcase::Settings(SettingList& list) {
    list.Operation("Russian", [this] { Speak(Language::Rus); }).Operation("English", [this] { Speak(Language::Eng); });
    list.Operation("Turn", [] {
        const bool lies = DeviceScreenHelper::IsHorizontalOrientation();
        UIManager::Instance->RotateScreen(lies ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft, {}, true);
    });
}

void Showcase::Created() {
    buttons = object->At("Host/Page/Buttons");
    Speak(language);
}

void Showcase::Speak(Language chosen) {
    // The controller's language is static, so it is changed together with this exhibit's own.
    language = LoadingSceneAnimationsController::startLanguage = chosen;
    LocalizationSystem::LoadExistingText(language);
}

void Showcase::Offer(const std::string& title, std::function<void()> show) {
    Object& made = buttons->Add(GetScope().LoadTemplate("screens/Offer"));
    // The title is also the object's name, by which other code can find the button.
    made.name = made.Get<Label>().text = title;
    made.Get<Button>().clicked.Subscribe(*this, std::move(show));
}

}
