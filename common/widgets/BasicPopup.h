// A popup with one button, which closes it. It may speak, and tells analytics when it opens and when it is tapped.
#pragma once
#include "common/widgets/ICommonPopup.h"
#include "engine/scene/Object.h"

namespace engine {
class Button;
}

namespace common {

// Its layout is inactive: it is hidden until Show.
class BasicPopup : public engine::Component, public ICommonPopup {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { Setup(); }
    void Disabled() override { _currentAnalyticContext.clear(); }

    void InjectDependencies(std::shared_ptr<ISoundPlayer> soundPlayer,
                            std::shared_ptr<IAnalyticsDelegate> analyticsDelegate) override;
    void Show(EventParameters analyticContext) override;
    virtual void OnButtonTap();
    virtual void SetVisible(bool value) { object->SetActive(value); }

protected:
    // Without an event nothing is logged, without a message nothing is said.
    virtual std::string AnalyticEvent() const { return ""; }
    virtual std::string AnalyticType() const { return ""; }
    virtual std::string OpenVoiceMessage() const { return ""; }
    // Whoever overrides it calls this too: it attaches the button.
    virtual void Setup();
    void Log(const std::string& action) const;

private:
    engine::Ref<engine::Button> _button;

    std::shared_ptr<IAnalyticsDelegate> _analytics;
    std::shared_ptr<ISoundPlayer> _soundPlayer;
    EventParameters _currentAnalyticContext;
};

// Games ignore touches for exactly as long as it is up, however often it is shown and however it goes (see IRaycastBlocker).
class BlockingPopup : public BasicPopup {
public:
    void Enabled() override;
    void Disabled() override;
};

}
