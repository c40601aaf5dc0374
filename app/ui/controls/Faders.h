// Small components that fade and tint pictures.
#pragma once
#include "engine/canvas/Graphic.h"

namespace app {

// Fades some graphics in and out together. Each keeps the colour that it had at Init.
class ImagesFader : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { Init(); }

    void Init();
    // Both begin at the other end, and call off what was running with its `onComplete`. Show activates the graphics' objects.
    void Show(std::function<void()> onComplete = {});
    void Hide(std::function<void()> onComplete = {});
    void CancelTweens() { fade.Stop(); }
    // At once.
    void Clear();
    float FadeTime() const { return _fadeTime; }

protected:
    engine::Tween Fade(bool in);

private:
    void Paint(float shownShare);

    std::vector<engine::Ref<engine::Drawable>> _graphicsElementsToFade;
    float _opaqueAlpha = 1, _transparentAlpha = 0, _fadeTime = 0.3f;
    std::vector<engine::Color> colors;
    engine::Tween fade;
};

class ImageFaderBlink : public ImagesFader {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void StartBlink();

private:
    bool _blinkOnAwake = true;
    int _loopsCount = engine::forEver; // there and back is one
};

// A curtain over all of the screen, which takes the touches while it is drawn.
class UIScreenFader : public engine::Component {
public:
    // A new one destroys the object of the one before.
    static inline engine::Ref<UIScreenFader> Instance;
    static inline engine::Event<> OnFadeInEnd, OnFadeOutEnd;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void FadeIn() { Fade(true); }
    void FadeOut() { Fade(false); }

private:
    void Fade(bool in);

    engine::Ref<engine::Graphic> _imagesToFade;
    float _fadeTime = 0.5f;
    engine::Tween fade;
};

struct DayPreset {
    void Settings(engine::SettingList& list);

    engine::Color ImageColor;
    int StartHour = 0, EndHour = 0; // up to, but without, the end
};

// Tints a picture by the first preset that holds the local hour.
class ImageColorChangerByDayTime : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Enabled() override { SetColor(); }
    void SetColor();

private:
    engine::Ref<engine::Drawable> _image;
    std::vector<DayPreset> _dayPresets;
};

}
