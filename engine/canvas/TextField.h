// A text that a person types; Enter submits it. If its file names no label, it makes a box with one.
#pragma once
#include "engine/canvas/Control.h"
#include "engine/canvas/Palette.h"
#include "engine/touch/Input.h"

namespace engine {

class Label;
class Rect;

class TextField : public Control {
public:
    Event<const std::string&> changed, submitted;
    Event<bool> editingChanged;

    std::string text; // writing it raises nothing
    std::string placeholder;
    int limit = 0; // of characters; 0 is none
    bool digitsOnly = false, secret = false;
    bool wraps = false; // it fills its box line by line from the top, and slides up instead of sideways
    Ref<Label> label;   // shows the text or the placeholder, and slides within its parent to keep the caret in sight
    Color textColor = palette::ink, placeholderColor = palette::ink.WithAlpha(0.4f);
    // In place of inserting a typed character: it makes of text and caret what it likes.
    std::function<void(std::string& text, int& caret, char32_t typed)> insert;

    void Settings(SettingList& list) override;
    void Created() override;
    void Disabled() override;
    void LateUpdate() override;
    void Clicked(Touch& touch) override;

    void SetText(std::string to);
    // One field at a time has the keyboard. A press elsewhere ends it.
    void SetEditing(bool on);
    bool Editing() const { return editing; }
    // What is typed next replaces it. Ctrl+A does this.
    void SelectAll();
    // In characters.
    int Caret() const;

private:
    void AddParts();
    void Listen(bool on);
    bool Hears() const;
    void OnTyped(const std::string& characters);
    void OnKey(Key key);
    void Erase(int index);
    void MoveCaret(int to);
    void ShowText();
    void ShowCaret();
    void SlideToShow(const Box& place);

    Ref<Rect> caretMark;
    int caret = 0;
    bool editing = false, allSelected = false;
    double caretMovedAt = 0;
};

}
