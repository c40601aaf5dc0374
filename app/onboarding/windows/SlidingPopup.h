// A popup whose "PopupContainer" slides in from the right while its "Fade" dims what is behind. It never removes itself:
// whoever showed it does, on one of its events.
#pragma once
#include "app/ui/windows/UIWindowBase.h"

namespace app {

class SlidingPopup : public UIWindowBase {
public:
    engine::Event<> CloseClicked;

    void Settings(engine::SettingList& list) override;
    // A restart may remove it while it slides out, and then nothing comes of the tap.
    void WillDestroy() override { EndWaitingTasks(); }

protected:
    void RegisterElements() override { AnimateIn(); }
    // Slides out, then raises the event. Only the first call counts.
    engine::Task<> AnimatedClose(const engine::Event<>* finalEvent);
    void CloseBy(std::string_view elementName);
    bool Closing() const { return closing; }

private:
    engine::Task<> AnimateIn();
    void Slide(bool in, engine::Ease ease);

    float slideDistance = 2048;
    bool closing = false;
};

}
