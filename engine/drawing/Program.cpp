/*
 * Builds a shader program from two fixed frames and an optional Shade text, then feeds it its
 * uniforms. Link puts defines before the frames to choose their variant; FindUniforms follows once
 * a link succeeds, ties samplers to texture units and lists the uniforms that Fill is to set by
 * name. For drawing, Use comes before Fill, since uniforms go to whichever program is in use.
 */
#include "engine/drawing/Program.h"
#include "engine/base/Log.h"
#include "engine/device/GraphicsContext.h"
#include "engine/drawing/Texture.h"
#include <GLES3/gl3.h>

namespace engine {

namespace {

constexpr const char* precisions = R"(
precision highp float;
precision highp int;
precision highp sampler2D;
precision highp sampler2DArray;
)";

constexpr const char* vertexFrame = R"(
layout(location = 0) in vec4 position; // in the world, and on the page
layout(location = 1) in float depth;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 how; // two bytes of mask, and two of row
uniform vec4 eye;                  // x and y; the half height that is seen is z + w * depth
uniform vec4 turn;                 // cosine, sine, aspect, nearest half height
out vec2 spot;
out vec4 tint;
#ifdef MASKED
flat out uint mask;
#endif
#ifdef SHADED
uniform sampler2D rows;
flat out vec4 place, first, second;
flat out vec2 pixelSize;
flat out float aspect;

vec4 Cell(int column) {
    int row = int(how.z | how.w << 8) - 1;
    return texelFetch(rows, ivec2((row & 255) * 4 + column, row >> 8), 0);
}
#endif

void main() {
    vec2 away = position.xy - eye.xy;
    away = vec2(away.x * turn.x + away.y * turn.y, away.y * turn.x - away.x * turn.y);
    gl_Position = vec4(away.x / turn.z, away.y, -turn.w, eye.z + eye.w * depth);
    spot = position.zw;
    tint = color;
#ifdef MASKED
    mask = how.x;
#endif
#ifdef SHADED
    place = Cell(0);
    first = Cell(1);
    second = Cell(2);
    pixelSize = Cell(3).xy;
    aspect = Cell(3).z;
#endif
}
)";

// Slopes are taken from `spot` before Shade runs, so coordinates that it bends or makes jump don't
// disturb the choice of level. The factor .7 matches the bias of -.5 in Plain, as log2(.7) is
// about -.5. Within blanks what lies outside the picture, where the page may hold others. A mask
// of 134 is 128 + 6: set 5, so layer 1, channel 1, turned inside out. The closing #line makes
// errors count from the first line of the Shade text.
constexpr const char* fragmentFrame = R"(
in vec2 spot;
in vec4 tint;
uniform sampler2DArray pictures;
out vec4 result;

// Leans to the finer level, which keeps outlines crisp.
vec4 Plain() { return texture(pictures, vec3(spot, 0.), -.5); }

#ifdef MASKED
flat in uint mask;
uniform sampler2DArray masks;
#endif
#ifdef SHADED
flat in vec4 place, first, second;
flat in vec2 pixelSize;
flat in float aspect;
uniform sampler2DArray secondPictures;
uniform vec4 secondPlace;
vec2 slopeX, slopeY;

float Within(vec2 at) { return step(max(abs(at.x - .5), abs(at.y - .5)), .5001); }
vec4 Picture(vec2 at) { return textureGrad(pictures, vec3(place.xy + at * place.zw, 0.), slopeX, slopeY) * Within(at); }
vec4 Softened(vec2 at, float pixels) {
    vec2 reach = place.zw * pixelSize * pixels;
    return textureGrad(pictures, vec3(place.xy + at * place.zw, 0.), vec2(reach.x, 0.), vec2(0., reach.y)) * Within(at);
}
vec4 Second(vec2 at) { return texture(secondPictures, vec3(secondPlace.xy + at * secondPlace.zw, 0.)) * Within(at); }
vec4 Shade(vec2 at);
#endif

void main() {
#ifdef SHADED
    slopeX = dFdx(spot) * .7;
    slopeY = dFdy(spot) * .7;
    result = Shade((spot - place.xy) / place.zw) * tint;
#elif defined(UNTINTED)
    result = Plain();
#else
    result = Plain() * tint;
#endif
#ifdef MASKED
    uint set = (mask & 127u) - 1u;
    float cover = texelFetch(masks, ivec3(gl_FragCoord.xy, set >> 2), 0)[set & 3u];
    result *= mask > 127u ? 1. - cover : cover;
#endif
}
#line 1
)";

Result<> Attach(unsigned program, GLenum kind, const std::string& text) {
    const unsigned shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    int compiled = 0;
    char log[2000] = "";
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    // Only marks the shader: being attached, it lives until its program is deleted.
    glDeleteShader(shader);
    if (!compiled) return Failure{log};
    return {};
}

}

