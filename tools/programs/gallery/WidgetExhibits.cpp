// What the exhibits of the shared widgets do by themselves, and when they are touched.
#include "common/CommonComponents.h"
#include "common/services/ILocalizer.h"
#include "common/services/ISoundPlayer.h"
#include "common/services/LocalizationProvider.h"
#include "common/widgets/ErrorPopup.h"
#include "common/widgets/FadableText.h"
#include "common/widgets/HintPointer.h"
#include "common/widgets/IRaycastBlocker.h"
#include "common/widgets/InfoPanelView.h"
#include "common/widgets/ResourcesPopupProvider.h"
#include "common/widgets/SpriteGlow.h"
#include "common/widgets/TweenBehaviour.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"

using namespace common;
using namespace engine;

namespace gallery {

namespace {

// Colours the one button of a row that has this name.
void MarkChosen(const Object& row, const std::string& name) {
    // Every button is painted anew, so the earlier choice loses its colour. A name that no button
    // has leaves the whole row cream.
    for (Object* button : row.Children()) button->Get<Panel>().fill = button->name == name ? palette::yellow : palette::cream;
}

class PopupTexts : public ILocalizer {
public:
    PopupTexts(std::shared_ptr<const JsonFile> keyset, std::string language)
        : keyset(std::move(keyset)), language(std::move(language)) {}

    // Searches the items one by one and takes the singular form in the chosen language. An unknown
    // key comes back as it is, so a missing text can be seen on the popup.
    std::string Localize(const std::string& key) override {
        for (const Json& item : (*keyset->json)["items"].Items())
            if (item["name"].AsText() == key) return item["translations"][language]["payload"]["singular_form"].AsText();
        return key;
    }

private:
    std::shared_ptr<const JsonFile> keyset;
    std::string language;
};

// Plays the packaged voice lines of the app, without its sound system.
class PopupVoice : public ISoundPlayer {
public:
    PopupVoice(AudioSource& source, std::string language) : source(source), language(std::move(language)) {}

    // The language is a folder in the clip's path, so the same id gives the Russian or the English
    // line. All lines go through one source, and the caller gets the clip's length. The other two
    // arguments have no effect here.
    float PlaySoundById(const std::string& id, const std::string&, bool) override {
        source->Play(AudioClip::Load(source->GetScope().resources, "sounds-storage-voice/" + language + "/" + id));
        return source->clip.Length();
    }
    void AddModuleSounds(const std::string&) override {}
    // There is nothing to load ahead, since each clip is loaded when it is played, so the task is
    // finished at once.
    Task<> PreloadModuleSounds(std::string) override { return Ready(); }

private:
    Ref<AudioSource> source;
    std::string language;
};

class ShownAnalytics : public IAnalyticsDelegate {
public:
    explicit ShownAnalytics(Label& label) : label(label) {}

    void LogEvent(const std::string& eventName, const EventParameters& parameters) override {
        // Each event replaces the one before it. Only the parameters' values are shown and not
        // their names, so an event "closed" with the value "offline" reads "closed · offline".
        label->text = "<b>" + eventName + "</b>";
        for (const auto& [name, value] : parameters) label->text += " · " + value.Plain();
    }

private:
    Ref<Label> label;
};

}

// Squashes when it is tapped.
class Squishy : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("times", times); }

    bool Pressed(Touch&) override {
        object->Get<TweenBehaviour>().Squash(times);
        return true;
    }

private:
    int times = 1;
};

// Flies to its seat, rides a while and comes home, again and again. A tap sends it on at once.
class Passenger : public Component, public Touchable {
public:
    void Settings(SettingList& list) override {
        list("seat", seat);
        list("picture", picture);
        list("firstWait", firstWait);
    }

    void Started() override { Commute(firstWait); }

    bool Pressed(Touch&) override {
        // The running commute has to end first, or two loops would flip the same flag and pull the
        // passenger both ways. The flag itself is kept, so the new loop goes on with the opposite
        // leg: a tap on the seat sends the passenger home, a tap at home sends it off.
        EndWaitingTasks();
        Commute(0);
        return true;
    }

private:
    // The flag is flipped before it is read, so the first leg is a ride. The wait comes once,
    // before the loop, which lets passengers with different values set off one after another.
    Task<> Commute(float wait) {
        co_await Seconds(wait);
        while (true) {
            away = !away;
            if (away) co_await Ride();
            else co_await Rest();
        }
    }

