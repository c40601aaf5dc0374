// A start screen with a counter, changing lines and buttons for support and rating. Its template is StartScreen/StartScreen.
// The app's start-up shows the plainer splash instead (see StartScreenController).
#pragma once
#include "app/ui/rating/RateAppController.h"
#include "app/ui/start/LoadingSceneAnimationsController.h"
#include "app/ui/start/SupportController.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Label.h"
#include "engine/sound/AudioSource.h"

namespace app {

// Writes a share as per cent, and eases from what it shows to each new goal. Its owner calls Advance in every frame.
class PercentCounterView {
public:
    explicit PercentCounterView(engine::Label& text) : _textComponent(text) {}

    engine::Event<> AnimatedToMaxValue;

    void AnimateToValue(float value, float duration);
    void Advance(float seconds);

private:
    engine::Ref<engine::Label> _textComponent;
    float _currentProgress = 0, from = 0, to = 0, elapsed = 0;
    std::optional<float> length; // while it runs
};

// Shows lines one after another, each fading into the next of its views.
class LabelsController : public engine::Component {
public:
    struct Line {
        std::string text;
        float seconds = 0;
    };

    void Settings(engine::SettingList& list) override;
    // Round and round, until its object goes inactive.
    engine::Task<> StartLabelsLoop(float startDelay, std::vector<Line> lines);
    // A negative duration is the usual one.
    void ChangeLabel(const std::string& text, float fadeDuration = -1);

private:
    std::vector<engine::Ref<engine::Label>> views;
    std::size_t index = 0;
};

class StartScreen : public engine::Component {
public:
    engine::Event<> CounterAnimatedToMaxValue, HideCompleted, BlackScreenHideCompleted, IntercomClosed;
    bool JingleAnimationCompleted = false, IsCounterAnimatedToMaxValue = false;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Turns the device upright unless the catalog was seen. Only a full start has the support button and the lines.
    engine::Task<> Show(bool sawCatalog, Language language, bool fullStart);
    void Hide();
    void HideBlackScreen();
    void InitRateAppButton();

    // From now on the counter creeps, and never gets there.
    void StartUpdateCounter();
    // Only a value of 0.99 or more counts: the counter then runs to it.
    void UpdateCounter(float value);

    static bool IsVerticalOrientation();
    // Which five of the ten lines are shown.
    static bool GetLabelsFlag();
    static std::vector<LabelsController::Line> GetLabelsLoop(bool flag);

private:
    void PlayJingle(Language language);
    void OfferSupport();

    engine::Ref<engine::Graphic> whiteBackground, forwardFader;
    engine::Ref<LoadingSceneAnimationsController> loadingSceneAnimationsController;
    engine::Ref<engine::AudioSource> jingleEng, jingleRus;
    engine::Ref<LabelsController> labelsController;
    engine::Ref<engine::Label> loadingPercentsText, supportButtonText, rateAppButtonText;
    engine::Ref<engine::Button> supportButton, rateAppButton;
    engine::Ref<engine::Animator> supportButtonAnimator;
    engine::Ref<engine::Object> vertAnchor, horAnchor;
    engine::Ref<RateAppController> _rateAppController;
    float _delayToShowSupportButton = 5;

    std::optional<SupportController> _supportController;
    std::optional<PercentCounterView> _counterView;
    std::optional<float> counterValue; // while it creeps
};

}
