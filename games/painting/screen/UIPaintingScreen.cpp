/*
 * Runs the painting screen's tools and buttons. A tapped tool goes through Select and then out as
 * toolClicked; the two finish buttons feed one `ending`, which NextEnding awaits. The changes of
 * scene are timed tasks built on Slide: crayons and eraser leave, the finish buttons come, and
 * after HideFinishButtons the crayons can return.
 */
#include "games/painting/screen/UIPaintingScreen.h"
#include "common/scene/TouchLock.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace painting {

void UIPaintingScreen::Panel::Settings(SettingList& list) {
    list("rect", rect)("shownAt", shownAt)("hiddenAt", hiddenAt);
}

void UIPaintingScreen::Settings(SettingList& list) {
    list("eraser", eraser)("next", next)("complete", complete)("restart", restart);
    list("palette", palette)("eraserPanel", eraserPanel)("finishPanel", finishPanel);
    list("animTime", animTime)("FinishButtonsShowDelay", finishButtonsShowDelay)("PulseNextButtonPeriodSec", pulsePeriod);
}

void UIPaintingScreen::Created() {
    colorButtons = palette.rect->object->FindAllBelow<ToolButton>();
    common::TouchLock::Of(*this).AnswerAtOnce(*palette.rect->object);
    for (const Ref<ToolButton>& tool : object->FindAllBelow<ToolButton>())
        tool->clicked.Subscribe(*this, [this, tool] {
            Select(*tool);
            tool->Bounce();
            toolClicked.Raise(tool->BrushColor);
        });
    next->clicked.Subscribe(*this, [this] {
        Sounds::Of(*this).Play("colorPick");
        nextPartClicked.Raise();
    });
    complete->clicked.Subscribe(*this, [this] { ending.Complete(Ending::Complete); });
    restart->clicked.Subscribe(*this, [this] { ending.Complete(Ending::Restart); });
}

// Selects without raising toolClicked, so the caller has to use the returned colour. `index` must
// lie within colorButtons, and the crayon there needs a BrushColor.
Color UIPaintingScreen::SelectColor(int index) {
    Select(*colorButtons[index]);
    return *selected->BrushColor;
}

void UIPaintingScreen::Select(ToolButton& tool) {
    // The old tool is released first, so that choosing the same one again leaves it selected.
    if (selected) selected->SetSelected(false);
    selected = tool;
    tool.SetSelected(true);
    // The eraser leaves colorIndex at the last crayon.
    if (tool.BrushColor) colorIndex = int(std::ranges::find(colorButtons, selected) - colorButtons.begin());
}

void UIPaintingScreen::SetNextButtonEnabled(bool on) {
    // Without this a repeated call would restart the pulse.
    if (on == NextButtonEnabled()) return;
    next->object->SetActive(on);
    pulsing.Stop();
    if (on) pulsing = PulseNext();
}

// Has no end of its own; SetNextButtonEnabled stops it through `pulsing`.
Task<> UIPaintingScreen::PulseNext() {
    while (true) {
        next->object->At("Look")->PunchScale({0.2f, 0.2f}, 0.4f, 1);
        co_await Seconds(pulsePeriod);
    }
}

Tween UIPaintingScreen::Slide(const Panel& panel, bool in) {
    panel.rect->StopTweens();
    return Animate(*panel.rect, panel.rect->offset.x, in ? panel.shownAt : panel.hiddenAt, animTime,
                   in ? Ease::OutBack : Ease::InOutBack);
}

Task<> UIPaintingScreen::ShowFinishButtons() {
    co_await Seconds(0.5);
    Sounds::Of(*this).Play("uiHide");
    Slide(eraserPanel, false);
    // Awaiting the palette covers the eraser too, as both slides take animTime.
    co_await Slide(palette, false);
    co_await Seconds(finishButtonsShowDelay);
    Sounds::Of(*this).Play("uiShow");
    common::TouchLock::Of(*this).Settle(animTime); // they come to where the crayons were
    Slide(finishPanel, true);
}

Task<Ending> UIPaintingScreen::NextEnding() {
    complete->interactable = restart->interactable = true;
    // A fresh `ending` before the wait keeps an earlier tap from answering this one.
    const Ending chosen = co_await (ending = {});
    complete->interactable = restart->interactable = false;
    Sounds::Of(*this).Play("click");
    co_return chosen;
}

void UIPaintingScreen::HideFinishButtons() {
    Sounds::Of(*this).Play("uiHide");
    Slide(finishPanel, false);
}

Task<> UIPaintingScreen::ShowColorButtons() {
    co_await Seconds(0.5);
    Sounds::Of(*this).Play("uiShow");
    Slide(eraserPanel, true);
    Slide(palette, true);
}

}
