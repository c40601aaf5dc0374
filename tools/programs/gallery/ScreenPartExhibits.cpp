// The exhibit of what screens can be made of, where none of the app's own uses it yet.
#include "app/ui/controls/SlidingScrollRect.h"
#include "app/ui/screens/ShowHideComponents.h"
#include "app/ui/screens/UIManagerBase.h"
#include "app/ui/win/ContentCommonUI.h"
#include "app/ui/windows/DisposableUIAnimation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextField.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "tools/programs/gallery/Showcase.h"

using namespace app;
using namespace engine;

namespace gallery {

class ScreenPartShow : public Showcase {
public:
    void Settings(SettingList& list) override {
        Showcase::Settings(list);
        list("slots", slots)("plainWin", plainWin)("reward", reward);
    }

    void Created() override {
        Showcase::Created();
        Offer("From the left", [this] { Slide(0); });
        Offer("From the right", [this] { Slide(1); });
        for (const char* name : {"Flash", "Story", "Keyboard", "Portrait"})
            Offer(name, [this, name] { slots->SpawnScreen(name)->Show(); });
        Offer("Plain win", [this] { plainWin->Congratulate(); });
        Offer("Plain reward", [this] { plainWin->Congratulate(reward); });
    }

private:
    void Slide(int side) const { slots->SpawnScreen("Slide")->object->Get<ShowHideLeanTweenMoveExtendedComponent>().Show(side); }

    Ref<UISpawnSlotManager> slots;
    Ref<ContentCommonUI> plainWin;
    Sprite reward;
};

// For the buttons that glide to a list's ends.
class Gliding : public Component {
    void Settings(SettingList& list) override {
        list.Operation("Top", [this] { ScrollRectExtensions::ScrollToTopSmoothly(object->Get<ScrollView>(), 0.5f); });
        list.Operation("Bottom", [this] { ScrollRectExtensions::ScrollToBottomSmoothly(object->Get<ScrollView>(), 0.5f); });
    }
};

// Takes the place of an on-screen keyboard, which a desktop lacks, while any field is edited.
class PretendKeyboard : public Component {
    void Update() override {
        const auto fields = FindAllInScene<TextField>();
        const bool typing = std::ranges::any_of(fields, [](const Ref<TextField>& field) { return field->Editing(); });
        object->At("Keys")->SetActive(typing);
        Cover(typing ? 0.45f : 0);
    }
    void Disabled() override { Cover(0); }

    static void Cover(float share) { Engine::Current().Get<Display>().keyboardHeight = share * Engine::Current().screenSize.y; }
};

// A screen with a picture of something that moves elsewhere, and that is taken down after it.
class PortraitScreen : public BaseScreen {
    void Settings(SettingList& list) override {
        BaseScreen::Settings(list);
        list("studio", studio)("frame", frame);
    }
    void Show() override {
        BaseScreen::Show();
        animation = GetScope().AddScene(studio)->Get<DisposableUIAnimation>();
        frame->sprite = animation->Picture();
    }
    void OnAnimationHideBegin(UIScreenBase& screen) override {
        animation->Dispose();
        BaseScreen::OnAnimationHideBegin(screen);
    }

    std::string studio;
    Ref<Image> frame;
    Ref<DisposableUIAnimation> animation;
};

void AddScreenPartExhibits(Components& components) {
    components.Add<ScreenPartShow, Gliding, PretendKeyboard, PortraitScreen>();
}

}
