/*
 * Downloads bytes over HTTP, first replacing a configured scheme with its base address. Mistakes
 * in the address or the set-up throw from Download itself, while a failed request is logged and
 * gives none. ConfigureProtocols must come before Download, if only with an empty map.
 */
#include "kit/WebDownloadClient.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/network/Http.h"
#include "engine/network/Url.h"

using namespace engine;

namespace kit {

// A server that has fallen silent, or does not end, must not hold a game for ever.
static constexpr double patience = 60;
// 64 << 20 is 67108864 and is computed as an int; from 2048 << 20 on, the left side would have to
// be 64 bits wide.
static constexpr std::int64_t largestAnswer = 64 << 20;

static std::string SchemeOf(const std::string& url) {
    const auto parsed = Url::ParseAny(url);
    if (!parsed) throw common::ArgumentException(url + " is invalid: " + parsed.Why());
    return parsed->scheme;
}

// The address is taken by value because the coroutine outlives the caller's string.
static BytesTask Fetch(std::string url) {
    const HttpResponse response = co_await SendHttpAsync(
        {.url = url, .headers = {{"decode_content", "false"}}, .largest = largestAnswer, .inactivityTimeout = patience});
    if (response.Succeeded()) co_return response.body;
    LogError(Format("Failed WebRequest {0} bytes: {1} (Error: {2})", url, response.body.size(), response.Error()));
    co_return std::nullopt;
}

void WebDownloadClient::ValidateUrl(const std::string& url) {
    if (url.empty()) throw common::ArgumentException(url + " is invalid: can't be null");
}

bool WebDownloadClient::IsProtocolResolutionRequired(const std::string& url) const {
    return protocols && protocols->contains(SchemeOf(url));
}

// Not a coroutine, so that its exceptions leave at the call and do not wait in the task.
BytesTask WebDownloadClient::Download(const std::string& url) {
    if (!protocols) throw common::Exception(FullNameOf(typeid(*this)) + " is missing protocols map. Use empty if it's intended.");
    ValidateUrl(url);
    if (!IsProtocolResolutionRequired(url)) return Fetch(url);
    const std::string scheme = SchemeOf(url);
    return Fetch(protocols->at(scheme) + "/" + TrimEnd(Replace(url, scheme + "://", ""), "/"));
}

[[noreturn]] static void Refuse() {
    throw common::Exception("NotImplementedException", "No host has set a download client");
}

void LocalhostDownloadHandler::ConfigureProtocols(const Protocols&) {
    Refuse();
}

BytesTask LocalhostDownloadHandler::Download(const std::string&) {
    Refuse();
}

}
