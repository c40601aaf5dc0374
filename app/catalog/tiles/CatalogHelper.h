// Fetches the catalog's pictures.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/flow/Task.h"

namespace kit {
class IWebDownloader;
}

namespace app::catalog::CatalogHelper {

// None, and a line in the log, if it fails four times.
engine::Task<engine::Sprite> LoadSprite(engine::Owner& owner, std::shared_ptr<kit::IWebDownloader> downloader, std::string url);
// A drawing is turned into so many rows of pixels on a worker, so that the frame in which it scrolls into view has nothing to do.
engine::Task<engine::Sprite> Rasterised(engine::Owner& owner, engine::Sprite sprite, float pixelHeight);
// Whether nothing shines through it. A drawing is looked at in so many rows of pixels.
engine::Task<bool> IsOpaque(engine::Owner& owner, engine::Sprite sprite, float pixelHeight);

}
