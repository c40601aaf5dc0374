// Holds the windows of one layer, the oldest first, and destroys those that are closed.
#pragma once
#include "app/ui/windows/UIWindowBase.h"

namespace app {

// A PanelSettingsResolver stands beside it.
class UIWindowPresenter : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(UIWindowBase& window);
    void CloseWindow(const std::string& windowName);
    void CloseWindow(engine::Ref<common::IWindow> window);
    void CloseAllWindows();

    // The first for which `matches` holds, or none.
    common::IWindow* FindWindow(const std::function<bool(common::IWindow&)>& matches) const;
    bool HasOpenedWindows() const;

    // Either of the two blocks its windows.
    void SetInputBlocked(bool blocked);
    void SetPause(bool paused);
    void SetOrientation(const common::UIOrientation& orientation);

private:
    void UpdateBlockState();
    engine::Task<> DestroyWindow(engine::Ref<UIWindowBase> window);

    engine::Ref<engine::Camera> _camera;
    int order = 0; // of its windows' canvases
    std::vector<engine::Ref<UIWindowBase>> _currentWindows;
    bool _inputBlocked = false, _paused = false;
};

}
