/*
 * Edits a line or block of text with the keyboard. SetEditing turns the field on and off and
 * subscribes it to Input only in between; OnTyped and OnKey then change the text through SetText
 * and the caret through MoveCaret. The caret counts characters, not bytes. LateUpdate brings label
 * and caret mark in step with that state, so the handlers do not touch them.
 */
#include "engine/canvas/TextField.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"

namespace engine {

static constexpr float caretWidth = 4;

void TextField::Settings(SettingList& list) {
    Control::Settings(list);
    list("text", text)("placeholder", placeholder)("limit", limit)("digitsOnly", digitsOnly)("secret", secret);
    list("wraps", wraps);
    list("label", label)("caretMark", caretMark)("textColor", textColor)("placeholderColor", placeholderColor);
}

void TextField::Created() {
    if (!label) AddParts();
    label->style.tags = false;
    label->style.wrap = wraps;
    if (wraps) label->style.verticalAlign = VerticalAlign::Top;
    if (!caretMark) {
        Panel& mark = AddPart(*label->object, "Caret", palette::teal);
        mark.radius = mark.border = 0;
        mark.takesTouches = false;
        caretMark = Rect::Of(*mark.object);
    }
    Control::Created();
    ShowText();
    ShowCaret();

    // FindAbove makes a touch on one of the field's own parts count as its own. Any other press
    // ends the editing.
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, [this](const Touch& touch) {
        if (!touch.touched || touch.touched->FindAbove<TextField>() != this) SetEditing(false);
    });
}

void TextField::AddParts() {
    Object& window = AddPart(*object, "Box", palette::white).object->Add("Window");
    window.Add<RectClip>();
    Edges insets{.left = 20, .right = 20};
    if (wraps) insets.top = insets.bottom = 12;
    Rect::Of(window).SetInsets(insets);
    label = window.Add("Text").Add<Label>();
    label->style.align = TextAlign::Left;
    label->padding = {.left = caretWidth, .right = caretWidth};
}

void TextField::Disabled() {
    Control::Disabled();
    SetEditing(false);
}

void TextField::SetText(std::string to) {
    // Raises only on a real change, with the text already replaced. Neither the limit nor
    // digitsOnly is applied here, and the caret stays as it was.
    if (std::exchange(text, to) != to) changed.Raise(to);
}

void TextField::SetEditing(bool on) {
    if (on == editing || (on && !(Running() && Interactable()))) return;
    // The others stop first, so that two fields do not listen at once. This one is not editing
    // yet, so its own call returns at once.
    if (on)
        for (const Ref<TextField>& other : FindAllInScene<TextField>())
            if (other) other->SetEditing(false);
    editing = on;
    Listen(on);
    MoveCaret(int(CharacterCount(text)));
    editingChanged.Raise(on);
}

// Only while it is edited: so the key that brings the keyboard here from another field is not heard a second time.
void TextField::Listen(bool on) {
    Input& input = Engine::Current().Get<Input>();
    if (on) {
        input.typed.Subscribe(*this, &TextField::OnTyped);
        input.keyPressed.Subscribe(*this, &TextField::OnKey);
    } else {
        input.typed.Unsubscribe(*this);
        input.keyPressed.Unsubscribe(*this);
    }
}

int TextField::Caret() const {
    // The stored caret may lie outside the text, since Left at the start stores -1 and SetText can
    // shorten the text. Readers take it from here, so Right after that goes to 1 and not to 0.
    return std::clamp(caret, 0, int(CharacterCount(text)));
}

void TextField::MoveCaret(int to) {
    caret = to;
    allSelected = false;
    // Starts the blinking anew, so the caret is visible right after each move.
    caretMovedAt = GetClock().unscaledTime;
}

void TextField::SelectAll() {
    MoveCaret(int(CharacterCount(text)));
    allSelected = !text.empty();
}

// Behind a popup or panel that came later it keeps the keyboard, but hears nothing.
bool TextField::Hears() const {
    return editing && !Engine::Current().Get<TouchRouter>().BehindShade(*object);
}

void TextField::Clicked(Touch& touch) {
    SetEditing(true);
    // SetEditing refuses a field that is not running or not interactable, so this asks again.
    if (editing) MoveCaret(label->Layout().CaretNearest(touch.In(*label->object)));
}