    Task<> Ride() {
        // A point with the passenger's own x, 300 of its parent's units over the seat. The scale
        // keeps the height in proportion to the page: at a world scale of 0.5 it is 150 in world
        // units.
        const Vector overBoth = {object->WorldPosition().x, seat->WorldPosition().y + 300 * object->Parent()->WorldScale().y};
        picture->Scale(0.72f);
        co_await object->Get<TweenBehaviour>().GoTo(overBoth, *seat, {.squashOnStart = true});
        // The given duration of 7 is a second longer than the wait of 6 below, so it doesn't run
        // out before Rest takes the passenger home.
        object->Get<TweenBehaviour>().StickTo(*seat, {.withTargetDuration = 7});
        co_await Seconds(6);
    }

    Task<> Rest() {
        // Undoes the 0.72 of Ride, so the picture has its full size again for the way home.
        picture->Scale(1);
        co_await object->Get<TweenBehaviour>().ResetPosition(0.6f);
        co_await object->Get<TweenBehaviour>().Squash();
        co_await Seconds(3);
    }

    Ref<Object> seat;
    Ref<TweenBehaviour> picture;
    float firstWait = 0;

    bool away = false;
};

// Goes through the finger's gestures until a button chooses one. A tap on the target sends the finger away for a moment.
class HintShow : public Component {
public:
    void Settings(SettingList& list) override {
        list("pointer", pointer);
        list("target", target);
        list("buttons", buttons);
        list("caption", caption);
        list("captions", captions);
    }

    void Started() override {
        // The buttons must be named after the hint modes, because the name is turned into the mode
        // without a check. Each handler holds its own copy of the name.
        for (Object* button : buttons->Children())
            button->Get<Button>().clicked.Subscribe(*this, [this, name = button->name] { Choose(*FromName<HintMode>(name)); });
        target->clicked.Subscribe(*this, &HintShow::Pause);
        Tour();
    }

private:
    // Shows five modes for 4 seconds each, so a round takes 20 seconds. It has no end of its own;
    // Choose and Pause stop it by ending the waiting tasks.
    Task<> Tour() {
        while (true)
            for (HintMode next : {HintMode::Tap, HintMode::Swipe, HintMode::Scroll_X, HintMode::Scroll_Y, HintMode::Idle}) {
                Show(next);
                co_await Seconds(4);
            }
    }

    void Choose(HintMode chosen) {
        // Ends the tour for good, as nothing starts it again, and also a pause that is still
        // waiting, which would otherwise call Show once more.
        EndWaitingTasks();
        Show(chosen);
    }

    Task<> Pause() {
        // This must come before the pause's own wait, or it would end that too. A second tap
        // within the 1.5 seconds ends the first pause here and begins a new one, so the finger
        // comes back once.
        EndWaitingTasks();
        pointer->Hide();
        caption->SetText("Well done!");
        co_await Seconds(1.5f);
        // Returns to the mode that was showing before the tap. The tour doesn't go on after a
        // pause.
        Show(mode);
    }

    // The one place where the mode changes, so the pointer, the caption and the coloured button
    // stay in step. The captions in the settings must be keyed by the modes' names, since a name
    // without an entry gives an empty text.
    void Show(HintMode shown) {
        mode = shown;
        pointer->Show({.target = target->object->At("Spot"), .mode = mode, .asChild = false});
        caption->SetText(captions[NameOf(mode)]);
        MarkChosen(*buttons, NameOf(mode));
    }

    Ref<HintPointer> pointer;
    Ref<Button> target;
    Ref<Object> buttons;
    Ref<CrossfadeTextGroup> caption;
    std::map<std::string, std::string> captions;

    HintMode mode = HintMode::Tap;
};

// Hosts the popups as the catalog does, in either language, and shows what they tell analytics and games.
class PopupShow : public Component {
public:
    void Settings(SettingList& list) override {
        list("holder", holder);
        list("languages", languages);
        list("events", events);
        list("blocked", blocked);
        // The three operations use the provider without a check, so they may only be called once
        // Speak has made it, which Started does first.
        list.Operation("Offline", [this] { PopupExtensions::Show<OfflinePopup>(*provider); });
        list.Operation("Issue", [this] { PopupExtensions::Show<SomeIssuePopup>(*provider); });
        list.Operation("Game", [this] { PopupExtensions::Show<IssueWithAddressablesGamePopup>(*provider); });
    }

