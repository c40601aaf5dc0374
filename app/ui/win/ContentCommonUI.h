// The win screen as games and the session loop use it: `GlobalSettingsProvider::Instance->UiManager()->Congratulate(…)`.
#pragma once
#include "common/runtime/RestartContainer.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace app {

class CongratulateMessageBase;

class ContentCommonUI : public engine::Component, public common::IRestartable {
public:
    // When it is shown with its sounds.
    static inline engine::Event<> OnCongratulate;
    // True when it is shown, false when it has gone.
    static inline engine::Event<bool> OnCongratulateScreenShow;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    // Puts it away without callbacks and events.
    void Restart() override;

    // It goes after the show time (0 is the usual one), after the coin, or at a scene load; then `onComplete` is called, once.
    void Congratulate(const engine::Sprite& picture = {}, std::function<void()> onComplete = {}, bool playSounds = true,
                      float showTime = 0);
    // For the scene controller's LoadingStarted.
    void OnLoadingStarted();

private:
    void OnClosed();
    void PutAway();

    engine::Ref<CongratulateMessageBase> congratulaionsScreen;
    float _delayToCloseCongratulate = 4;
    std::vector<std::function<void()>> _onComplete;
    engine::Tween delayedHide;
};

}