void TextField::OnTyped(const std::string& characters) {
    if (!Hears()) return;
    // Works on copies and stores them once at the end, so a batch of characters raises changed
    // once. If none is taken, the text and the selection stay.
    std::string now = allSelected ? "" : text;
    int at = allSelected ? 0 : Caret();
    bool took = false;
    for (const char32_t typed : DecodeUtf8(characters)) {
        if (typed < U' ' || (digitsOnly && (typed < U'0' || typed > U'9'))) continue;
        std::string next = now;
        int nextAt = at;
        // The caret is a count of characters, but insert wants bytes: the size of the part before
        // it gives them. After one two-byte letter, caret 1 is byte 2.
        if (insert) insert(next, nextAt, typed);
        else next.insert(Substring(now, 0, nextAt++).size(), EncodeUtf8(typed));
        // Drops only this character and tries the next: with a limit of 3, "ab" and a typed "cd"
        // become "abc". A limit of 0 means none.
        if (limit > 0 && int(CharacterCount(next)) > limit) continue;
        now = std::move(next);
        at = nextAt;
        took = true;
    }
    if (!took) return;
    // Before SetText, so that whoever hears changed finds the caret in its new place.
    MoveCaret(at);
    SetText(std::move(now));
}

void TextField::Erase(int index) {
    // Backspace at the start asks for -1.
    if (index < 0) return;
    MoveCaret(index);
    SetText(Substring(text, 0, index) + Substring(text, index + 1));
}

void TextField::OnKey(Key key) {
    if (!Hears()) return;
    if (allSelected && (key == Key::Backspace || key == Key::Delete)) {
        MoveCaret(0);
        return SetText("");
    }
    switch (key) {
    case Key::SelectAll: return SelectAll();
    case Key::Backspace: return Erase(Caret() - 1);
    case Key::Delete: return Erase(Caret());
    case Key::Left: return MoveCaret(Caret() - 1);
    case Key::Right: return MoveCaret(Caret() + 1);
    case Key::Home: return MoveCaret(0);
    case Key::End: return MoveCaret(int(CharacterCount(text)));
    case Key::Back: return SetEditing(false);
    // Editing has ended before submitted is raised, and the copy keeps its text even if a listener
    // changes the field's.
    case Key::Enter: SetEditing(false); return submitted.Raise(std::string(text));
    }
}

void TextField::LateUpdate() {
    Control::LateUpdate();
    if (editing && !Interactable()) SetEditing(false);
    // Before ShowCaret, which asks the label's layout where the caret stands in this text.
    ShowText();
    ShowCaret();
}

void TextField::ShowText() {
    label->color = text.empty() ? placeholderColor : textColor;
    if (text.empty()) label->text = placeholder;
    else if (secret) label->text = EncodeUtf8(std::u32string(CharacterCount(text), U'•'));
    else label->text = text;
}

void TextField::ShowCaret() {
    // Visible for the first 0.6 of each second since the last move: 2.7 seconds after it, the
    // remainder is 0.7 and the caret is hidden.
    const bool blinksOn = std::fmod(GetClock().unscaledTime - caretMovedAt, 1.0) < 0.6;
    Graphic& mark = caretMark->object->Get<Graphic>();
    mark.shown = editing && (blinksOn || allSelected);
    mark.color.a = allSelected ? 0.35f : 1;
    Rect& line = Rect::Of(*label->object);
    if (!editing) {
        line.offset = {};
        return;
    }
    const Box place = label->Layout().Caret(Caret());
    Box marked = place;
    // With everything selected the mark grows over all the places from the start to the caret.
    // Otherwise the loop does not run and the mark is the caret alone.
    for (int i = allSelected ? 0 : Caret(); i < Caret(); ++i) {
        const Box before = label->Layout().Caret(i);
        marked = marked.With(before.min).With(before.max);
    }
    caretMark->SetAnchor(Anchor::Centre);
    caretMark->size = marked.Size() + Vector{caretWidth, 0};
    caretMark->offset = marked.Centre() - line.Area().Centre();
    // Follows the caret's own place, not the marked box, which may be wider than the window.
    SlideToShow(place);
}

// As little as it must, and never so far that room is left behind the text's end.
void TextField::SlideToShow(const Box& place) {
    Vector& offset = Rect::Of(*label->object).offset;
    const Box room = label->TextBox(), end = label->Layout().Caret(int(CharacterCount(text)));
    if (wraps) {
        // The same upright, where the text starts at the top and slides up: a caret 30 below the
        // room asks for an offset of 30.
        const float inSight = std::max(std::min(offset.y, room.max.y - place.max.y), room.min.y - place.min.y);
        offset.y = std::min(inSight, std::max(room.min.y - end.min.y, 0.f));
    } else {
        // In a room from 0 to 200, a caret at 250 asks for an offset of -50. If the text is then
        // cut to end at 220, the next line brings that back to -20, so its end stays at the right
        // edge.
        const float inSight = std::min(std::max(offset.x, room.min.x - place.min.x), room.max.x - place.min.x);
        offset.x = std::max(inSight, std::min(room.max.x - end.min.x, 0.f));
    }
}

}
