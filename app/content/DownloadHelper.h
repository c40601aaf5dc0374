// Turns a web or file address into a sound, a picture or a text. A failure is reported here, and answers with nothing.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/network/Http.h"
#include "engine/sound/AudioClip.h"

namespace app {

class WebClientHelper;

// For the main thread. A file's address is made with Url::OfFile, since names in the cache may hold a "%".
class DownloadHelper : public engine::Owner {
public:
    explicit DownloadHelper(WebClientHelper& client) : client(client) {}

    engine::Task<engine::AudioClip> GetAudioClipAsync(std::string url) { return GetAudioClipAsync(RequestFor(url)); }
    engine::Task<engine::AudioClip> GetAudioClipAsync(engine::HttpRequest request);
    engine::Task<engine::Sprite> GetSpriteAsync(std::string url) { return GetSpriteAsync(RequestFor(url)); }
    engine::Task<engine::Sprite> GetSpriteAsync(engine::HttpRequest request);
    // The whole picture, like GetSpriteAsync, but a failed transfer is logged as an error.
    engine::Task<engine::Sprite> GetTextureAsync(std::string url);

    // Empty after a failed transfer.
    engine::Task<std::string> GetStringAsync(std::string url) { return GetStringAsync(RequestFor(url)); }
    engine::Task<std::string> GetStringAsync(engine::HttpRequest request);
    // None after a failed transfer, which is reported as a failed download.
    engine::Task<std::optional<std::string>> GetStringWithoutCindralWebRequestAsync(std::string url);

private:
    static engine::HttpRequest RequestFor(const std::string& url);
    template <class Media> Media Decoded(engine::Result<Media> media, std::string_view operation, const std::string& url) const;
    void ReportFailure(std::string_view operation, std::string_view kind, const std::string& why, const std::string& url) const;

    WebClientHelper& client;
};

}
