/*
 * Settings, sorting layers and materials of drawables. Settings offer the members under the names
 * that a scene file uses. A layer's name becomes a rank, counted from Default in the scope's list;
 * Named and Read both ask FindSortingLayer for it, but on an unknown name the one falls back to
 * Default, while the other complains and leaves the layer as it was.
 */
#include "engine/drawing/Drawable.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

namespace engine {

static std::optional<SortingLayer> FindSortingLayer(Scope& scope, std::string_view name) {
    using Names = std::vector<std::string>;
    const Names names = LoadRecord<Names>(scope, "SortingLayers").value_or(Names{"Background", "Default", "Foreground", "UI"});
    const auto at = std::ranges::find(names, name);
    if (at == names.end()) return name == "Default" ? std::optional(SortingLayer{}) : std::nullopt;
    const auto usual = std::ranges::find(names, "Default");
    // In the usual list Background is -1, Default 0 and UI 2. A list without Default counts from
    // 1, so its layers lie in front of rank 0.
    return SortingLayer{std::int8_t(usual == names.end() ? at - names.begin() + 1 : at - usual)};
}

SortingLayer SortingLayer::Named(Scope& scope, std::string_view name) {
    const auto found = FindSortingLayer(scope, name);
    if (!found) Log(LogLevel::Fault, "no sorting layer '" + std::string(name) + "'");
    return found.value_or(SortingLayer{});
}

void Read(SortingLayer& layer, const Node& from) {
    std::string name = "Default";
    Read(name, from);
    if (const auto found = FindSortingLayer(from.reading.scope, name)) layer = *found;
    else from.Complain("no sorting layer '" + name + "'");
}

void Drawable::Settings(SettingList& list) {
    list("shown", shown);
    list("sortingLayer", sortingLayer);
    list("order", order);
    list("masked", masked);
    list("color", color);
    list("material", material);
    list("values", values);
}

Material& Drawable::OwnMaterial() {
    if (!material) material = std::make_shared<Material>();
    else if (material.use_count() > 1) material = std::make_shared<Material>(*material);
    return *material;
}

Tween Drawable::FadeTo(float alpha, float seconds, Ease ease) {
    return Animate(*this, color.a, alpha, seconds, ease);
}

Tween Drawable::ColorTo(Color to, float seconds, Ease ease) {
    return Animate(*this, color, to, seconds, ease);
}

void Group::Settings(SettingList& list) {
    list("shown", shown);
    list("sortingLayer", sortingLayer);
    list("order", order);
    list("overlay", overlay);
}

void Opacity::Settings(SettingList& list) {
    list("alpha", alpha);
}

}
