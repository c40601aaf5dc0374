// The protocol map and the raw client configuration that are in force, and the address rules with them. For any thread.
#pragma once
#include "app/content/ProtocolUrlResolver.h"
#include "engine/network/Url.h"

namespace app::UrlProtocols {

// Empty and null until the remote configuration is applied. Each is replaced whole.
ProtocolMap Protocols();
std::shared_ptr<const engine::Json> OriginalCfg();
// None is refused.
void SetProtocols(std::optional<ProtocolMap> newProtocols);
void SetConfig(engine::Json cfg);

engine::Result<std::string> ResolveUrl(const std::string& url);
// From a path of the local web server: "/cache/main-cdn/a.png?v=2".
engine::Result<std::string> ResolveUrlByPath(const std::string& path);

// From whatever a configuration may say: an address, a protocol's, or such a path. Fails for what is no web address.
engine::Result<std::string> AddressOf(const std::string& text);

// Whether the address lies under that root; under the root of a protocol or of the cluster host.
bool LiesUnder(const engine::Url& url, const std::string& rootAddress);
bool IsOnContentHost(const engine::Url& url);

// Without the port.
std::string HostWithProtocol(const engine::Url& uri);
// The cache folder of all files of that scheme's host; empty if the key is unknown.
std::string GetRootDirectoryByProtocolKey(const std::string& key);

}
