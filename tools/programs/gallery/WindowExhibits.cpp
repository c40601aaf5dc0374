// The exhibit of the app's windows.
#include "app/accounts/AccountsComponents.h"
#include "app/loop/GlobalModel.h"
#include "app/onboarding/Localizer.h"
#include "app/onboarding/OnboardingComponents.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "app/onboarding/windows/WindowProviders.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/windows/UIWindowManager.h"
#include "engine/scene/Components.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "tools/programs/gallery/Showcase.h"

using namespace engine;
using namespace app;

namespace gallery {

// A button for every window, and one over them that closes them all.
class WindowShow : public Showcase {
public:
    void Settings(SettingList& list) override {
        // The base class has settings of its own, which would stay unread without this call.
        Showcase::Settings(list);
        list("closeButton", closeButton);
        list.Operation("CloseAll", [this] {
            Windows().CloseAllPopups();
            Windows().CloseAllWindows();
            // The button hides itself again, since nothing is left to close; Show brings it back
            // with the next window.
            closeButton->SetActive(false);
        });
    }

    void Started() override {
        // The providers are added before any button is offered, because Show asks the window
        // manager for windows by their type alone.
        Windows().AddProvider(object->Add<LintaroWindowProvider>());
        Windows().AddProvider(object->Add<OnboardingWindowProvider>());
        // The gate behind the help button is opened through Show as well, so it gets the same
        // language, localizer and closing handlers as when its own button is pressed.
        Offer("Splash", [this] { Show<SplashWindow>()->ShowHelpButtonAfterDelay(5, [this] { Show<ParentControlPopup>(); }); });
        Offer("Welcome", [this] { Show<StartWindow>(); });
        // This one is made from a template and added to the object itself. It doesn't pass through
        // Show, so it neither applies the chosen language nor brings up the close button.
        Offer("Sign-in", [this] { object->Add(GetScope().LoadTemplate("FakeAuthWindow")); });
        Offer("Signing in", [this] { Show<LoginWaitWindow>(); });
        Offer("Birth date", [this] { Show<BirthDateWindow>()->Configure({.Enabled = true, .MinAge = 2, .MaxAge = 9}); });
        Offer("Failure", [this] { Fail(*Show<OnboardingFailWindow>(), FailReason::Offline); });
        Offer("Failure popup", [this] { Fail(*Show<PaywallFailWindow>(), FailReason::CatalogConfigFetchFailed); });
        Offer("Device limit", [this] { Show<DeviceLimitWindow>(); });
        Offer("Update", [this] { Show<ForceUpdateWindow>(); });
        Offer("Gate", [this] { Show<ParentControlPopup>(); });
        Offer("Account", [this] { Show<AccountPopup>()->Populate({.UserName = "Anna", .UserEmail = "anna@gravik.example"}); });
        Offer("No internet", [this] { Show<NoInternetPopup>(); });
    }

private:
    static UIWindowManager& Windows() { return *GlobalSettingsProvider::Instance->UiWindowManager(); }

    // Opens a window of the given type and returns it, so that the caller can fill it in or
    // subscribe to more of its events. The language and the localizer are set before the window is
    // shown. They are set anew on each call, so a switch of language counts from the next window
    // on.
    template <class T> Ref<T> Show() {
        global.SetLanguage(language);
        Windows().SetLocalizer(std::make_shared<Localizer>(global));
        closeButton->SetActive(true);
        const Ref<T> window = Windows().Show<T>();
        const auto close = [window] { Windows().ClosePopup(window); };
        // Not every window type has these events, so the checks are made at compile time and the
        // subscription is left out where the member doesn't exist. CloseClicked closes popups
        // only; a full window stays until the button over them is pressed. Success closes either
        // kind.
        if constexpr (requires { window->CloseClicked; })
            if (window->IsPopup()) window->CloseClicked.Subscribe(*this, close);
        if constexpr (requires { window->Success; }) window->Success.Subscribe(*this, close);
        return window;
    }

    // Serves the failure window and the failure popup alike, as both can be passed as an
    // OnboardingFailWindow. The reason is given after the window is shown, and the two buttons
    // lead on to further windows through Show.
    void Fail(OnboardingFailWindow& window, FailReason reason) {
        window.Initialize(reason);
        window.LoginClicked.Subscribe(*this, [this] { Show<LoginWaitWindow>(); });
        window.HelpClicked.Subscribe(*this, [this] { Show<ParentControlPopup>(); });
    }

    Ref<Object> closeButton;
    // The localizers are built on this model, so it is a member and lasts as long as the exhibit.
    GlobalModel global;
};

void AddWindowExhibits(Components& components) {
    AddAccountsComponents(components);
    AddOnboardingComponents(components);
    components.Add<WindowShow>();
}

}
