/*
 * Finds named numbers for drawing and loads the shaders and materials that carry them. Files and
 * defaults reach a material through the Read overloads and Settings; at drawing time FindValue
 * searches the drawable, the material and then the scopes. Loaded materials and global values live
 * in a system of their scope.
 */
#include "engine/drawing/Material.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"
#include <ranges>

namespace engine {

namespace {

struct MaterialsOfScope : System {
    using System::System;
    Values global;
    std::map<std::string, std::shared_ptr<Material>, std::less<>> shared;
};

// The last scope in the list wins, so a later one can override a name that an earlier one has set.
const Value* FindGlobal(std::string_view name) {
    const std::vector<Scope*> scopes = Engine::Current().Scopes();
    for (const Scope* scope : scopes | std::views::reverse)
        if (const auto* materials = scope->Find<MaterialsOfScope>())
            if (const Value* found = materials->global.Find(name)) return found;
    return nullptr;
}

}

// Replaces a known name in place, so that names stay unique. A new one may move the others in
// memory: pointers from an earlier Find no longer hold then.
void Values::Set(std::string_view name, Value value) {
    const auto at = std::ranges::find(all, name, &std::pair<std::string, Value>::first);
    if (at == all.end()) all.emplace_back(name, value);
    else at->second = value;
}

const Value* Values::Find(std::string_view name) const {
    for (const auto& [known, value] : all)
        if (known == name) return &value;
    return nullptr;
}

Values& GlobalValues(Scope& scope) {
    return scope.Get<MaterialsOfScope>().global;
}

std::optional<Value> FindValue(std::string_view name, const Values* own, const Material* material) {
    const Value* found = own ? own->Find(name) : nullptr;
    if (!found && material) found = material->values.Find(name);
    if (!found) found = FindGlobal(name);
    // A copy, which stays valid when the values change later.
    return found ? std::optional(*found) : std::nullopt;
}

std::shared_ptr<Shader> Shader::Load(Resources& resources, const std::string& path) {
    const auto file = resources.Find(path, {".glsl"});
    // A file that is found but can't be read gives a shader with empty text, not null.
    return file ? std::make_shared<Shader>(path, ReadFile(*file).Or("")) : nullptr;
}

std::shared_ptr<Material> Material::Load(Scope& scope, std::string_view path) {
    // The entry exists before the file is read. If that fails it stays null, and the next call
    // tries again.
    auto& kept = scope.Get<MaterialsOfScope>().shared[std::string(path)];
    if (kept) return kept;
    if (auto read = LoadRecord<Material>(scope, path)) kept = std::make_shared<Material>(std::move(*read));
    return kept;
}

void Material::Settings(SettingList& list) {
    list("_Color", color);
    list("effect", effect);
    list("blend", blend);
    list("stencilUse", stencilUse);
    list("stencil", stencil);
    list("values", values);
    list("shader", shader);
    list("second", second);
    list("margin", margin);
}

void Material::Set(std::string_view name, Value value) {
    // The painter takes a material's colour from this field and doesn't look for it among the
    // material's values.
    if (name == "_Color") color = value.AsColor();
    else values.Set(name, value);
}

void Read(Value& value, const Node& from) {
    if (const auto color = ParseColor(from.value.AsText())) {
        value = *color;
        return;
    }
    // One place is ready for a single number. What is missing becomes 0: 3 gives 3, 0, 0, 0.
    std::vector<float> numbers(1);
    if (from.value.IsNumber()) Read(numbers[0], from);
    else Read(numbers, from);
    if (numbers.size() > 4) from.Expected("at most four numbers");
    numbers.resize(4);
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void Read(Values& values, const Node& from) {
    for (const auto& [name, member] : from.Members()) {
        Value value;
        Read(value, member);
        values.Set(name, value);
    }
}

void Read(std::shared_ptr<const Shader>& shader, const Node& from) {
    std::string path;
    Read(path, from);
    shader = from.reading.scope.resources.Load<Shader>(path);
    if (!shader) from.Complain("no shader '" + path + "'");
}

void Read(std::shared_ptr<Material>& material, const Node& from) {
    if (from.IsNull()) {
        material = nullptr;
    } else if (from.value.IsText()) {
        material = Material::Load(from.reading.scope, from.value.AsText());
        if (!material) from.Complain("no material '" + from.value.AsText() + "'");
    } else {
        // A new one, because the old one may be shared with other drawables.
        material = std::make_shared<Material>();
        Read(*material, from);
    }
}

}
