// Whole frames in which pixels dominate, as they do on a machine without a graphics card.
#include "engine/Rehearsal.h"
#include "engine/base/Random.h"
#include "engine/device/GraphicsContext.h"
#include "engine/device/Window.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tools/programs/bench/Bench.h"
#include <GLES3/gl3.h>
#include <SDL.h>

using namespace engine;

namespace bench {

namespace {

constexpr const char* bareVertices = R"(
layout(location = 0) in vec4 corner;
out vec2 spot;
void main() { gl_Position = vec4(corner.xy, 0., 1.); spot = corner.zw; })";
constexpr const char* bareFragments = R"(
precision highp float;
in vec2 spot;
uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, spot); })";

// The same quads from one plain texture, straight into the window.
class BareQuads {
public:
    BareQuads(const Pixels& pixels, const std::vector<Vector>& middles, Vector screen) : screen(screen) {
        for (const auto& [kind, body] : {std::pair{GL_VERTEX_SHADER, bareVertices}, {GL_FRAGMENT_SHADER, bareFragments}}) {
            const GLuint shader = glCreateShader(kind);
            const char* texts[] = {GraphicsContext::Get().ShaderVersion(), body};
            glShaderSource(shader, 2, texts, nullptr);
            glCompileShader(shader);
            glAttachShader(program, shader);
        }
        glLinkProgram(program);
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &buffer);
        glGenTextures(1, &texture);
        BindTexture();
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixels.width, pixels.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
        for (const Vector middle : middles)
            for (const Vector uv : {Vector{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}})
                corners.insert(corners.end(), {(middle + (uv - Vector::Both(0.5f)) * float(pixels.width)) / screen * 2, uv});
    }

    void Frame() const {
        GLint enginesArray = 0, enginesBuffer = 0;
        glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &enginesArray);
        glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &enginesBuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, int(screen.x), int(screen.y));
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(program);
        BindTexture();
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Vector)), corners.data(), GL_STREAM_DRAW);
        glVertexAttribPointer(0, 4, GL_FLOAT, false, 0, nullptr);
        glEnableVertexAttribArray(0);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size() / 2));
        SDL_GL_SwapWindow(GraphicsContext::Get().SystemWindow());
        glFinish();
        glBindVertexArray(GLuint(enginesArray));
        glBindBuffer(GL_ARRAY_BUFFER, GLuint(enginesBuffer));
    }

private:
    void BindTexture() const {
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, texture);
    }

    Vector screen;
    std::vector<Vector> corners; // a place and a spot of the picture in turn
    GLuint program = glCreateProgram(), array = 0, buffer = 0, texture = 0;
};

void TranslucentSprites(Bench& bench, const std::string& name, int count, int side) {
    Rehearsal game;
    const auto window = Window::Open(game, "Bench");
    if (!window) throw std::runtime_error(window.Why());
    Object& scene = game.App().AddEmptyScene("Sprites");
    scene.Add<Camera>().size = game.screenSize.y / usualPixelsPerUnit / 2;

    Pixels pixels(side, side);
    for (std::uint32_t& pixel : pixels.rgba) pixel = Premultiplied({Random(0, 1), Random(0, 1), Random(0, 1), 0.5f});
    const Sprite sprite = Sprite::FromPixels("noise", pixels);
    const Vector reach = (game.screenSize - Vector::Both(float(side))) / 2;
    std::vector<Vector> middles;
    while (std::ssize(middles) < count) {
        middles.push_back(reach * Vector{Random(-1, 1), Random(-1, 1)});
        scene.Add("One", middles.back() / usualPixelsPerUnit).Add<SpriteRenderer>().sprite = sprite;
    }
    game.Frame();
    const BareQuads bare(pixels, middles, game.screenSize);
    const auto ours = [&] {
        game.Frame();
        glFinish();
    };
    bench.Compare(name, 1.1, ours, [&] { bare.Frame(); }, 60);
}

}

void PixelCases(Bench& bench) {
    TranslucentSprites(bench, "a whole frame: 2,000 translucent sprites of 64 px", 2000, 64);
    TranslucentSprites(bench, "a whole frame: four of 700 px", 4, 700);
}

}
