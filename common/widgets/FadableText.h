// Texts that fade out and in when their content changes.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Text;
}

namespace common {

class FadableText : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void ShowText(const std::string& targetText);
    void Hide();
    void KillTween() { _tween.Stop(); }

private:
    engine::Tween Fade(float alpha);

    engine::Ref<engine::Text> _text;
    float _alphaPerSecond = 3;

    engine::Tween _tween;
    bool _showing = false;
    std::string _currentTarget;
};

// Takes its texts in turn: the old one fades out while the new one fades in.
class CrossfadeTextGroup : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // An empty text, or none, only fades the old one out.
    void SetText(const std::optional<std::string>& targetText);

private:
    std::vector<engine::Ref<FadableText>> _texts;

    std::size_t _currentIndex = 0;
    std::optional<std::string> _currentText;
};

}
