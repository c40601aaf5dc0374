// A picture with a size in units and a pivot. A cheap value: two are equal if they show the same source picture.
#pragma once
#include "engine/drawing/Picture.h"
#include <map>

namespace engine {

class Node;
class Resources;

inline constexpr Box wholePicture{{0, 0}, {1, 1}};
inline constexpr float usualPixelsPerUnit = 100;

// The rims that keep their size when a sprite is sliced, in pixels of its picture. In a file: [left, bottom, right, top].
struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Border&) const = default;
};

class Sprite {
public:
    Sprite() = default;
    // The pivot is in shares of the size, from the lower left.
    explicit Sprite(std::shared_ptr<const Picture> picture, float pixelsPerUnit = usualPixelsPerUnit,
                    Vector pivot = {0.5f, 0.5f});

    // An .svg, .png or .jpg resource; none if it is missing.
    static Sprite Load(Resources& resources, std::string_view path);
    // An atlas: all pictures of one folder, by name.
    static std::map<std::string, Sprite> LoadAll(Resources& resources, std::string_view folder);
    // The content of an SVG, PNG or JPEG file.
    static Result<Sprite> FromBytes(std::string name, std::string_view bytes);
    static Sprite FromPixels(std::string name, Pixels pixels, float pixelsPerUnit = usualPixelsPerUnit,
                             Vector pivot = {0.5f, 0.5f});
    // Pixels of a known size that are made when they are first drawn, such as a glyph's.
    static Sprite FromPixels(std::string name, Vector size, std::function<Pixels()> make,
                             float pixelsPerUnit = usualPixelsPerUnit, Vector pivot = {0.5f, 0.5f});
    // The element with this id in an SVG's <defs>, trimmed, with its own 0,0 as the pivot.
    static Result<Sprite> FromSvgPart(std::string_view svg, const std::string& id, float pixelsPerUnit = usualPixelsPerUnit);
    // One unit square. In a file: "white", unless a picture has that name.
    static const Sprite& White();

    explicit operator bool() const { return bool(picture); }
    bool operator==(const Sprite& other) const { return picture == other.picture && part == other.part; }

    // The file's name without folder and ending; empty for none.
    const std::string& Name() const;
    // In units, round the pivot.
    const Box& Bounds() const { return bounds; }
    Vector Size() const { return bounds.Size(); }
    Vector PixelSize() const { return picture ? picture->size * part.Size() : Vector{}; }
    float PixelsPerUnit() const { return picture ? PixelSize().x / Size().x : usualPixelsPerUnit; }
    Vector Pivot() const { return picture ? -bounds.min / Size() : Vector{}; }
    const Border& GetBorder() const { return border; }

    Sprite WithPivot(Vector pivot) const;
    Sprite WithPixelsPerUnit(float pixelsPerUnit) const;
    Sprite WithBorder(Border rims) const;
    // A piece of it, in shares from the lower left, with the pivot in its middle.
    Sprite Cut(Box shares) const;

    const Picture* Source() const { return picture.get(); }
    const Box& Part() const { return part; }

private:
    void Fit(float pixelsPerUnit, Vector pivot);

    std::shared_ptr<const Picture> picture;
    Box bounds, part = wholePicture;
    Border border;
};

void Read(Border& border, const Node& from);
// "animals/lion", or { "picture": "photo", "pivot": [0.5, 0], "pixelsPerUnit": 50, "border": 20 }
void Read(Sprite& sprite, const Node& from);

}
