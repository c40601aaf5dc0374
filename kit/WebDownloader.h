// Remote content for a game. A failed download gives none; a wrong address throws at the call. Nothing arrives after its end.
#pragma once
#include "common/files/SystemUtils.h"
#include "engine/drawing/Sprite.h"
#include "engine/flow/Threads.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/JsonRecord.h"
#include "kit/IntegrationModules.h"
#include "kit/WebDownloadClient.h"

namespace kit {

// Builds all its downloads on the private Download and Forget, so a derived class supplies only
// the transport and Configure. Bytes pass through Decoded to become a T, and Deliver hands the
// result to a callback.
class IWebDownloader : public engine::Owner {
public:
    template <class T> using Delivery = std::function<void(std::optional<T>)>;

    virtual ~IWebDownloader() = default;
    virtual void Configure(const Protocols& protocols) = 0;

    // T is an AudioClip, a Sprite, or a std::string for text.
    template <class T> engine::Task<std::optional<T>> DownloadAsync(const std::string& url) {
        static_assert(std::same_as<T, std::string> || std::same_as<T, engine::Sprite> || std::same_as<T, engine::AudioClip>);
        // Download is called while the arguments are evaluated, before the coroutine begins, which
        // is why a wrong address throws here and not in the task.
        return Decoded<T>(url, Download(url));
    }
    // Raw bytes skip Decoded, so they are neither checked nor fetched a second time.
    BytesTask DownloadBytesAsync(const std::string& url) { return Download(url); }
    template <class T> engine::Task<std::optional<T>> DownloadJsonAsync(const std::string& url) {
        return Decoded<T>(url, Download(url));
    }

    void DownloadText(const std::string& url, Delivery<std::string> onComplete);
    void DownloadAudio(const std::string& url, Delivery<engine::AudioClip> onComplete);
    void DownloadSprite(const std::string& url, Delivery<engine::Sprite> onComplete);
    void DownloadTexture(const std::string& url, Delivery<engine::Sprite> onComplete) { DownloadSprite(url, onComplete); }
    template <class T> void DownloadJson(const std::string& url, Delivery<T> onComplete) {
        Deliver(DownloadJsonAsync<T>(url), onComplete);
    }

private:
    virtual BytesTask Download(const std::string& url) = 0;
    virtual bool Forget(const std::string&) { return false; }
    static void LogUnreadable(const std::string& url, const std::string& why);

    // A type with its own FromBytes uses that; text is only decoded, and the rest is read as JSON.
    // Static, so that a worker can run it without touching the downloader.
    template <class T> static engine::Result<T> Decode(const std::string& url, const std::string& bytes) {
        if constexpr (requires { T::FromBytes(url, bytes); }) return T::FromBytes(url, bytes);
        else if constexpr (std::same_as<T, std::string>) return common::SystemUtils::DecodeText(bytes);
        else return engine::FromJsonText<T>(common::SystemUtils::DecodeText(bytes));
    }
    // A copy that cannot be read, such as a hotel's login page in a picture's place, is fetched again, once.
    template <class T> engine::Task<std::optional<T>> Decoded(std::string url, BytesTask download) {
        for (const bool isLastTry : {false, true}) {
            auto bytes = co_await download;
            if (!bytes) co_return std::nullopt;
            // The worker gets its own copy of the address and takes over the bytes, so it shares
            // nothing with this coroutine.
            auto content = co_await engine::OnWorker([url, bytes = std::move(*bytes)] { return Decode<T>(url, bytes); });
            if (content) co_return std::move(*content);
            LogUnreadable(url, content.Why());
            // Forget stands first so that the second unreadable copy is dropped as well. If
            // nothing was kept, as with a client that does not override Forget, the first failure
            // is final.
            if (!Forget(url) || isLastTry) co_return std::nullopt;
            download = Download(url);
        }
        // The second pass has returned by now; this only closes the path after the loop.
        co_return std::nullopt;
    }
    // A failed download still calls back, with none. An empty callback is allowed.
    template <class T> engine::Task<> Deliver(engine::Task<std::optional<T>> download, Delivery<T> onComplete) {
        auto content = co_await download;
        if (onComplete) onComplete(std::move(content));
    }
};

// Joins the module that can be linked with the downloader that games call, and sends each request
// to the injected client.
class WebDownloader : public IClientInjectable<IWebDownloadClient>, public IWebDownloader {
public:
    // The host sets its own before any game is linked.
    static void SetDefaultClient(std::shared_ptr<IWebDownloadClient> client);

    WebDownloader() = default;
    explicit WebDownloader(std::shared_ptr<IWebDownloadClient> client) { InjectClient(std::move(client)); }
    // Final, because the constructor calls it and a further override would not be reached from
    // there.
    void InjectClient(std::shared_ptr<IWebDownloadClient> client) final;
    IWebDownloadClient& Client() const;
    void Configure(const Protocols& protocols) override { Client().ConfigureProtocols(protocols); }

private:
    BytesTask Download(const std::string& url) override { return Client().Download(url); }
    bool Forget(const std::string& url) override { return Client().Forget(url); }
    // Downloaders that took the default share one client, so Configure on one of them reaches the
    // client of the others.
    std::shared_ptr<IWebDownloadClient> client;
};

}
