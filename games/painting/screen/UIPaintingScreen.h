// What lies over the picture: crayons, eraser and the next button; and when it is finished, the buttons to leave or paint again.
#pragma once
#include "engine/canvas/Rect.h"
#include "games/painting/screen/ToolButton.h"

namespace painting {

enum class Ending { Complete, Restart };

class UIPaintingScreen : public engine::Component {
public:
    // With the colour, or none for the eraser.
    engine::Event<std::optional<engine::Color>> toolClicked;
    engine::Event<> nextPartClicked;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    // Of the crayon that was chosen last.
    int ColorIndex() const { return colorIndex; }
    // Without sound or event.
    engine::Color SelectColor(int index);
    // The one that was chosen last hops.
    void OfferCrayon() { colorButtons[colorIndex]->Bounce(); }
    void SetEraserInteractable(bool on) { eraser->interactable = on && selected != eraser; }

    // While it is there it pulses now and then.
    void SetNextButtonEnabled(bool on);
    bool NextButtonEnabled() const { return next->object->ActiveSelf(); }

    // The tools leave, and after a while the finish buttons set off.
    engine::Task<> ShowFinishButtons();
    engine::Task<Ending> NextEnding();
    void HideFinishButtons();
    engine::Task<> ShowColorButtons();

private:
    struct Panel {
        void Settings(engine::SettingList& list);

        engine::Ref<engine::Rect> rect;
        float shownAt = 0, hiddenAt = 0; // its offset's x
    };

    void Select(ToolButton& tool);
    engine::Tween Slide(const Panel& panel, bool in);
    engine::Task<> PulseNext();

    std::vector<engine::Ref<ToolButton>> colorButtons;
    engine::Ref<ToolButton> eraser;
    engine::Ref<engine::Button> next, complete, restart;
    Panel palette, eraserPanel, finishPanel;
    float animTime = 0.5f, finishButtonsShowDelay = 1, pulsePeriod = 3;

    engine::Ref<ToolButton> selected;
    int colorIndex = 0;
    engine::Task<> pulsing;
    engine::Completion<Ending> ending;
};

}
