/*
 * Drives the colours of pictures, by tweens or by the hour. ImagesFader's fades work through
 * Paint, which puts a new alpha on the colours that Init took; ImageFaderBlink runs the same fade
 * back and forth. UIScreenFader fades one graphic instead, and tells the end through static
 * events, which listeners reach without an instance.
 */
#include "app/ui/controls/Faders.h"
#include "engine/base/DateTime.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void ImagesFader::Settings(SettingList& list) {
    list("_graphicsElementsToFade", _graphicsElementsToFade)("_fadeTime", _fadeTime);
    list("_opaqueAlpha", _opaqueAlpha)("_transparentAlpha", _transparentAlpha);
}

void ImagesFader::Init() {
    // Taken once, since a later call would read colours that a fade has already changed. A missing
    // graphic gets a place too, so that both lists keep the same indices.
    if (!colors.empty()) return;
    for (const Ref<Drawable>& graphic : _graphicsElementsToFade) colors.push_back(graphic ? graphic->color : Color{});
}

void ImagesFader::Paint(float shownShare) {
    Init();
    for (std::size_t i = 0; i < colors.size(); ++i)
        if (const Ref<Drawable>& graphic = _graphicsElementsToFade[i])
            graphic->color = colors[i].WithAlpha(Between(_transparentAlpha, _opaqueAlpha, shownShare));
}

Tween ImagesFader::Fade(bool in) {
    // A hide that is a quarter done paints 1 - 0.25 = 0.75 of the way to the opaque alpha.
    return AnimateShare(*this, _fadeTime, Ease::Linear, [this, in](float share) { Paint(in ? share : 1 - share); });
}

void ImagesFader::Show(std::function<void()> onComplete) {
    Clear();
    for (const Ref<Drawable>& graphic : _graphicsElementsToFade)
        if (graphic) graphic->object->SetActive(true);
    fade = Fade(true);
    if (onComplete) fade.OnComplete(std::move(onComplete));
}

void ImagesFader::Hide(std::function<void()> onComplete) {
    CancelTweens();
    fade = Fade(false);
    if (onComplete) fade.OnComplete(std::move(onComplete));
}

void ImagesFader::Clear() {
    CancelTweens();
    Paint(0);
}

void ImageFaderBlink::Settings(SettingList& list) {
    ImagesFader::Settings(list);
    list("_blinkOnAwake", _blinkOnAwake)("_loopsCount", _loopsCount);
}

void ImageFaderBlink::Created() {
    Init();
    if (_blinkOnAwake) StartBlink();
}

void ImageFaderBlink::StartBlink() {
    // Times counts single runs, and there and back are two: 3 loops make 6 runs.
    Fade(false).PingPong().Times(_loopsCount < 0 ? forEver : 2 * _loopsCount);
}

void UIScreenFader::Settings(SettingList& list) {
    list("_imagesToFade", _imagesToFade)("_fadeTime", _fadeTime);
    list.Operation("FadeIn", [this] { FadeIn(); }).Operation("FadeOut", [this] { FadeOut(); });
}

void UIScreenFader::Created() {
    if (Instance) Instance->object->Destroy();
    Instance = this;
}

void UIScreenFader::Fade(bool in) {
    // Set before the fade starts, so a fade-out lets touches through from its first moment.
    _imagesToFade->takesTouches = in;
    fade.Stop();
    fade = _imagesToFade->FadeTo(in ? 1 : 0, _fadeTime, Ease::Linear).OnComplete([in] {
        (in ? OnFadeInEnd : OnFadeOutEnd).Raise();
    });
}

void DayPreset::Settings(SettingList& list) {
    list("ImageColor", ImageColor)("StartHour", StartHour)("EndHour", EndHour);
}

void ImageColorChangerByDayTime::Settings(SettingList& list) {
    list("_image", _image)("_dayPresets", _dayPresets);
}

void ImageColorChangerByDayTime::SetColor() {
    const int hour = DateTime::Now().Hour();
    // Hours run from 0 to 23, so a night from 22 to 6 takes two presets, 22 to 24 and 0 to 6.
    const auto preset =
        std::ranges::find_if(_dayPresets, [&](const DayPreset& one) { return one.StartHour <= hour && hour < one.EndHour; });
    if (_image && preset != _dayPresets.end()) _image->color = preset->ImageColor;
}

}
