// Takes the quads of all that is drawn, in world units, so that every camera can use them. It needs no graphics card.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Painting.h"

namespace engine {

// A corner of a free shape.
struct Corner {
    Vector at; // in the units of the placement that it is drawn with
    Vector uv; // in shares of the sprite, from its lower left
    Color color;
    float z = 0;
};

// Every colour here is a further factor: the drawable's own, its material's and the opacities above it are applied already.
// A sprite that is none draws nothing.
class Painter {
public:
    // What is the same for all quads of one drawable.
    struct Brush {
        const Placement* placement = nullptr;
        const Material* material = nullptr;
        const Values* values = nullptr;
        const Clip* clip = nullptr;
        Color color;
        float opacity = 1;
        float pixelsPerUnit = usualPixelsPerUnit; // on the screen
        std::uint8_t audience = 0;                // the object's layer, or overlayAudience
        std::uint8_t mask = 0;                    // see Vertex
        std::uint8_t maskChannel = 0;             // 1 to 4 while a mask's shape is drawn
    };

    explicit Painter(Painting& into);

    // Where the drawable's object stands in the world.
    const Placement& Placed() const { return *brush.placement; }

    // The sprite, stretched over a box. A box whose min and max are swapped mirrors it.
    void Quad(const Sprite& sprite, const Placement& placement, const Box& box);
    void Quad(const Sprite& sprite, const Placement& placement, const Box& box, Color color);
    // Only a part of the sprite, given in shares from its lower left.
    void Quad(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, Color color = {});
    // Nine slices. The rims are `unitsPerPixel` times the sprite's border, and shrink if the box is too small for them.
    // The middle one of a hollow picture is empty, and left out.
    void Sliced(const Sprite& sprite, const Placement& placement, const Box& box, float unitsPerPixel, Color color = {},
                bool hollow = false);
    // Repeated from the lower left, and cut off at the other sides.
    void Tiled(const Sprite& sprite, const Placement& placement, const Box& box, Vector tileSize, Color color = {});
    void Quad(const Sprite& sprite, const Placement& placement, const std::array<Corner, 4>& corners);
    void Triangle(const Sprite& sprite, const Placement& placement, const Corner& a, const Corner& b, const Corner& c);

    // These two hold for the rest of this drawable, in place of what its material says.
    void UseEffect(Effect effect, Value first = {}, Value second = {});
    void UseBlend(Blend blend);
    // Before its first quad: each is a thing of its own, drawn in one piece, and may lag a little behind the next.
    void Scatter() { painting.drawable = 0; }

    // For whoever calls Draw: fill in the brush, then Begin.
    Brush brush;
    void Begin();

private:
    std::uint32_t Tint(Color more) const;
    void UseMaterial();
    void Put(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, std::uint32_t color,
             Coverage coverage);
    void PutLarge(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, std::uint32_t color,
                  Coverage coverage);
    Vertex* Room(const Picture& picture, Coverage coverage);
    std::uint16_t RowFor(const Sprite& sprite, const Placement& placement, Vector size);

    Painting& painting;
    Color tint;
    std::uint32_t packedTint = 0;
    Blend blend = Blend::Normal;
    Effect effect = Effect::None;
    Value firstValue, secondValue;
    std::uint32_t shading = 0;
    bool inPiece = false;
    float margin = 0; // while there is a shading
};

inline void Painter::Begin() {
    tint = brush.color;
    packedTint = ~0u;
    blend = Blend::Normal;
    effect = Effect::None;
    shading = 0;
    inPiece = false;
    const bool plain = !brush.material && !brush.values && !brush.maskChannel;
    if (plain && brush.color.IsWhite() && brush.opacity == 1) return;
    if (!plain) UseMaterial();
    tint.a *= brush.opacity;
    packedTint = Tint({});
}

}
