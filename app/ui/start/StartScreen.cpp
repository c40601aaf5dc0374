/*
 * Runs the start screen: it turns the device, starts the logo with its jingle, offers support and
 * shows progress. Progress has two phases. StartUpdateCounter makes the goal creep in Update, and
 * UpdateCounter with a value near 1 stops the creeping and eases to that value; on reaching 1 the
 * counter reports through CounterAnimatedToMaxValue. The counter view exists only after Show has
 * got past the rotation, so the counter methods check for it.
 */
#include "app/ui/start/StartScreen.h"
#include "app/records/AppSettings.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/DeviceScreenHelper.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "common/scene/Aspects.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace common;

namespace app {

static constexpr float counterSeconds = 3;

void PercentCounterView::AnimateToValue(float value, float duration) {
    from = _currentProgress;
    to = value;
    elapsed = 0;
    length = duration;
    // With no duration the value is shown at once: elapsed 0 is not below length 0, so Advance
    // takes the goal itself.
    if (duration <= 0) Advance(0);
}

void PercentCounterView::Advance(float seconds) {
    if (!length) return;
    const bool over = (elapsed += seconds) >= *length;
    _currentProgress = over ? to : Between(from, to, Eased(Ease::OutCubic, elapsed / *length));
    const float percent = std::clamp(_currentProgress, 0.f, 1.f) * 100;
    // The padding goes by the share before rounding, so 0.097, which is 9.7, is written as "10 %".
    _textComponent->text = Format("{0}{1}%", int(std::nearbyint(percent)), percent < 10 ? " " : "");
    if (!over) return;
    // Cleared before the event, so that a handler may start a new run without losing it.
    length.reset();
    // Only a run to 1 reports; one that ends at 0.99 finishes silently.
    if (std::abs(to - 1) < 1e-6f) AnimatedToMaxValue.Raise();
}

void LabelsController::Settings(SettingList& list) {
    list("views", views);
}

Task<> LabelsController::StartLabelsLoop(float startDelay, std::vector<Line> lines) {
    EndWaitingTasks();
    // Drops lines that have neither text nor time. An empty line with a time stays, as a pause.
    std::erase_if(lines, [](const Line& line) { return line.seconds <= 0 && line.text.empty(); });
    co_await Seconds(startDelay);
    for (std::size_t next = 0; !lines.empty() && object->Active(); next = (next + 1) % lines.size()) {
        // The line's whole time is also its fade: a line of 2 seconds fades in over 2, while the
        // one before it fades out in 1.
        ChangeLabel(lines[next].text, lines[next].seconds);
        co_await Seconds(lines[next].seconds);
    }
}

void LabelsController::ChangeLabel(const std::string& text, float fadeDuration) {
    const float seconds = fadeDuration < 0 ? 0.5f : fadeDuration;
    // The max keeps the remainder from dividing by zero when there are no views; the check below
    // then logs and returns.
    const std::size_t next = (index + 1) % std::max<std::size_t>(views.size(), 1);
    // Both views are checked before either is touched, so a missing one leaves the text and the
    // index as they were.
    for (const std::size_t needed : {index, next})
        if (needed >= views.size() || !views[needed])
            return DebugTarv::LogErrorFormat(DebugTag::Client, "[LabelsController.ShowLabel] textView is null. index = {0}",
                                             needed);
    views[index]->StopTweens();
    views[index]->FadeTo(0, seconds / 2, Ease::InSine);
    Label& view = *views[index = next];
    // This view may still be fading out from an earlier change, and that tween would work against
    // the new one.
    view.StopTweens();
    view.color.a = 0;
    view.text = text;
    view.FadeTo(1, seconds, Ease::InSine);
}

void StartScreen::Settings(SettingList& list) {
    list("whiteBackground", whiteBackground)("forwardFader", forwardFader)("loadingPercentsText", loadingPercentsText);
    list("loadingSceneAnimationsController", loadingSceneAnimationsController)("jingleEng", jingleEng)("jingleRus", jingleRus);
    list("supportButton", supportButton)("supportButtonText", supportButtonText)("supportButtonAnimator", supportButtonAnimator);
    list("vertAnchor", vertAnchor)("horAnchor", horAnchor)("_delayToShowSupportButton", _delayToShowSupportButton);
    list("rateAppButton", rateAppButton)("rateAppButtonText", rateAppButtonText)("_rateAppController", _rateAppController);
    list("labelsController", labelsController);
}

void StartScreen::Created() {
    loadingSceneAnimationsController->OnJingleAnimationCompleted.Subscribe(*this, [this] { JingleAnimationCompleted = true; });
}

Task<> StartScreen::Show(bool sawCatalog, Language language, bool fullStart) {
    JingleAnimationCompleted = false;
    forwardFader->color.a = 0;
    forwardFader->takesTouches = false;
    // Everything below waits for the turn, so the logo and the jingle don't start in the wrong
    // orientation.
    if (!sawCatalog) co_await Rotator::RotateTo(*this, ScreenOrientation::Portrait);
    whiteBackground->FadeTo(0, 0.5f).OnComplete([white = whiteBackground] { white->object->SetActive(false); });
    // Show may be called again; the view is kept, with its progress and its one subscription.
    if (!_counterView)
        _counterView.emplace(*loadingPercentsText).AnimatedToMaxValue.Subscribe(*this, [this] {
            IsCounterAnimatedToMaxValue = true;
            CounterAnimatedToMaxValue.Raise();
        });
    if (!loadingSceneAnimationsController->InProcess()) PlayJingle(language);
    if (!fullStart) co_return;
    OfferSupport();
    if (labelsController) labelsController->StartLabelsLoop(1, GetLabelsLoop(GetLabelsFlag()));
}

void StartScreen::PlayJingle(Language language) {
    loadingSceneAnimationsController->Startup(language);
    if (language != Language::Rus && language != Language::Eng)
        return DebugTarv::LogWarning(DebugTag::Client, "[StartScreen.TryPlaySound] unhandled language: " + NameOf(language));
    (language == Language::Rus ? jingleRus : jingleEng)->PlayDelayed(AppSettings::JINGLE_DELAY / 1000.f);
}

void StartScreen::OfferSupport() {
    supportButtonText->text = LocalizationUI::Support();
    SupportController& support = _supportController.emplace(*supportButton, *supportButtonAnimator, *vertAnchor, *horAnchor);
    // The anchor is chosen by the orientation at this moment, not when the delay is over.
    support.ShowButton(IsVerticalOrientation(), _delayToShowSupportButton);
    SupportController::MessengerClosed.Subscribe(support, [this] { IntercomClosed.Raise(); });
}

void StartScreen::Hide() {
    if (_supportController) _supportController->HideButton();
    rateAppButton->interactable = false;
    HideCompleted.Raise();
}

void StartScreen::HideBlackScreen() {
    forwardFader->takesTouches = true;
    BlackScreenHideCompleted.Raise();
    // Also ends the loop of labels, which looks at its object before each line.
    object->SetActive(false);
}

void StartScreen::InitRateAppButton() {
    rateAppButtonText->text = LocalizationUI::RateAppStartButtonText();
    rateAppButton->object->SetActive(true);
    rateAppButton->clicked.Subscribe(*_rateAppController, &RateAppController::ShowRateAppScreen);
    _rateAppController->RatingPosted.Subscribe(*this, [this] { rateAppButton->object->SetActive(false); });
}

void StartScreen::StartUpdateCounter() {
    // Works before Show too: the creeping then begins once the counter view exists.
    counterValue = 0;
    if (_counterView) _counterView->AnimateToValue(0, 0);
}

void StartScreen::UpdateCounter(float value) {
    if (value < 0.99f || !_counterView) return;
    // Stops the creeping; otherwise the next Update would replace this goal with its own.
    counterValue.reset();
    _counterView->AnimateToValue(value, counterSeconds);
}

void StartScreen::Update() {
    if (!_counterView) return;
    if (counterValue) {
        // Covers 0.14 of the remaining way per second: a frame of 0.1 seconds takes 0.5 to 0.507.
        // Near the end it falls back to 0.7, so the goal stays below 0.997 and the event for the
        // maximum can't come.
        const float next = Between(*counterValue, 1, 0.14f * FrameTime());
        const bool nearlyThere = next >= 0.997f;
        counterValue = nearlyThere ? 0.7f : next;
        _counterView->AnimateToValue(*counterValue, nearlyThere ? 0.3f : counterSeconds);
    }
    _counterView->Advance(FrameTime());
}

bool StartScreen::IsVerticalOrientation() {
    // A square screen counts as vertical.
    return CurrentAspect() <= 1;
}

bool StartScreen::GetLabelsFlag() {
    const std::string flag = Preferences::GetString("SetOfLoadingSceneLabels");
    if (!flag.empty() && flag != "True" && flag != "False")
        DebugTarv::LogWarning(DebugTag::Client, "[StartScreen.GetLabelsFlag] unhandled flag value: " + flag);
    // A missing or unknown value counts as false.
    return flag == "True";
}

std::vector<LabelsController::Line> StartScreen::GetLabelsLoop(bool flag) {
    std::vector<LabelsController::Line> lines;
    for (int i = 0; i < 5; ++i) {
        // True takes texts 0 to 4, false 5 to 9. Each is followed by a pause of one second, so a
        // round lasts 5 * (2 + 1) = 15 seconds.
        lines.push_back({LocalizationUI::GetText(Format("StartScreenText{0}", flag ? i : i + 5)), 2});
        lines.push_back({"", 1});
    }
    return lines;
}

}
