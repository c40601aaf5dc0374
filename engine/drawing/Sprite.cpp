#include "engine/drawing/Sprite.h"
#include "engine/base/Log.h"
#include "engine/drawing/Svg.h"
#include "engine/drawing/UnusedPictures.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Json.h"

namespace engine {

namespace {

const Resources::Endings pictureEndings{".svg", ".png", ".jpg", ".jpeg"};

std::shared_ptr<Picture> SvgPicture(std::string name, std::string svg, Vector size) {
    auto picture = std::make_shared<Picture>();
    picture->name = name;
    picture->size = size;
    picture->scalable = true;
    picture->pixels = [name = std::move(name), svg = std::move(svg), size](float magnification) {
        const auto side = [magnification](float units) { return std::max(1, int(std::lround(units * magnification))); };
        auto pixels = RasteriseSvg(svg, side(size.x), side(size.y));
        if (pixels) return std::move(*pixels);
        Log(LogLevel::Fault, "picture '" + name + "': " + pixels.Why());
        return Pixels(1, 1);
    };
    return picture;
}

// One number stands for all four.
Border BorderOf(const std::vector<float>& numbers) {
    if (numbers.size() == 1) return {numbers[0], numbers[0], numbers[0], numbers[0]};
    if (numbers.size() == 4) return {numbers[0], numbers[1], numbers[2], numbers[3]};
    return {};
}

Result<Sprite> FromSvg(std::string name, std::string_view svg) {
    const auto size = SvgSize(svg);
    if (!size) return Failure{"neither PNG nor JPEG, nor an SVG with a viewBox"};
    Sprite sprite(SvgPicture(std::move(name), std::string(svg), *size));
    if (const auto perUnit = SvgNumbers(svg, "data-pixels-per-unit"); perUnit.size() == 1)
        sprite = sprite.WithPixelsPerUnit(perUnit[0]);
    if (const auto pivot = SvgNumbers(svg, "data-pivot"); pivot.size() == 2) {
        const auto viewBox = SvgNumbers(svg, "viewBox");
        const Vector topLeft = viewBox.size() == 4 ? Vector{viewBox[0], viewBox[1]} : Vector{};
        const Vector share = (Vector{pivot[0], pivot[1]} - topLeft) / *size;
        sprite = sprite.WithPivot({share.x, 1 - share.y});
    }
    return sprite.WithBorder(BorderOf(SvgNumbers(svg, "data-border")));
}

struct SpriteFile {
    // Scopes that load the same file share it, so that their sprites are equal.
    static std::shared_ptr<SpriteFile> Load(Resources& resources, const std::string& path) {
        const auto file = resources.Find(path, pictureEndings);
        if (!file) return nullptr;
        if (auto known = loaded[*file].lock()) return known;
        const auto made = std::make_shared<SpriteFile>(*file);
        loaded[*file] = made;
        return made;
    }

    const Sprite& Get() const {
        if (!sprite) {
            const auto read = Sprite::FromBytes(file.stem(), ReadFile(file).Or(""));
            if (!read) Log(LogLevel::Fault, file.string() + ": " + read.Why());
            sprite = read.Or({});
        }
        return *sprite;
    }
    bool IsUnused() const { return sprite && *sprite && sprite->Source()->weak_from_this().use_count() == 1; }

    static inline std::map<std::filesystem::path, std::weak_ptr<SpriteFile>> loaded;
    std::filesystem::path file;
    mutable std::optional<Sprite> sprite; // none before it is first asked for, and after it was dropped
};

struct SpriteSettings {
    void Settings(SettingList& list) {
        list("picture", picture);
        list("pivot", pivot);
        list("pixelsPerUnit", pixelsPerUnit);
        list("border", border);
    }
    Sprite Applied() const {
        return picture.WithPivot(pivot.value_or(picture.Pivot()))
            .WithPixelsPerUnit(pixelsPerUnit.value_or(picture.PixelsPerUnit()))
            .WithBorder(border.value_or(picture.GetBorder()));
    }

