/*
 * Fetches tile pictures and turns scalable ones into pixels at the size needed. Drawing reads the
 * sprite on the caller's side and returns a function that no longer needs it, which Rasterised and
 * IsOpaque hand to a worker.
 */
#include "app/catalog/tiles/CatalogHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace app::catalog::CatalogHelper {

// Retries follow the first attempt, so a picture is asked for up to four times.
static constexpr int retries = 3;

static std::function<Pixels()> Drawing(const Sprite& sprite, float pixelHeight) {
    constexpr float longestSide = 2048; // whatever shape a server sends
    const Vector size = sprite.PixelSize();
    // A sprite of 400 by 100 wanted 600 high would need 6, but 2048 / 400 allows 5.12, so it is
    // drawn 2048 by 512.
    const float magnification = std::min(pixelHeight / size.y, longestSide / std::max(size.x, size.y));
    return [draw = sprite.Source()->pixels, magnification] { return draw(magnification); };
}

Task<Sprite> Rasterised(Owner&, Sprite sprite, float pixelHeight) {
    if (!sprite || !sprite.Source()->scalable) co_return sprite;
    const auto draw = Drawing(sprite, pixelHeight);
    // Shared so that the function below can empty it. Its first call hands over these pixels; a
    // later one finds none and draws again.
    const auto first = std::make_shared<Pixels>(co_await OnWorker(draw));
    // They go to the graphics card, and no copy stays behind: there are some fifty tiles.
    co_return Sprite::FromPixels(sprite.Name(), {float(first->width), float(first->height)},
                                 [=] { return first->rgba.empty() ? draw() : std::exchange(*first, {}); });
}

Task<bool> IsOpaque(Owner&, Sprite sprite, float pixelHeight) {
    return OnWorker([draw = Drawing(sprite, pixelHeight)] {
        // The top byte of a pixel is its alpha. One pixel below 255 settles the answer.
        return std::ranges::all_of(draw().rgba, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
    });
}

Task<Sprite> LoadSprite(Owner&, std::shared_ptr<kit::IWebDownloader> downloader, std::string url) {
    try {
        // An empty sprite counts as a failed attempt, like no sprite at all. An exception ends the
        // attempts at once; either way the failure is logged and the caller gets an empty sprite.
        for (int attempt = 0; attempt <= retries; ++attempt)
            if (const std::optional<Sprite> sprite = co_await downloader->DownloadAsync<Sprite>(url); sprite && *sprite)
                co_return *sprite;
        LogError("[TileCatalogViewGenerator.LoadCellSprite] could not download sprite  from " + url);
    } catch (const std::exception& failure) {
        LogError(Format("[TileCatalogViewGenerator.LoadCellSprite] caught exception: {0}. url: {1}. exception message: {2}",
                        NameOf(typeid(failure)), url, failure.what()));
    }
    co_return Sprite();
}

}
