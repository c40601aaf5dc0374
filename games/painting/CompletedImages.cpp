#include "games/painting/CompletedImages.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace painting {

static constexpr float mapSlotTexturesScale = 0.3f;

// Without a sync, which would hold the game up for each contour; a file that a power cut spoils is shown white.
static Result<> Write(const std::filesystem::path& file, const Pixels& pixels) {
    const Result<std::string> png = pixels.Png();
    if (!png) return Failure{png.Why()};
    PartialFile partial(file);
    const Result<> written = partial.Write(*png);
    return written ? partial.Commit(false) : written;
}

std::filesystem::path CompletedImages::FileOf(const ImageObject& image, std::size_t contour, std::int64_t child) {
    return PrivateFolder() / "paintings" /
           Format("{0}_VL_{1}_p{2}_c{3}.png", child, image.Name(), image.Contours()[contour].part, contour);
}

void CompletedImages::Store(const ImageObject& painted) {
    for (std::size_t i = 0; i < painted.Contours().size(); ++i) {
        const Sprite& large = painted.Contours()[i].target->sprite;
        RenderTexture small(Scaled(large.PixelSize().x, mapSlotTexturesScale), Scaled(large.PixelSize().y, mapSlotTexturesScale));
        small.Fill(large);
        const Pixels pixels = small.Read();
        const std::filesystem::path file = FileOf(painted, i);
        if (const Result<> saved = Write(file, pixels); !saved) Log(LogLevel::Error, "a painting is not saved: " + saved.Why());
        coloured[file] = Sprite::FromPixels("coloured", pixels);
    }
}

void CompletedImages::SetSpritesTo(const ImageObject& copy, bool completed) {
    for (std::size_t i = 0; i < copy.Contours().size(); ++i) {
        const ImageObject::Contour& contour = copy.Contours()[i];
        const std::filesystem::path file = FileOf(copy, i);
        if (completed && !coloured[file]) {
            constexpr std::int64_t anybody = -1; // as all children were called before accounts were told apart
            Result<Pixels> stored = Pixels::Decode(ReadFile(file).Or(""));
            if (!stored && !std::filesystem::exists(file)) stored = Pixels::Decode(ReadFile(FileOf(copy, i, anybody)).Or(""));
            if (stored) coloured[file] = Sprite::FromPixels("coloured", *stored);
        }
        Sprite& sprite = completed && coloured[file] ? coloured[file] : white[file];
        if (!sprite) sprite = Sprite::FromPixels("white", WhiteCutOut(contour.art->Mask(mapSlotTexturesScale)));
        contour.target->sprite = sprite;
    }
}

void CompletedImages::Clear(const ImageObject& copy) {
    for (std::size_t i = 0; i < copy.Contours().size(); ++i) {
        std::error_code ignored;
        std::filesystem::remove(FileOf(copy, i), ignored);
        coloured.erase(FileOf(copy, i));
    }
}

}
