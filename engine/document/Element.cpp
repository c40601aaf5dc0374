/*
 * Turns classes, state and own style into one resolved style and passes it to the panel, label,
 * image and groups on the same object. Each late update compares the present causes with those
 * last used, and only a difference leads to Restyle. That either shows the new style at once or
 * starts a glide, which later updates carry on through Show. The shown style is also what the
 * layout in Flow reads.
 */
#include "engine/document/Element.h"
#include "engine/base/Strings.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Control.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/document/Document.h"
#include "engine/scene/Settings.h"

namespace engine {

void Element::Settings(SettingList& list) {
    list("class", classes)("style", style)("text", text)("picture", picture);
}

void Element::Created() {
    Flow::Created();
    panel = object->GetOrAdd<Panel>();
    // An image or label that is already there keeps its content, as only a missing one is filled
    // from the settings.
    if (picture && !object->Find<Image>()) GetImage().sprite = picture;
    label = object->Find<Label>();
    if (!text.empty() && !label) SetText(text);
    Restyle();
}

// By now it has its final place in the tree, and its control.
void Element::Started() {
    control = object->Find<Control>();
    Restyle();
}

Label& Element::GetLabel() {
    object->GetOrAdd<Panel>(); // first, so that it lies behind
    label = object->GetOrAdd<Label>();
    ShowText();
    return *label;
}

Image& Element::GetImage() {
    object->GetOrAdd<Panel>();
    if (const auto own = object->Find<Image>()) return *own;
    return object->Add<Image>([](Image& image) {
        image.keepsAspect = true;
        image.takesTouches = false;
    });
}

void Element::SetText(std::string to) {
    GetLabel().text = std::move(to);
}

void Element::SetClass(std::string_view name, bool on) {
    // Leaving early keeps a name from being listed twice, and a class that is already on keeps its
    // place in the order.
    if (HasClass(name) == on) return;
    std::vector<std::string> all = SplitNonEmpty(classes, " ");
    if (on) all.emplace_back(name);
    else std::erase(all, name);
    classes = Join(all, " ");
}

bool Element::HasClass(std::string_view name) const {
    return std::ranges::count(SplitNonEmpty(classes, " "), name) > 0;
}

Object* Element::FindObject(std::string_view name) const {
    Object* found = nullptr;
    // The walk goes on as long as it gets true, so it ends at the first match. The element itself
    // does not count.
    object->Walk(Search::All, [&](Object& one) {
        if (one.name == name && &one != object) found = &one;
        return !found;
    });
    return found;
}

std::string_view Element::State() const {
    if (!control) return {};
    return !control->interactable ? ":disabled" : control->Held() ? ":pressed" : "";
}

Style Element::Resolve() const {
    // Set, so that a transition has something to start from.
    Style all{.padding = Edges{}, .margin = Edges{}, .opacity = 1, .radius = 0, .border = 0};
    if (const auto document = object->FindAbove<Document>()) {
        const std::vector<std::string> names = SplitNonEmpty(classes, " ");
        for (const std::string& name : names) document->ApplyClass(name, all);
        // A second pass, so that a state beats every plain class: with "key large", the size of
        // "key:pressed" wins over that of "large".
        if (!State().empty())
            for (const std::string& name : names) document->ApplyClass(name + std::string(State()), all);
    }
    all.Apply(style);
    return all;
}

void Element::Restyle() {
    causes = {style, classes, State()};
    // Starting from what is shown now lets a change in the middle of a glide go on without a leap.
    from = shown;
    to = Resolve();
    // The object's scale is left alone unless a style speaks of it.
    if (from.scale && !to.scale) to.scale = 1;
    if (to.scale && !from.scale) from.scale = 1;
    elapsed = 0;
    // An unset transition is not above zero either, so the late update may read its value while
    // gliding.
    gliding = seen && to.transition > 0;
    if (!gliding) Show(to);
}

void Element::LateUpdate() {
    if (causes.own != style || causes.classes != classes || causes.state != State()) Restyle();
    // Set only after the check, so that a style given before the first late update appears at
    // once.
    seen = true;
    if (!gliding) return;
    elapsed += GetClock().unscaledFrameTime;
    gliding = elapsed < *to.transition;
    Show(gliding ? Between(from, to, Eased(to.ease.value_or(Ease::OutQuad), elapsed / *to.transition)) : to);
}

void Element::Show(const Style& now) {
    // Stored before anything else, since ShowText reads it.
    const Style before = std::exchange(shown, now);
    panel->fill = now.background.value_or(palette::none);
    panel->borderColor = now.borderColor.value_or(palette::ink);
    // Radius, border and opacity can be read unasked because Resolve starts with them set and
    // Apply never unsets any.
    panel->radius = *now.radius;
    panel->border = *now.border;
    panel->takesTouches = now.takesTouches.value_or(now.background.has_value());
    if (now.scale) object->scale = Vector::Both(*now.scale);
    // Few elements need these two. A copy brings its original's along.
    if (now.opacity != before.opacity && (now.opacity != 1 || object->Find<CanvasGroup>()))
        object->GetOrAdd<CanvasGroup>().alpha = *now.opacity;
    if (now.display == false || object->Find<Group>()) object->GetOrAdd<Group>().shown = now.display.value_or(true);
    if (label) ShowText();
}

void Element::ShowText() {
    label->padding = shown.padding.value_or(Edges{});
    if (shown.color) label->color = *shown.color;
    if (shown.fontSize) label->style.fontSize = *shown.fontSize;
    if (shown.bold) label->style.bold = *shown.bold;
    if (const auto align = shown.textAlign)
        label->style.align = align == Align::Start ? TextAlign::Left : align == Align::End ? TextAlign::Right : TextAlign::Centre;
}

}
