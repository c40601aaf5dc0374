// How a drawable's pixels are coloured. Several may share one material; docs/drawing.md lists the effects and their values.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"
#include <array>

namespace engine {

// One to four numbers.
struct Value {
    Value(float x = 0, float y = 0, float z = 0, float w = 0) : x(x), y(y), z(z), w(w) {}
    Value(Vector vector) : Value(vector.x, vector.y) {}
    Value(Color color) : Value(color.r, color.g, color.b, color.a) {}
    Color AsColor() const { return {x, y, z, w}; }
    bool operator==(const Value&) const = default;
    float x, y, z, w;
};

// Values by name. A drawable's own come first, then its material's, then the global ones.
class Values {
public:
    void Set(std::string_view name, Value value);
    const Value* Find(std::string_view name) const;
    bool Empty() const { return all.empty(); }

private:
    std::vector<std::pair<std::string, Value>> all;
};

// They hold for everything that is drawn, until this scope ends.
Values& GlobalValues(Scope& scope);

// A .glsl resource that defines `vec4 Shade(vec2 at)`. Its uniforms are filled with the values of their names.
struct Shader {
    static std::shared_ptr<Shader> Load(Resources& resources, const std::string& path);
    std::string name, text;
};

NAMED_ENUM(Effect, None, Grey, Darken, Ring, Shine, Scroll, Iris, Blur, Silhouette, Shape);
// Erase takes away what lies in a render texture; Replace also overwrites its alpha.
NAMED_ENUM(Blend, Normal, Additive, Multiply, Erase, Replace);
// What Marks is not seen itself, but is the shape for those with the same stencil number.
NAMED_ENUM(StencilUse, None, Marks, Inside, Outside);

struct Material {
    // A .json resource, shared by all in the scope that name it; none if it is missing.
    static std::shared_ptr<Material> Load(Scope& scope, std::string_view path);
    void Settings(SettingList& list);
    // Like values.Set, but also knows "_Color".
    void Set(std::string_view name, Value value);

    Color color; // "_Color": a second factor beside the drawable's own colour
    Effect effect = Effect::None;
    Blend blend = Blend::Normal;
    StencilUse stencilUse = StencilUse::None;
    int stencil = 0;
    Values values;
    std::shared_ptr<const Shader> shader; // in place of an effect
    Sprite second;                        // a further picture for the shader
    float margin = 0;                     // how far the shader draws beyond a sprite's rim, in pixels of the picture
};

// Looks in all three places. The first two may be none.
std::optional<Value> FindValue(std::string_view name, const Values* own, const Material* material);

void Read(Value& value, const Node& from);
void Read(Values& values, const Node& from);
void Read(std::shared_ptr<const Shader>& shader, const Node& from);
// A file's path for a shared one, or its settings for one of its own.
void Read(std::shared_ptr<Material>& material, const Node& from);

}
