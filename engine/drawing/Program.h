// A shader on the graphics card: the same frame for all, round one `vec4 Shade(vec2 at)`.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"

namespace engine {

enum TextureUnit { picturesUnit, masksUnit, rowsUnit, secondUnit };
inline constexpr int rowsPerLine = 256;

class Program {
public:
    // An empty `shade` shows pictures as they are. A wrong one is a fault in the log, and does the same.
    Program(const std::string& name, std::string_view shade, bool masked, bool tinted = true);
    Program(const Program&) = delete;
    ~Program();

    void Use(const View& view) const;
    // Fills the uniforms that its own text declares.
    void Fill(const Painting::Shading& shading) const;

private:
    struct Uniform {
        std::string name;
        int location;
        unsigned type;
    };
    Result<> Link(std::string_view shade, bool masked);
    void FindUniforms();

    const bool tinted;
    unsigned program = 0;
    int eye = -1, turn = -1, secondPlace = -1;
    std::vector<Uniform> own;
};

}
