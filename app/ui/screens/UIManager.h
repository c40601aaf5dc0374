// The app's screens: `UIManager::Instance->GetOrSpawn<UIPopupOneButton>(ScreenNames::OneButton)`, fill it in, Show.
// It forgets a screen when that begins to close, and closes all when the app restarts.
#pragma once
#include "app/ui/screens/ScreenNames.h"
#include "app/ui/screens/UIManagerBase.h"
#include "common/runtime/RestartContainer.h"
#include "engine/device/ScreenOrientation.h"

namespace app {

class UIManager : public UIManagerBase, public common::IRestartable {
public:
    // A second one destroys its object.
    static inline engine::Ref<UIManager> Instance;
    // When the screen has another size.
    static inline engine::Event<> OnRectTransformChanged;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Restart() override { CloseAll(); }

    engine::Ref<BaseScreen> GetOpenedScreenByName(const std::string& screenName) { return _database.GetScreenByName(screenName); }
    template <class T> std::vector<engine::Ref<T>> GetOpenedScreenByType() const { return _database.GetScreensByType<T>(); }
    template <class T> engine::Ref<T> GetOrSpawn(const std::string& screenName) {
        T* open = dynamic_cast<T*>(GetOpenedScreenByName(screenName).Get());
        return open ? open : Spawn<T>(screenName);
    }
    engine::Ref<BaseScreen> LastOpenScreen();

    // At once, without events. Rotations that are under way or waiting are dropped with their callbacks.
    void CloseAll();
    // The top screen; or, of a layer, the one that lies deepest.
    bool CloseLastScreenByType(std::optional<ScreenLayer> layer = {});
    // For a screen that hides without closing: it is made anew when all above it have closed. Throws for a second time.
    void AddScreenToHideDictionary(const std::string& screenName, std::function<void(BaseScreen&)> createDelegate);

    // One waiting screen is up for as long as anybody waits.
    void ShowWaitingScreen(int objectId);
    void HideWaitingScreen(int objectId);
    void HideWaitingScreenImmediate();

    // Turns the device and locks it. `doOnComplete` comes when it has turned (or will not), `onClose` when the cover has gone;
    // both at once if there is nothing to turn. Requests run one after another.
    void RotateScreen(engine::ScreenOrientation orientation, std::function<void()> doOnComplete = {}, bool useWhiteScreen = false,
                      std::function<void()> onClose = {});
    // Without a cover, and without waiting.
    void ForceRotateScreen(engine::ScreenOrientation orientation);

private:
    struct Rotation;

    engine::Object& GetParent(ScreenLayer layer) override;
    bool IsScreenInSystem(const std::string& screenName) const override { return _screenNamesStack.Contains(screenName); }
    void AddScreenToSystem(BaseScreen& screen) override;
    void OnCloseScreen(const std::string& screenName) override;
    void ShowNextScreen();
    engine::Task<> Rotate(std::shared_ptr<Rotation> rotation, engine::Task<> earlier);

    engine::Ref<engine::Object> StandartContainer, OverlayContainer, AutoAspectContainer;
    std::string _uiWaitingScreen, _uiScreenRotateName;
    UnidirStack<std::string> _screenNamesStack;
    std::map<std::string, std::function<void(BaseScreen&)>> _hidedScreens;
    std::set<int> _uiWaitingObjects;
    engine::Task<> lastRotation;
    engine::Cancellation rotations;
};

using iUIManager = UIManager;

}
