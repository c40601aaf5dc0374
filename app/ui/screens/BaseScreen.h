// The base of all screens. A manager spawns one, its user fills it in and shows it, and after Close it destroys itself.
#pragma once
#include "app/ui/screens/IAnimationScreen.h"
#include "app/ui/screens/ScreenLayer.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"

namespace app {

// Showing and hiding, through the IAnimationScreen beside it.
class UIScreenBase : public engine::Component {
public:
    using OnCloseDelegate = std::function<void(const std::string& screenName)>;

    engine::Event<UIScreenBase&> ShowBegin, ShowEnd, HideBegin, HideEnd;
    std::string ScreenName;
    app::ScreenLayer ScreenLayer{};

    void Created() override { Subscribe(); }

    virtual void Show();
    // Tells no manager; that is what Close is for.
    virtual void Hide();
    virtual void Close() = 0;
    // From the end of showing to the end of hiding.
    bool IsShowed() const { return isShowed; }
    engine::Ref<IAnimationScreen> AnimationComponent() const { return object->Find<IAnimationScreen>(); }
    std::string ToString() const;

protected:
    // At creation. Whoever overrides it calls this too.
    virtual void Subscribe();
    virtual void OnAnimationShowBegin(UIScreenBase& screen) { ShowBegin.Raise(screen); }
    virtual void OnAnimationShowEnd(UIScreenBase& screen);
    virtual void OnAnimationHideBegin(UIScreenBase& screen) { HideBegin.Raise(screen); }
    // Destroys it. A screen that is to be shown again only calls RaiseHideEndEvent.
    virtual void OnAnimationHideEnd(UIScreenBase& screen);
    void RaiseHideEndEvent(UIScreenBase& screen);

private:
    bool isShowed = false;
};

class BaseScreen : public UIScreenBase {
public:
    // After its close button has begun the closing.
    engine::Event<> CloseButtonClicked;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    void Initialize(const std::string& screenName, app::ScreenLayer layer);
    void SetCloseDel(OnCloseDelegate closeDelegate) { CloseDelegate = std::move(closeDelegate); }
    // Tells the manager, then hides. Only the first call counts.
    void Close() override;
    // Tells the manager, and is gone without any event.
    void ImmediatelyClose();
    bool IsClosing() const { return closing; }

    engine::Rect& RectTransform() const { return engine::Rect::Of(*object); }
    // Moves it up by this share of its height, out of a keyboard's way. `isAnim` says that the shifter will go on.
    void ShiftScreen(float shiftRatio, const void* shifter, bool isAnim);
    bool IsShiftingNow() const { return shiftedBy; }
    const void* IdShiftObj() const { return shiftedBy; }

protected:
    void Subscribe() override;
    // What its close button does.
    void CloseByButton();
    // Raises one of its own events for one of its parts', unless it is closing.
    template <class... Args> void Forward(engine::Event<Args...>& from, engine::Event<Args...>& to) {
        from.Subscribe(*this, [this, &to](Args... args) {
            if (!closing) to.Raise(args...);
        });
    }

    engine::Ref<engine::Button> CloseButton;

private:
    void TellManager();
    void FitSafeArea();

    engine::Ref<engine::Rect> _safeAreaTransform;
    OnCloseDelegate CloseDelegate;
    const void* shiftedBy = nullptr;
    bool closing = false;
};

}
