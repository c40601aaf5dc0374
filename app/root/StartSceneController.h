// The start scene while start-up runs: its music, and the start screen with the jingle. A restart brings a new one.
#pragma once
#include "app/sound/views/ClipIdString.h"
#include "app/ui/start/StartScreenController.h"

namespace app {

class StartSceneController : public engine::Component {
public:
    static constexpr float longStartSeconds = 10; // until it says what it waits for

    void Settings(engine::SettingList& list) override;
    void Started() override { PlayMusic(); }

    void Show(SplashSource splash);
    bool JingleCompleted() const;
    void CloseAllWindows();

private:
    engine::Task<> PlayMusic();
    engine::Task<> ExplainLongStart();

    ClipIdString loadingMusic;
    std::optional<StartScreenController> startScreen;
    engine::Task<> explaining;
};

}
