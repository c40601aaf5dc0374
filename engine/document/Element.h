// A part of a document: a styled box with a text, a picture or further elements. Controls go on the same object.
#pragma once
#include "engine/document/Flow.h"
#include "engine/drawing/Sprite.h"

namespace engine {

class Control;
class Document;
class Image;
class Label;
class Panel;

class Element : public Flow {
public:
    Style style; // its own, over its classes'; changes show in the late update

    void Settings(SettingList& list) override;
    void Created() override;
    void Started() override;
    void LateUpdate() override;

    // A later class wins over an earlier one. With a control, "name:pressed" and "name:disabled" apply too.
    void SetClass(std::string_view name, bool on = true);
    bool HasClass(std::string_view name) const;
    // These two are made on first use.
    Label& GetLabel();
    Image& GetImage();
    void SetText(std::string to);

    // The first of this name below it, active or not; T is Object or a component. Find gives none where Named throws.
    template <class T = Element> Found<T> Find(std::string_view name) const {
        Object* found = FindObject(name);
        if constexpr (std::same_as<T, Object>) return {found, *object, name};
        else return {found ? found->Find<T>().Get() : nullptr, *object, name};
    }
    template <class T = Element> T& Named(std::string_view name) const {
        if (const auto found = Find<T>(name)) return *found;
        throw std::runtime_error("no " + NameOf(typeid(T)) + " named '" + std::string(name) + "' in " + object->Path());
    }

private:
    // All from which the style follows.
    struct Causes {
        Style own;
        std::string classes;
        std::string_view state;
    };
    Object* FindObject(std::string_view name) const;
    std::string_view State() const;
    Style Resolve() const;
    void Restyle();
    void Show(const Style& now);
    void ShowText();

    std::string classes, text; // classes are parted by spaces
    Sprite picture;

    Ref<Panel> panel;
    Ref<Label> label;
    Ref<Control> control;
    Causes causes;
    Style from, to;
    float elapsed = 0;
    bool gliding = false, seen = false;
};

}
