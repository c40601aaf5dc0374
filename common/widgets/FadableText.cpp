#include "common/widgets/FadableText.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"

using namespace engine;

namespace common {

void FadableText::Settings(SettingList& list) {
    list("_text", _text);
    list("_alphaPerSecond", _alphaPerSecond);
}

// Its time is reckoned from the alpha of this moment, even if it starts later.
Tween FadableText::Fade(float alpha) {
    return _text->FadeTo(alpha, std::abs(alpha - _text->color.a) / _alphaPerSecond);
}

void FadableText::ShowText(const std::string& targetText) {
    if (_showing && targetText == _currentTarget) return;
    KillTween();
    _showing = true;
    _currentTarget = targetText;
    if (_text->color.a > 0) {
        const auto change = [text = _text, targetText] { text->text = targetText; };
        _tween = Sequence(*_text).Append(Fade(0)).Call(change).Append(Fade(1));
    } else {
        _text->text = targetText;
        _tween = Fade(1);
    }
}

void FadableText::Hide() {
    KillTween();
    _showing = false; // also for a text that had not begun to fade in: it could never be shown again otherwise
    if (_text->color.a > 0) _tween = Fade(0);
}

void CrossfadeTextGroup::Settings(SettingList& list) {
    list("_texts", _texts);
}

void CrossfadeTextGroup::SetText(const std::optional<std::string>& targetText) {
    if (targetText == _currentText || _texts.empty()) return;
    _texts[_currentIndex]->Hide();
    _currentText = targetText;
    _currentIndex = (_currentIndex + 1) % _texts.size();
    if (targetText && !targetText->empty()) _texts[_currentIndex]->ShowText(*targetText);
}

}
