// Lays hints over an in-app game: a finger that taps on a target and follows it.
#pragma once
#include "app/ui/screens/UIManagerBase.h"

namespace app {

NAMED_ENUM(TutorialUiType, Tap);

// How a game wants its hints; each kind of hint takes its own kind of settings.
struct TutorialVisualSettings {
    virtual ~TutorialVisualSettings() = default;
};

struct TutorialTapSettings : TutorialVisualSettings {};

class TutorialUiBase : public BaseScreen {
public:
    virtual void SetSettings(std::shared_ptr<const TutorialVisualSettings>) {}
    virtual const std::type_info& GetVisualType() const { return typeid(TutorialVisualSettings); }
    // `isScreenCoords` says that the target stands on a screen canvas, not in the main camera's world.
    virtual void DoAction(bool /*isScreenCoords*/) {}
};

class TutorialUiTap : public TutorialUiBase {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    void SetSettings(std::shared_ptr<const TutorialVisualSettings> settings) override;
    const std::type_info& GetVisualType() const override { return typeid(TutorialTapSettings); }
    // Each `swapX` mirrors the finger once more.
    void SetAdditionalSettings(engine::Ref<engine::Object> target, bool swapX);
    void DoAction(bool isScreenCoords) override;

private:
    engine::Ref<engine::Object> _containerTransform, _target;
    std::shared_ptr<const TutorialTapSettings> _settings;
    bool _active = false, _isScreenCoords = false;
};

class TutorialScreen : public BaseScreen {
public:
    void Settings(engine::SettingList& list) override;

    using BaseScreen::Show;
    void Show(TutorialUiType type);
    // One more hint, which lasts until its own Close.
    void StartTutorialHint(TutorialUiType type);
    // The newest hint.
    engine::Ref<TutorialUiBase> GetChildScreen() const { return _childScreen; }

private:
    engine::Ref<UIMultiScreenManager> _multiScreenManager;
    std::string _uiTapName;
    engine::Ref<TutorialUiBase> _childScreen;
};

}
