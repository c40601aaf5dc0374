// The built-in effects: each is a small shader with at most two values, which every quad may have of its own.
#pragma once
#include "engine/drawing/Material.h"

namespace engine {

struct EffectRecipe {
    struct Parameter {
        const char* name = "";
        Value otherwise;
    };
    Parameter first, second;
    const char* shade; // the body of `vec4 Shade(vec2 at)`
};

const EffectRecipe& RecipeOf(Effect effect);

}
