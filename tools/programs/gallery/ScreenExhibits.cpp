// The exhibits of the app's screens, and of the controls that go on them.
#include "app/texts/LocalizationSystem.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/UIComponents.h"
#include "app/ui/forms/ChildInterestsHelper.h"
#include "app/ui/forms/UICalendar.h"
#include "app/ui/forms/UIDropList.h"
#include "app/ui/forms/Validator.h"
#include "app/ui/gate/ParentControlScreen.h"
#include "app/ui/popups/CommonButtonsController.h"
#include "app/ui/popups/MessagesNotificator.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/screens/TutorialScreen.h"
#include "app/ui/screens/UIManager.h"
#include "app/ui/start/StartScreen.h"
#include "app/ui/video/VideoPlayback.h"
#include "app/ui/win/CongratulateMessageScreen.h"
#include "app/ui/win/ContentCommonUI.h"
#include "app/ui/windows/ActivitySpinner.h"
#include "app/ui/windows/WindowUtilities.h"
#include "app/ui/world/HorizontalScrollList.h"
#include "app/ui/world/Viewport.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "tools/programs/gallery/Showcase.h"

using namespace engine;
using namespace app;

namespace gallery {

// A button for every screen of the app.
class ScreenShow : public Showcase {
public:
    void Settings(SettingList& list) override {
        Showcase::Settings(list);
        list("startScreen", startScreen)("player", player)("reward", reward);
    }

    void Created() override {
        // The base finds the object that holds the buttons, and Offer adds to it, so this must
        // come before the first offer.
        Showcase::Created();
        OfferPopups();
        OfferShows();
    }

private:
    static UIManager& Screens() { return *UIManager::Instance; }

    void OfferPopups() {
        Offer("Message", [] { Say(LocalizationUI::MemoryWarning()); });
        Offer("One button", [] {
            const auto popup = Screens().Spawn<UIPopupOneButton>(ScreenNames::OneButton);
            popup->Init(LocalizationUI::ReconnectPopupText(), LocalizationUI::ReconnectPopupButton(), {});
            popup->Show();
        });
        Offer("Unopened link", [] { MessagesNotificator::ShowUnopenedLink("https://gravik.example/privacy"); });
        Offer("Consent", [] {
            const auto popup = Screens().Spawn<UIPopupDataProcessingConsent>(ScreenNames::Consent);
            popup->SetOkButtonDelegate([popup] { popup->Close(); });
            // A pressed link is not opened. AskParent puts the gate in front, and a right answer
            // shows what the link passed on as a message.
            popup->LinkPress = AskParent;
            popup->Show();
        });
        Offer("Update", [] { Screens().SpawnScreen(ScreenNames::Update)->Show(); });
        Offer("Gate", [] { AskParent("Welcome!"); });
        Offer("Rating", [this] { object->Get<RateAppController>().ShowRateAppScreen(); });
        Offer("Waiting", [this] {
            Screens().ShowWaitingScreen(1);
            CallAfter(*this, 2.5f, [] { Screens().HideWaitingScreen(1); });
        });
        Offer("Bubble", [this] { CloseAfter(1.2f, Screens().SpawnScreen(ScreenNames::LoadingBubble))->Show(); });
    }

    void OfferShows() {
        Offer("Back button", [this] { back.TryCreateButtonsScreen(); });
        Offer("Hint", [this] { Hint(); });
        Offer("Win", [] { GlobalSettingsProvider::Instance->UiManager()->Congratulate(); });
        Offer("Reward", [this] { GlobalSettingsProvider::Instance->UiManager()->Congratulate(reward); });
        Offer("Win as screen", [this] { WinAsScreen(); });
        Offer("Start screen", [this] { Start(); });
        // The clip must be among the resources, as value() demands a result.
        Offer("Video", [this] { object->Add(player).Watch(GetScope().resources.Find("screens/clip", {".webm"}).value()); });
        // The curtain is lifted by a timer one second after it begins to fall, whether or not the
        // first fade is over by then.
        Offer("Curtain", [this] {
            UIScreenFader::Instance->FadeIn();
            CallAfter(*this, 1, [] { UIScreenFader::Instance->FadeOut(); });
        });
    }

    static void Say(const std::string& text) {
        // GetOrSpawn, where the popups above use Spawn, lets a message that is already open take
        // the new text, so that messages do not pile up.
        const auto message = Screens().GetOrSpawn<UIMessageWindowScreen>(ScreenNames::Message);
        message->InitScreen(text, false);
        message->Show();
    }

    static void AskParent(const std::string& behindTheGate) {
        const auto gate = Screens().Spawn<ParentControlScreen>(ScreenNames::ParentControl);
        // The text is captured by value, because the answer comes after this call has returned and
        // its argument may be gone. A wrong answer does nothing here.
        gate->Answer = [behindTheGate](bool right) {
            if (right) Say(behindTheGate);
        };
        gate->Show();
    }

    // Gives the screen back so that it can be shown in the same expression. The seconds count from
    // this call and not from Show, and the delayed call is registered on the screen itself, not on
    // the exhibit.
    template <class T> Ref<T> CloseAfter(float seconds, Ref<T> screen) {
        CallAfter(*screen, seconds, [screen] { screen->Close(); });
        return screen;
    }

