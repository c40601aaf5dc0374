/*
 * Keeps one protocol map and one configuration document behind a single mutex, and answers
 * questions about addresses with them. Readers get a copy of the map or a shared pointer to the
 * document, so a later replacement does not disturb a resolution under way. Local paths are first
 * rewritten as protocol addresses, and then take the same way through ResolveUrl as other
 * addresses.
 */
#include "app/content/UrlProtocols.h"
#include "common/log/Logger.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"

using namespace engine;
using namespace common;

namespace app::UrlProtocols {

namespace {

std::mutex lock;
ProtocolMap protocols;
// Points to a default Json from the start, so that ResolveUrl can dereference it before the first
// SetConfig.
std::shared_ptr<const Json> originalCfg = std::make_shared<Json>();

}

ProtocolMap Protocols() {
    const std::lock_guard held(lock);
    return protocols;
}

std::shared_ptr<const Json> OriginalCfg() {
    const std::lock_guard held(lock);
    return originalCfg;
}

void SetProtocols(std::optional<ProtocolMap> newProtocols) {
    if (!newProtocols) return Logger::Error("[UrlProtocols.SetProtocols] newProtocols is null");
    const std::lock_guard held(lock);
    protocols = std::move(*newProtocols);
}

void SetConfig(Json cfg) {
    const std::lock_guard held(lock);
    originalCfg = std::make_shared<Json>(std::move(cfg));
}

Result<std::string> ResolveUrl(const std::string& url) {
    return ProtocolUrlResolver::ResolveUrl(url, Protocols(), *OriginalCfg());
}

Result<std::string> ResolveUrlByPath(const std::string& path) {
    const auto pieces = Split(path, "/");
    if (pieces.size() < 3) return Failure{"the path '" + path + "' names no protocol"};
    return ResolveUrl(pieces[2] + "://" + Join({pieces.begin() + 3, pieces.end()}, "/"));
}

Result<std::string> AddressOf(const std::string& text) {
    const Result<std::string> address = text.starts_with('/') ? ResolveUrlByPath(text) : ResolveUrl(text);
    const Result<Url> url = address ? Url::Parse(*address) : Failure{address.Why()};
    if (url && url->IsWeb()) return address;
    return Failure{"'" + text + "' is no web address. " + url.Why()};
}

bool LiesUnder(const Url& url, const std::string& rootAddress) {
    const auto root = Url::Parse(rootAddress);
    // The slash is put back after trimming so that whole folder names must match: the root path
    // "/content" admits "/content/a", but not "/contents/a".
    return root && root->Origin() == url.Origin() && url.path.starts_with(TrimEnd(root->path, "/") + "/");
}

bool IsOnContentHost(const Url& url) {
    return LiesUnder(url, AdminData::Instance().ClusterHost()) ||
           std::ranges::any_of(Protocols(), [&](const auto& protocol) { return LiesUnder(url, protocol.second); });
}

std::string HostWithProtocol(const Url& uri) {
    return uri.scheme + "://" + uri.host;
}

std::string GetRootDirectoryByProtocolKey(const std::string& key) {
    const std::string writer = "[UrlProtocols.GetRootDirectoryByProtocolKey] ";
    if (key.empty()) {
        Logger::Log(writer + "Protocol key id null");
        return "";
    }
    ProtocolMap known = Protocols();
    if (!known.contains(key)) {
        const Json all(Json::Members(known.begin(), known.end()));
        Logger::Error(writer + "Protocols not contain key: " + key + ". Protocols: " + all.Compact());
    }
    // An unknown key gets an empty address here, in the local copy alone; its cache path is empty
    // too, so the warning follows.
    if (const auto path = ProtocolUrlResolver::UrlToPath(known[key]); !IsNullOrEmpty(path)) return Split(*path, "/").front();
    Logger::Warning(writer + "return empty string for protocol: " + key + ".");
    return "";
}

}