Program::Program(const std::string& name, std::string_view shade, bool masked, bool tinted) : tinted(tinted) {
    if (const auto linked = Link(shade, masked); !linked) {
        Log(LogLevel::Fault, "shader '" + name + "': " + linked.Why());
        // The bare frame stands in for a Shade text that fails. If that fails too, the locations
        // stay -1, which GL ignores, and `own` stays empty.
        if (!Link({}, masked)) return;
    }
    FindUniforms();
}

Program::~Program() {
    glDeleteProgram(program);
}

Result<> Program::Link(std::string_view shade, bool masked) {
    // The new program is made first, then the one before it is deleted; on the first call that is
    // 0, which GL ignores.
    glDeleteProgram(std::exchange(program, glCreateProgram()));
    // The version has to lead the text, and the defines must precede the frames that test them.
    const std::string head = std::string(GraphicsContext::Get().ShaderVersion()) + (masked ? "#define MASKED\n" : "") +
                             (shade.empty() ? "" : "#define SHADED\n") + (tinted ? "" : "#define UNTINTED\n") + precisions;
    if (auto attached = Attach(program, GL_VERTEX_SHADER, head + vertexFrame); !attached) return attached;
    if (auto attached = Attach(program, GL_FRAGMENT_SHADER, head + fragmentFrame + std::string(shade)); !attached)
        return attached;
    glLinkProgram(program);
    int linked = 0;
    char log[2000] = "";
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    glGetProgramInfoLog(program, sizeof log, nullptr, log);
    if (!linked) return Failure{log};
    return {};
}

void Program::FindUniforms() {
    // glUniform1i writes to the program in use. Names that this variant lacks give location -1, so
    // the same calls serve every variant.
    glUseProgram(program);
    const auto location = [this](const char* name) { return glGetUniformLocation(program, name); };
    glUniform1i(location("pictures"), picturesUnit);
    glUniform1i(location("masks"), masksUnit);
    glUniform1i(location("rows"), rowsUnit);
    glUniform1i(location("secondPictures"), secondUnit);
    eye = location("eye");
    turn = location("turn");
    secondPlace = location("secondPlace");

    int count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (int i = 0; i < count; ++i) {
        char name[200] = "";
        int size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, GLuint(i), sizeof name, nullptr, &size, &type, name);
        const int at = location(name);
        // The frame's samplers end up in `own` too, but Fill passes over types other than floats
        // and their vectors.
        if (at != eye && at != turn && at != secondPlace) own.push_back({name, at, type});
        // An array is listed by its first element alone, as "name[0]".
        const std::string array(name, std::string_view(name).find('[') + 1);
        // For `glow[3]` GL reports "glow[0]" and size 3; the first is already listed, so this adds
        // "glow[1]" and "glow[2]". Without an array the size is 1 and nothing is added.
        for (int index = 1; index < size; ++index) {
            const std::string element = array + std::to_string(index) + "]";
            own.push_back({element, location(element.c_str()), type});
        }
    }
}

void Program::Use(const View& view) const {
    glUseProgram(program);
    const Vector direction = Vector::Towards(view.rotation);
    // The vertex frame adds z + w * depth, so it needs the half height at depth 0 and its growth
    // per unit of depth.
    glUniform4f(eye, view.position.x, view.position.y, view.HalfHeight(0), view.Widening());
    glUniform4f(turn, direction.x, direction.y, view.aspect, View::nearest);
}

void Program::Fill(const Painting::Shading& shading) const {
    for (const Uniform& uniform : own) {
        // A name without a value is set to Value(), or it would keep what the drawable before left
        // in this program.
        const Value value = FindValue(uniform.name, shading.values, shading.material).value_or(Value());
        if (uniform.type == GL_FLOAT) glUniform1f(uniform.location, value.x);
        else if (uniform.type == GL_FLOAT_VEC2) glUniform2f(uniform.location, value.x, value.y);
        else if (uniform.type == GL_FLOAT_VEC3) glUniform3f(uniform.location, value.x, value.y, value.z);
        else if (uniform.type == GL_FLOAT_VEC4) glUniform4f(uniform.location, value.x, value.y, value.z, value.w);
    }
    const Sprite& second = shading.material->second;
    if (!second) return;
    const Picture::Packing& packing = second.Source()->packing;
    // Narrows the picture's place on its page to the sprite's part: with origin 0.5, span 0.25 and
    // a part from 0.5 to 1, the origin becomes 0.625 and the span 0.125. The picture must have its
    // texture by now.
    const Vector origin = packing.origin + second.Part().min * packing.span;
    const Vector span = second.Part().Size() * packing.span;
    packing.texture->DrawFrom(secondUnit);
    glUniform4f(secondPlace, origin.x, origin.y, span.x, span.y);
}

}
