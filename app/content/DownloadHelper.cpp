/*
 * Fetches a file or web address on a worker thread and turns the bytes into a sound, a picture or
 * a text. Media are decoded on the worker as well, so the awaiting thread only receives the
 * finished object. Failures of the transfer and of the decoding stay apart up to the public
 * methods: the first are mostly just logged, the second are raised through the client as failed
 * downloads. Either way the caller gets an empty value.
 */
#include "app/content/DownloadHelper.h"
#include "app/content/WebClientHelper.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"
#include "engine/network/Url.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr double longestSilence = 30;
// In bytes, 67,108,864.
constexpr std::int64_t largestMedia = 64 << 20;

struct Fetched {
    std::string name; // without folder and ending
    std::string bytes;
};

// Blocks until the bytes are there, so it belongs on a worker.
Result<Fetched> Fetch(const HttpRequest& request) {
    const auto url = Url::Parse(request.url);
    if (!url) return Failure{url.Why()};
    // Turns "well%2520done.wav" back into the file name "well%20done.wav"; undecoded, such a file
    // would not be found.
    const std::filesystem::path path = PercentDecode(url->path);
    if (url->scheme == "file") {
        auto bytes = ReadFile(path);
        if (!bytes) return Failure{bytes.Why()};
        return Fetched{path.stem(), std::move(*bytes)};
    }
    HttpResponse response = SendHttp(request);
    if (!response.Succeeded()) return Failure{response.Error()};
    return Fetched{path.stem(), std::move(response.body)};
}

Task<Result<Fetched>> FetchAsync(const HttpRequest& request) {
    // Captures a copy, since the caller's request may be gone by the time the worker runs.
    return OnWorker([request] { return Fetch(request); });
}

// Wraps the decoder's result, so that the outer Result speaks for the transfer alone.
template <class Media> struct Content { Result<Media> decoded; };

template <class Media> Task<Result<Content<Media>>> FetchAndDecode(const HttpRequest& request) {
    return OnWorker([request]() -> Result<Content<Media>> {
        auto fetched = Fetch(request);
        if (!fetched) return Failure{fetched.Why()};
        return Content<Media>{Media::FromBytes(fetched->name, std::move(fetched->bytes))};
    });
}

}

HttpRequest DownloadHelper::RequestFor(const std::string& url) {
    return {.url = url, .largest = largestMedia, .inactivityTimeout = longestSilence};
}

template <class Media>
Media DownloadHelper::Decoded(Result<Media> media, std::string_view operation, const std::string& url) const {
    // The transfer succeeded but the bytes are no such medium, for instance an error page sent as
    // a picture.
    if (!media) ReportFailure(operation, "DataProcessingError", media.Why(), url);
    return media.Or({});
}

void DownloadHelper::ReportFailure(std::string_view operation, std::string_view kind, const std::string& why,
                                   const std::string& url) const {
    // Reads like "[DownloadHelper.GetTextureAsync] DataProcessingError SendWebRequest error.
    // message: ...; url = ...".
    client.RaiseDownloadingFailed(
        url, Format("[DownloadHelper.{0}] {1} SendWebRequest error. message: {2}; url = {3}", operation, kind, why, url));
}

// The request is taken by value: it then lives in the coroutine, and its address can still be
// reported after the wait.
Task<AudioClip> DownloadHelper::GetAudioClipAsync(HttpRequest request) {
    const auto fetched = co_await FetchAndDecode<AudioClip>(request);
    if (fetched) co_return Decoded(fetched->decoded, "GetAudioClipAsync", request.url);
    DebugTarv::LogError(DebugTag::Critical, "ERRORR IN GetAudioClipAsync!!!: " + request.url + " " + fetched.Why());
    co_return AudioClip();
}

Task<Sprite> DownloadHelper::GetSpriteAsync(HttpRequest request) {
    const auto fetched = co_await FetchAndDecode<Sprite>(request);
    if (fetched) co_return Decoded(fetched->decoded, "GetSpriteAsync", request.url);
    DebugTarv::Log(DebugTag::Client, fetched.Why());
    co_return Sprite();
}

Task<Sprite> DownloadHelper::GetTextureAsync(std::string url) {
    const auto fetched = co_await FetchAndDecode<Sprite>(RequestFor(url));
    if (fetched) co_return Decoded(fetched->decoded, "GetTextureAsync", url);
    DebugTarv::LogError(DebugTag::Client, "[DownloadHelper.GetTextureAsync] operation error: " + fetched.Why());
    co_return Sprite();
}

Task<std::string> DownloadHelper::GetStringAsync(HttpRequest request) {
    const auto fetched = co_await FetchAsync(request);
    if (fetched) co_return SystemUtils::DecodeText(fetched->bytes);
    DebugTarv::Log(DebugTag::Client, fetched.Why());
    co_return "";
}

Task<std::optional<std::string>> DownloadHelper::GetStringWithoutCindralWebRequestAsync(std::string url) {
    const auto fetched = co_await FetchAsync(RequestFor(url));
    if (fetched) co_return SystemUtils::DecodeText(fetched->bytes);
    // Unlike GetStringAsync, this tells a failure from an empty text, by none, and raises it
    // through the client.
    ReportFailure("GetStringWithoutCindralWebRequestAsync", "WebException", fetched.Why(), url);
    co_return std::nullopt;
}

}
