// The barest drawing that there is, to hold the engine's against.
#pragma once
#include "engine/device/GraphicsContext.h"
#include "engine/drawing/Pixels.h"
#include <GLES3/gl3.h>
#include <SDL.h>

namespace bench {

using engine::GraphicsContext, engine::Pixels, engine::Vector;

inline constexpr const char* bareVertices = R"(
layout(location = 0) in vec4 corner;
out vec2 spot;
void main() { gl_Position = vec4(corner.xy, 0., 1.); spot = corner.zw; })";
inline constexpr const char* bareFragments = R"(
precision highp float;
in vec2 spot;
uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, spot); })";

// The same quads from one plain texture, straight into the window.
class BareQuads {
public:
    BareQuads(const Pixels& pixels, const std::vector<Vector>& middles, Vector screen) : screen(screen) {
        // Both shaders are built from two strings, the version text first, because GLSL accepts a
        // version directive only ahead of all other code.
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
        // The default filter expects smaller mipmap levels. Only level 0 is uploaded, so without
        // this line the texture would be incomplete and sample as black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixels.width, pixels.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
        // Middles are in pixels from the centre of the screen. With a picture 100 wide on a screen
        // 400 wide and a middle at 0, u = 0 gives (0 - 50) / 400 * 2 = -0.25 and u = 1 gives 0.25.
        for (const Vector middle : middles)
            for (const Vector uv : {Vector{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}})
                corners.insert(
                    corners.end(),
                    {(middle + (uv - Vector::Both(0.5f)) * Vector{float(pixels.width), float(pixels.height)}) / screen * 2, uv});
    }

    void Frame() const {
        // The engine's vertex array and buffer are noted here and bound again at the end. The
        // program, texture, viewport and blending stay as set below.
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
        // One attribute of four floats covers two Vectors, the place and the spot, which lie
        // tightly packed. This is why the draw call halves the size of the list.
        glVertexAttribPointer(0, 4, GL_FLOAT, false, 0, nullptr);
        glEnableVertexAttribArray(0);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size() / 2));
        SDL_GL_SwapWindow(GraphicsContext::Get().SystemWindow());
        // Waits until the driver is done, so that a caller's clock covers the drawing and not just
        // the queueing of commands.
        glFinish();
        glBindVertexArray(GLuint(enginesArray));
        glBindBuffer(GL_ARRAY_BUFFER, GLuint(enginesBuffer));
    }

private:
    void BindTexture() const {
        // The sampler uniform is not set anywhere, so it keeps its initial value 0 and reads from
        // this unit.
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, texture);
    }

    Vector screen;
    std::vector<Vector> corners; // a place and a spot of the picture in turn
    GLuint program = glCreateProgram(), array = 0, buffer = 0, texture = 0;
};

}
