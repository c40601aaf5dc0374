/*
 * Runs fades, countdowns, timers and cut scenes, some as tasks that wait and some by counting in
 * Update. What starts anew first ends what was running, so that two runs do not work on the same
 * thing. A cut scene goes from PlayCutScene to AwaitEnd to StopCurrentCutScene, which can also be
 * called early; both ways switch the Animator off and hand over the callback.
 */
#include "games/shared/scenery/Timing.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"

using namespace engine;

namespace shared {

void Fader::Settings(SettingList& list) {
    list("hiddenColor", hiddenColor)("shownColor", shownColor)("fadeTime", fadeTime)("actionDelay", actionDelay);
    list.Operation("Show", [this] { Show(); }).Operation("Hide", [this] { Hide(); });
}

Task<> Fader::Fade(Color from, Color to, Event<>& done) {
    // An earlier fade would otherwise go on painting the same drawable.
    StopTweens();
    const auto paint = [=, drawable = Ref(object->Get<Drawable>())](float share) { drawable->color = Between(from, to, share); };
    paint(0);
    AnimateShare(*this, fadeTime, Ease::Linear, paint).OnComplete([&done] { done.Raise(); });
    co_await Seconds(fadeTime + actionDelay);
}

void TextTimer::Init(float seconds) {
    left = seconds;
    SetTime(0);
}

Task<> TextTimer::Run() {
    // Ends an earlier Run that still waits, or both would count `left` down.
    EndWaitingTasks();
    while (left > 0) {
        co_await Seconds(1);
        SetTime(--left);
    }
}

void TextTimer::SetTime(float seconds) {
    // Adding 100 and dropping the first digit keeps a leading zero: 7 gives 107, then "07".
    // Minutes wrap at 60 too, so an hour shows as "00:00".
    const auto twoDigits = [](int number) { return std::to_string(100 + number % 60).substr(1); };
    const int whole = std::max(int(seconds), 0);
    object->Get<Text>().text = twoDigits(whole / 60) + ":" + twoDigits(whole);
}

void SimpleTimer::Settings(SettingList& list) {
    list("time", time)("useUnscaledTime", useUnscaledTime)("timerActive", timerActive);
}

void SimpleTimer::Update() {
    // Time is only taken away while the timer is active.
    if (!timerActive || (time -= useUnscaledTime ? GetClock().unscaledFrameTime : FrameTime()) > 0) return;
    // Cleared before Action, so that it acts once unless someone sets it again.
    timerActive = false;
    Action();
}

void DestroyAfterTime::Settings(SettingList& list) {
    SimpleTimer::Settings(list);
    list("target", target);
}

void DestroyAfterTime::Action() {
    // A target that was set but is gone already leaves the timer's own object alone.
    if (target) target->Destroy();
    else if (!target.WasSet()) object->Destroy();
}

void CutSceneManager::Settings(SettingList& list) {
    list("cutSceneEndChecker", cutSceneEndChecker);
}

void CutSceneManager::Created() {
    object->Get<Animator>().SetEnabled(false); // so that it leaves alone what it would move
    if (cutSceneEndChecker) cutSceneEndChecker->OnObjectDisabled.Subscribe(*this, [this] { checkerWentOff = true; });
}

void CutSceneManager::PlayCutScene(CutSceneType type, std::function<void()> onComplete) {
    Animator& director = object->Get<Animator>();
    // Checked before anything changes, so that a wrong type leaves a running cut scene as it is.
    if (!director.HasState(NameOf(type))) throw std::runtime_error("there is no cut scene " + NameOf(type));
    director.SetEnabled(true);
    director.Play(NameOf(type));
    // Drops the callback of the cut scene that is replaced, without running it.
    completion = std::move(onComplete);
    checkerWentOff = false;
    playing.Stop();
    playing = AwaitEnd();
}

Task<> CutSceneManager::AwaitEnd() {
    co_await Until([this] { return checkerWentOff || object->Get<Animator>().StateShare() >= 1; });
    co_await NextFrame(); // its last values are written late in the frame
    StopCurrentCutScene();
}

void CutSceneManager::StopCurrentCutScene() {
    if (!IsPlaying()) return;
    // `playing` and `completion` are emptied and the Animator switched off before the callback
    // runs. The callback may therefore start the next cut scene, and none of this undoes that.
    std::exchange(playing, {}).Stop();
    object->Get<Animator>().SetEnabled(false);
    if (const auto onComplete = std::exchange(completion, {})) onComplete();
}

}
