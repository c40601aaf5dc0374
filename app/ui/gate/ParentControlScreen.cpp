/*
 * Asks for a number in words, gathers two digits and lets GateKeeper judge them. Generate clears
 * the input, waits out the rest and only then unblocks the keys. OnKeyPress hands a second digit
 * to WaitAndCheck, which blocks them again and then closes the screen or starts Generate anew.
 * Both layouts share _tempValue and _sample, so a turn of the screen in between loses nothing.
 */
#include "app/ui/gate/ParentControlScreen.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/gate/GateKeeper.h"
#include "app/ui/gate/NumberToWords.h"
#include "common/scene/Aspects.h"
#include "engine/base/Random.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

static constexpr float secondsToCheck = 0.5f, secondsAfterAWrongAnswer = 1;

static void Write(const std::vector<Ref<Label>>& labels, const std::string& text) {
    for (const Ref<Label>& label : labels) label->text = text;
}

void ParentControlScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_verticalLayout", _verticalLayout)("_horizontalLayout", _horizontalLayout)("_rateAppObject", _rateAppObject);
    list("_titleTaskTexts", _titleTaskTexts)("_taskTexts", _taskTexts)("_cancelButtonTexts", _cancelButtonTexts);
    list("_keyboards", _keyboards)("_inputs", _inputs)("_cancelButtons", _cancelButtons);
}

void ParentControlScreen::Created() {
    BaseScreen::Created();
    ChooseLayout();
}

void ParentControlScreen::Subscribe() {
    BaseScreen::Subscribe();
    for (const Ref<SlideKeyboard>& keyboard : _keyboards) keyboard->KeyPress.Subscribe(*this, &ParentControlScreen::OnKeyPress);
    for (const Ref<Button>& button : _cancelButtons) button->clicked.Subscribe(*this, &ParentControlScreen::CloseByButton);
    Engine::Current().Get<Display>().changed.Subscribe(*this, &ParentControlScreen::ChooseLayout);
}

// By the screen's shape, which a window may keep against the orientation.
void ParentControlScreen::ChooseLayout() {
    const bool wide = common::CurrentAspect() > 1;
    _horizontalLayout->SetActive(wide);
    _verticalLayout->SetActive(!wide);
}

void ParentControlScreen::Show() {
    BaseScreen::Show();
    Write(_titleTaskTexts, LocalizationUI::ParentControlSlideScreenTaskTitle());
    Write(_cancelButtonTexts, LocalizationUI::Cancel());
    // A Generate left over from an earlier Show would otherwise draw a second number and unblock
    // the keys.
    EndWaitingTasks();
    Generate();
    if (_rateAppObject) _rateAppObject->SetActive(false);
    AnalyticsShow.Raise(ScreenName, true);
}

void ParentControlScreen::Close() {
    // A second call would raise AnalyticsShow again.
    if (IsClosing()) return;
    EndWaitingTasks(); // what was typed before cancelling must not open the gate
    BlockKeyboards(true);
    BaseScreen::Close();
    AnalyticsShow.Raise(ScreenName, false);
}

Task<> ParentControlScreen::Generate() {
    // A negative value empties both the display and _tempValue, so the next digit counts as the
    // first.
    OnKeyPress(-1);
    BlockKeyboards(true);
    co_await AwaitRest(*this, [this](const std::string& text) { Write(_taskTexts, text); });
    do _sample = RandomInteger(10, 100);
    while (_sample % 11 == 0); // two equal digits: a key that is held, or clicked twice, counts once
    const NumberToWords words(LocalizationUI::ParentControlSlideScreenTaskDigits(),
                              LocalizationUI::ParentControlSlideScreenTaskTens());
    Write(_taskTexts, words.Convert(_sample, true));
    BlockKeyboards(false);
}

void ParentControlScreen::OnKeyPress(int value) {
    // The digits 3 and 5 make 3, then 10 * 3 + 5 = 35. A repeated 3 in between is dropped here,
    // before the display changes.
    if (value >= 0 && value == _tempValue) return;
    for (const Ref<ParentControlInput>& input : _inputs) input->SetValue(value);
    const bool isSecondDigit = value >= 0 && _tempValue >= 0;
    _tempValue = isSecondDigit ? 10 * _tempValue + value : value;
    if (isSecondDigit) WaitAndCheck();
}

Task<> ParentControlScreen::WaitAndCheck() {
    BlockKeyboards(true);
    // The number is compared now, before the wait. If a different digit comes during the half
    // second, a right answer still turns to false.
    const bool right = co_await GateKeeper::Judge(*this, _tempValue == _sample, _tempValue % 10, secondsToCheck);
    if (Answer) Answer(right);
    // The callback runs before this test, so a screen that it closes neither closes twice nor asks
    // again.
    if (IsClosing()) co_return;
    if (right) {
        AnalyticsShow.Raise(ScreenName, false);
        co_return ImmediatelyClose();
    }
    for (const Ref<ParentControlInput>& input : _inputs) input->object->PunchRotation(8, 0.5f);
    co_await Seconds(secondsAfterAWrongAnswer);
    // The rest began when the answer was judged, so the second just waited already counts towards
    // it.
    Generate();
}

void ParentControlScreen::BlockKeyboards(bool blocked) {
    for (const Ref<SlideKeyboard>& keyboard : _keyboards) keyboard->BlockKeyboard = blocked;
}

}
