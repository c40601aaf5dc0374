// Shows, stacks and closes the app's windows: `windows.Show<StartWindow>()`. Show replaces the windows, or lays a popup over
// them; Push stacks a window. Both throw if no provider knows the type. A window of the other orientation turns the device.
#pragma once
#include "app/ui/windows/UIWindowPresenter.h"
#include "app/ui/windows/UIWindowProvider.h"

namespace app {

class UIWindowManager : public engine::Component, public common::IWindowManager {
public:
    // With the id of a link that was tapped in any window.
    engine::Event<const std::string&> HyperlinkClicked;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    // Behind those that the scene lists.
    void AddProvider(UIWindowProvider& provider);

    void SetLocalizer(std::shared_ptr<common::ILocalizer> localizer) override { _localizer = std::move(localizer); }
    void SetExpressionReplacer(std::shared_ptr<common::IExpressionReplacer> replacer) override;
    // Handlers add up.
    void SetHyperlinkHandler(common::HyperlinkHandler handler) override;

    void SetOrientation(const common::UIOrientation& orientation) override;
    // Ends a second later, when the device will have turned.
    engine::Task<> SetOrientationAsync(common::UIOrientation orientation);
    bool IsVertical() const { return _orientation == common::UIOrientation::Vertical; }

    template <class T> engine::Ref<T> GetPopup() const {
        return dynamic_cast<T*>(_popupPresenter->FindWindow([](common::IWindow& popup) { return dynamic_cast<T*>(&popup); }));
    }
    void ClosePopup(engine::Ref<common::IWindow> popup) override;
    void ClosePopup(const std::string& popupName);
    void CloseWindow(engine::Ref<common::IWindow> window) override;
    void CloseAllWindows() override;
    void CloseAllPopups() override;

    // Meanwhile no touch reaches a window or what lies below the windows.
    void SetInteractionDisabled(bool disabled) override;
    void SetPause(bool paused);

    // The camera shows what windows put into the world. The windows themselves are seen and touched without it.
    void RetainCamera() override;
    void ReleaseCamera() override;

protected:
    common::IWindow* PushWindow(const std::type_info& type) override;
    common::IWindow* ShowWindow(const std::type_info& type) override;
    common::IWindow* FindWindow(bool (*matches)(common::IWindow&)) override { return _modalPresenter->FindWindow(matches); }

private:
    void Connect(UIWindowProvider& provider);
    UIWindowBase& CreateWindow(std::string_view operation, const std::type_info& type);
    UIWindowBase& GetWindowFromProvider(const std::type_info& type);
    void UnblockIfNoPopupIsLeft();

    std::vector<engine::Ref<UIWindowProvider>> _windowProviders;
    engine::Ref<UIWindowPresenter> _modalPresenter, _popupPresenter;
    engine::Ref<engine::Object> _camera;
    std::shared_ptr<common::ILocalizer> _localizer;
    std::shared_ptr<common::IExpressionReplacer> _expressionReplacer;
    common::UIOrientation _orientation;
};

}