    Sprite picture;
    std::optional<Vector> pivot;
    std::optional<float> pixelsPerUnit;
    std::optional<Border> border;
};

}

Sprite::Sprite(std::shared_ptr<const Picture> source, float pixelsPerUnit, Vector pivot) : picture(std::move(source)) {
    Fit(pixelsPerUnit, pivot);
}

void Sprite::Fit(float pixelsPerUnit, Vector pivot) {
    const Vector size = PixelSize() / pixelsPerUnit;
    bounds = {-pivot * size, (Vector::Both(1) - pivot) * size};
}

Sprite Sprite::Load(Resources& resources, std::string_view path) {
    const auto file = resources.Load<SpriteFile>(path);
    return file ? file->Get() : Sprite();
}

void DropUnusedPictures() {
    for (const auto& [path, known] : SpriteFile::loaded)
        if (const auto file = known.lock(); file && file->IsUnused()) file->sprite.reset();
}

std::map<std::string, Sprite> Sprite::LoadAll(Resources& resources, std::string_view folder) {
    std::map<std::string, Sprite> all;
    for (const std::string& path : resources.List(folder, pictureEndings))
        if (const Sprite sprite = Load(resources, path)) all[sprite.Name()] = sprite;
    return all;
}

Result<Sprite> Sprite::FromBytes(std::string name, std::string_view bytes) {
    if (!Pixels::CanDecode(bytes)) return FromSvg(std::move(name), bytes);
    auto pixels = Pixels::Decode(bytes);
    if (!pixels) return Failure{pixels.Why()};
    return FromPixels(std::move(name), std::move(*pixels));
}

Sprite Sprite::FromPixels(std::string name, Pixels pixels, float pixelsPerUnit, Vector pivot) {
    const Vector size{float(pixels.width), float(pixels.height)};
    return FromPixels(std::move(name), size, [kept = std::move(pixels)] { return kept; }, pixelsPerUnit, pivot);
}

Sprite Sprite::FromPixels(std::string name, Vector size, std::function<Pixels()> make, float pixelsPerUnit, Vector pivot) {
    if (size.x <= 0 || size.y <= 0) return {};
    auto picture = std::make_shared<Picture>();
    picture->name = std::move(name);
    picture->size = size;
    picture->pixels = [make = std::move(make)](float) { return make(); };
    return Sprite(std::move(picture), pixelsPerUnit, pivot);
}

Result<Sprite> Sprite::FromSvgPart(std::string_view svg, const std::string& id, float pixelsPerUnit) {
    auto part = CutSvgPart(svg, id);
    if (!part) return Failure{part.Why()};
    const Vector pivot = Vector{-part->box.min.x, part->box.max.y} / part->box.Size();
    return Sprite(SvgPicture(id, std::move(part->svg), part->box.Size()), pixelsPerUnit, pivot);
}

const Sprite& Sprite::White() {
    constexpr int side = 8;
    static const Sprite white = FromPixels("white", Pixels(side, side, ~0u), side);
    return white;
}

const std::string& Sprite::Name() const {
    static const std::string none;
    return picture ? picture->name : none;
}

Sprite Sprite::WithPivot(Vector pivot) const {
    Sprite changed = *this;
    changed.Fit(PixelsPerUnit(), pivot);
    return changed;
}

Sprite Sprite::WithPixelsPerUnit(float pixelsPerUnit) const {
    Sprite changed = *this;
    changed.Fit(pixelsPerUnit, Pivot());
    return changed;
}

Sprite Sprite::WithBorder(Border rims) const {
    Sprite changed = *this;
    changed.border = rims;
    return changed;
}

Sprite Sprite::Cut(Box shares) const {
    Sprite piece = WithBorder({});
    piece.part = {part.min + shares.min * part.Size(), part.min + shares.max * part.Size()};
    piece.Fit(PixelsPerUnit(), Vector::Both(0.5f));
    return piece;
}

void Read(Border& border, const Node& from) {
    std::vector<float> numbers(1);
    if (from.value.IsNumber()) Read(numbers[0], from);
    else Read(numbers, from);
    if (numbers.size() != 1 && numbers.size() != 4) from.Expected("a number or [left, bottom, right, top]");
    border = BorderOf(numbers);
}

void Read(Sprite& sprite, const Node& from) {
    if (from.value.IsObject()) {
        SpriteSettings settings;
        Read(settings, from);
        sprite = settings.Applied();
        return;
    }
    std::string path;
    if (!from.IsNull()) Read(path, from);
    sprite = path.empty() ? Sprite() : Sprite::Load(from.reading.scope.resources, path);
    if (sprite || path.empty()) return;
    if (path == "white") sprite = Sprite::White();
    else from.Complain("no picture '" + path + "'");
}

}