    void Started() override {
        for (Object* button : languages->Children())
            button->Get<Button>().clicked.Subscribe(*this, [this, language = button->name] { Speak(language); });
        // Makes the provider that the next line relies on: the call to "Offline" shows the first
        // popup through it.
        Speak("ru");
        object->Call("Offline");
    }

    void Update() override { blocked->text = IRaycastBlocker::Any() ? "Games ignore touches" : "Games take touches"; }

private:
    // A popup takes its texts once, so another language needs new ones.
    void Speak(const std::string& language) {
        const auto keyset = GetScope().resources.Load<JsonFile>("CommonPopups/keyset");
        // The localizer is set for the whole program and not for one popup, so it must be in place
        // before the next popup is shown.
        LocalizationProvider::Setup(std::make_shared<PopupTexts>(keyset, language), LogError);
        holder->DestroyChildren();
        // The old popups are destroyed above before this replaces the provider that showed them.
        // The new one gets a voice in the same language as the texts.
        provider.emplace("CommonPopups", *holder, std::make_shared<PopupVoice>(object->Get<AudioSource>(), language),
                         std::make_shared<ShownAnalytics>(*events));
        MarkChosen(*languages, language);
    }

    Ref<Object> holder, languages;
    Ref<Label> events, blocked;

    std::optional<ResourcesPopupProvider> provider;
};

// Its glow swells and sinks; a tap switches it.
class Lantern : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("seconds", seconds); }

    void Started() override {
        auto& glow = object->Get<SpriteGlow>();
        // Swings between the glow's own size and 55% of it: 20 goes down to 11 and back. It
        // repeats for ever, so it is started once and needs no Update.
        Animate(glow, glow.bloorSize, glow.bloorSize * 0.55f, seconds, Ease::InOutSine).PingPong().Times(forEver);
    }

    bool Pressed(Touch&) override {
        // Only the visibility is switched; the animation of the size is left running, so the glow
        // comes back in mid-swing.
        object->Get<SpriteGlow>().show = !object->Get<SpriteGlow>().show;
        object->Get<TweenBehaviour>().Squash();
        return true;
    }

private:
    float seconds = 1;
};

// The least game that needs an info panel: each button wins a tour or costs a life, and at either end it starts anew.
class ScoreShow : public Component {
public:
    void Settings(SettingList& list) override {
        list("layout", layout);
        list("player", player);
        // The first argument is the lives lost and the second the tours won, so each button
        // changes one count and passes 0 for the other.
        list.Operation("Win", [this] { Play(0, 1); });
        list.Operation("Lose", [this] { Play(1, 0); });
    }

    void Started() override { Begin(); }

private:
    static constexpr int allLives = 3, allTours = 5;

    void Begin() {
        // A new round gets a new panel, so the old one must go first or both would be on the page.
        // On the first round there is none yet.
        if (panel) panel->object->Destroy();
        lives = allLives;
        tours = 0;
        panel = object->Add(layout);
        panel->Init(allLives, allTours);
        panel->Show();
    }

    // A round ends with the third loss or the fifth win, whichever comes first.
    bool Over() const { return lives == 0 || tours == allTours; }

    Task<> Play(int livesLost, int toursWon) {
        // Ignores presses during the 2 seconds after the end of a round. Otherwise the counts
        // would pass their limits, and each press would bring another restart.
        if (Over()) co_return;
        lives -= livesLost;
        tours += toursWon;
        panel->OnCountLivesChanged(lives);
        panel->OnProgressChanged(tours);
        player->PlayThenLoop(toursWon ? "joy" : "refuse", "idle");
        // Asked again because this very press may have ended the round. With one life left, a loss
        // brings lives to 0, the panel and the player show it, and only then does the wait for the
        // new round begin.
        if (!Over()) co_return;
        co_await Seconds(2);
        Begin();
    }

    Template<InfoPanelView> layout;
    Ref<Figure> player;

    Ref<InfoPanelView> panel;
    int lives = 0, tours = 0;
};

void AddWidgetExhibits(Components& components) {
    AddCommonComponents(components);
    components.Add<Squishy, Passenger, HintShow, PopupShow, Lantern, ScoreShow>();
}

}
