/*
 * Holds the client that downloaders fall back on and the callback forms of the downloads. Each
 * callback form starts the matching task first, so a wrong address throws before anything is
 * delivered.
 */
#include "kit/WebDownloader.h"
#include "engine/base/Log.h"

using namespace engine;

namespace kit {

static std::shared_ptr<IWebDownloadClient> defaultClient = std::make_shared<LocalhostDownloadHandler>();

void IWebDownloader::DownloadText(const std::string& url, Delivery<std::string> onComplete) {
    Deliver(DownloadAsync<std::string>(url), std::move(onComplete));
}

void IWebDownloader::DownloadAudio(const std::string& url, Delivery<AudioClip> onComplete) {
    Deliver(DownloadAsync<AudioClip>(url), std::move(onComplete));
}

void IWebDownloader::DownloadSprite(const std::string& url, Delivery<Sprite> onComplete) {
    Deliver(DownloadAsync<Sprite>(url), std::move(onComplete));
}

void IWebDownloader::LogUnreadable(const std::string& url, const std::string& why) {
    LogError("[WebDownloader] " + url + " cannot be read: " + why);
}

void WebDownloader::SetDefaultClient(std::shared_ptr<IWebDownloadClient> client) {
    defaultClient = std::move(client);
}

void WebDownloader::InjectClient(std::shared_ptr<IWebDownloadClient> given) {
    // The default is read at this moment: a downloader that already took one keeps it when
    // SetDefaultClient is called later.
    client = given ? given : defaultClient;
}

IWebDownloadClient& WebDownloader::Client() const {
    // Reached if nothing was injected, or if the default itself was set to null.
    if (!client) throw common::InvalidOperationException("The downloader has no client");
    return *client;
}

}
