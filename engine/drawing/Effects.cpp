/*
 * Pairs the GLSL body of each built-in effect with the names and defaults of its values, and finds
 * the recipe for an enumerator. A body reads the quad's values as first and second, and its place
 * on the quad as at, with the middle at .5. Colours have alpha multiplied in, so a colour that a
 * body mixes in must be scaled by alpha too.
 */
#include "engine/drawing/Effects.h"

namespace engine {

namespace {

const EffectRecipe none{.shade = "return Plain();"};

// The weights add up to 1, so white stays white.
const EffectRecipe grey{.first = {"_Amount", 1}, .shade = R"(
    vec4 color = Plain();
    return vec4(mix(color.rgb, vec3(dot(color.rgb, vec3(.3, .59, .11))), first.x), color.a);
)"};

// The product of the steps is 1 just inside the area. The defaults take the whole quad to half its
// brightness.
const EffectRecipe darken{.first = {"_Area", {0, 0, 1, 1}}, .second = {"_Amount", 0.5f}, .shade = R"(
    vec4 color = Plain();
    vec2 inside = step(first.xy, at) * step(at, first.zw);
    return vec4(color.rgb * (1. - second.x * inside.x * inside.y), color.a);
)"};

// Share, inner and outer radius; the start in turns clockwise from the top, and 1 to run against the clock.
const EffectRecipe ring{.first = {"_Share", {1, 0, 2}}, .second = {"_Start", {}}, .shade = R"(
    vec2 away = at - .5;
    float radius = length(away) * 2.;
    float soft = fwidth(radius);
    float turn = fract((atan(away.x, away.y) / 6.2831853 - second.x) * (second.y > 0. ? -1. : 1.));
    float inner = first.y > 0. ? smoothstep(0., soft, radius - first.y) : 1.;
    float outer = first.z > 0. ? smoothstep(0., soft, first.z - radius) : 1.;
    float filled = first.x >= 1. ? 1. : clamp((first.x - turn) * 6.2831853 * max(radius, .01) / soft, 0., 1.);
    return Plain() * inner * outer * filled;
)"};

// The band leans: at the default place its middle lies at x 0.7 where y is 0, and at 0.3 where y
// is 1.
const EffectRecipe shine{.first = {"_Shine", {0.5f, 0.2f}}, .second = {"_ShineColor", {1, 1, 1, 0.7f}}, .shade = R"(
    vec4 color = Plain();
    float band = 1. - smoothstep(0., first.y, abs(at.x + (at.y - .5) * .4 - first.x));
    return vec4(mix(color.rgb, second.rgb * color.a, second.a * band), color.a);
)"};

// Wraps after tiling: two tiles turn x 0.75 into 1.5, which shows the picture at 0.5.
const EffectRecipe scroll{.first = {"_Offset", {}}, .second = {"_Tiling", {1, 1}}, .shade = R"(
    return Picture(fract(at * second.xy + first.xy));
)"};

// Centre in shares; radius and softness in heights of the quad.
const EffectRecipe iris{.first = {"_Iris", {0.5f, 0.5f, 0.3f, 0.02f}}, .shade = R"(
    float away = length((at - first.xy) * vec2(aspect, 1.));
    float soft = max(first.w, .001);
    return Plain() * smoothstep(first.z - soft, first.z, away);
)"};

// Samples on a spiral, as the seeds of a sunflower lie.
const EffectRecipe blur{.first = {"_Radius", 4}, .shade = R"(
    vec4 sum = vec4(0.);
    for (int i = 0; i < 24; ++i) {
        float share = (float(i) + .5) / 24.;
        vec2 by = vec2(cos(float(i) * 2.4), sin(float(i) * 2.4)) * sqrt(share) * first.x * pixelSize;
        sum += Softened(clamp(at + by, 0., 1.), first.x * .4) * (1. - share);
    }
    return sum / 12.;
)"};

const EffectRecipe silhouette{.shade = "return vec4(Plain().a);"};

// Dividing by the change per screen pixel keeps the edge about a pixel wide at any scale. The
// floor of .004 avoids dividing by zero where alpha is flat.
const EffectRecipe shape{.first = {"_Cutoff", 0.2f}, .shade = R"(
    float alpha = Plain().a;
    return vec4(first.x > 0. ? clamp((alpha - first.x) / max(fwidth(alpha), .004) + .5, 0., 1.) : alpha);
)"};

}

const EffectRecipe& RecipeOf(Effect effect) {
    switch (effect) {
    case Effect::None: break;
    case Effect::Grey: return grey;
    case Effect::Darken: return darken;
    case Effect::Ring: return ring;
    case Effect::Shine: return shine;
    case Effect::Scroll: return scroll;
    case Effect::Iris: return iris;
    case Effect::Blur: return blur;
    case Effect::Silhouette: return silhouette;
    case Effect::Shape: return shape;
    }
    // Reached by None, and by a value that no case names.
    return none;
}

}