    void Hint() {
        const auto tutorial = CloseAfter(3, Screens().Spawn<TutorialScreen>(ScreenNames::Tutorial));
        tutorial->Show(TutorialUiType::Tap);
        // The child is asked for only after Show has been told which kind of tutorial to use. The
        // cast is to a reference, so a child of another type throws std::bad_cast instead of
        // giving null.
        auto& finger = dynamic_cast<TutorialUiTap&>(*tutorial->GetChildScreen());
        // The finger points at the button made by the "Win" offer: Offer names each button by its
        // title, so renaming that one means changing this line too.
        finger.SetAdditionalSettings(buttons->At("Win"), false);
        finger.DoAction(true);
    }

    Task<> WinAsScreen() {
        // The close is set for 4 seconds and Hide is called after about 3.5, which leaves the
        // screen half a second to go away in.
        const auto screen = CloseAfter(4, Screens().Spawn<CongratulateMessageScreen>(ScreenNames::Congratulation));
        screen->InitScreen(reward);
        screen->Show();
        co_await Seconds(3.5f);
        screen->Hide();
    }

    Task<> Start() {
        const Ref<StartScreen> screen = object->Add(startScreen);
        // The language is the one last chosen with the base's operations. The counter is started
        // only when the wait for Show is over.
        co_await screen->Show(true, language, true);
        screen->InitRateAppButton();
        screen->StartUpdateCounter();
        co_await Seconds(7);
        screen->UpdateCounter(1);
        // The counter is animated towards the value it was given, so the screen stays until the
        // flag says that it has arrived. Capturing by reference is enough, as the local lives in
        // the coroutine's frame during the wait.
        co_await Until([&] { return screen->IsCounterAnimatedToMaxValue; });
        screen->Hide();
        co_await Seconds(0.5f);
        screen->object->Destroy();
    }

    Template<StartScreen> startScreen;
    Template<VideoPlayback> player;
    Sprite reward;
    // The callback uses the very member that it helps to construct. That holds as long as the
    // controller keeps it for later and does not call it while being built.
    CommonButtonsController back{[this] { back.CloseButtonsScreen(); }};
};

// A date on wheels with its check, a drop list, pages and a spinner.
class FormShow : public Component {
public:
    void Settings(SettingList& list) override {
        list("calendar", calendar)("verdict", verdict)("interests", interests)("title", title)("ring", ring);
    }

    void Started() override {
        // The texts are loaded before the interests are localized below. This class is no
        // Showcase, so no base has loaded a language for it.
        LocalizationSystem::LoadExistingText(Language::Eng);
        calendar->Set(DateTime::Now().AddYears(-5));
        calendar->OnValueChanged.Subscribe(*this, &FormShow::Check);
        // The date was set before the subscription, so the first verdict has to be asked for here.
        Check();
        interests->Init(0, ChildInterestsHelper::GetLocalizationInterest({"Drawing", "Animals", "Music"}));
        // Reads the title and writes it back painted, so it should run once only: a second pass
        // would paint the markup of the first.
        title->text = RichTextGradient::Paint({"#F0694F", "#8C2F52", "#128A88"}, title->text);
        spinner.emplace(ring, Color::Hex(0x1FB5B0));
    }

    void Update() override {
        if (spinner) spinner->Update(); // what the file lacks may have kept it from starting
    }

private:
    void Check() {
        const Result<> checked = Validator::CheckBirthDate(calendar->SelectedDate());
        // A date that passes is written out, 7 March 2019 as "07.03.2019"; one that fails gives
        // way to the reason.
        verdict->text = checked ? calendar->SelectedDate().ToString("dd.MM.yyyy") : checked.Why();
    }

    Ref<UICalendar> calendar;
    Ref<UIDropList> interests;
    Ref<Label> verdict, title;
    Ref<Element> ring;
    std::optional<ActivitySpinner> spinner;
};

// Thirty cards in a strip, shown by a handful of objects.
class StripShow : public Component {
public:
    void Settings(SettingList& list) override { list("strip", strip)("card", card)("faces", faces); }
    void Started() override { Fill(); }

private:
    Task<> Fill() {
        // The strip gets the same camera that the viewport is fitted to, so it is laid out only
        // when the fitting is done.
        co_await object->Get<Viewport>().AdjustDimensioins(Camera::Main());
        strip->Initialize({.camera = Camera::Main(),
                           .defaultScrollIndex = 1,
                           .itemCount = 30,
                           .itemTemplate = card,
                           .itemDistance = 6.2f,
                           .configureItem = [this](Object& item, int index) { Configure(item, index); },
                           .onItemTap = [](Object& item) { item.PunchRotation(14, 0.5f); }});
    }

    // One object shows several cards in turn, so whatever differs between cards must be set here
    // each time, or it would keep the look of the card before. With three faces, index 7 takes
    // face 1 and the number 8. The list of faces must not be empty.
    void Configure(Object& item, int index) const {
        item.FindBelow<SpriteRenderer>()->sprite = faces[index % faces.size()];
        item.FindBelow<Text>()->text = ToText(index + 1);
    }

    Ref<HorizontalScrollList> strip;
    Template<> card;
    std::vector<Sprite> faces;
};

void AddScreenExhibits(Components& components) {
    // The exhibits spawn the app's own screens and controls, so those components are registered
    // along with the three from here.
    AddUIComponents(components);
    AddVideoComponents(components);
    components.Add<ScreenShow, FormShow, StripShow>();
}

}
