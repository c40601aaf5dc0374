// The rules that turn a configured address into a web address, and a web address into its place in the cache.
#pragma once
#include "engine/storage/Json.h"
#include <map>

namespace app {

// From a custom scheme, such as "main-cdn", to the address of its root.
using ProtocolMap = std::map<std::string, std::string>;

namespace ProtocolUrlResolver {

// "https://cdn.example.test/a b.png?r=1" lies at "https-cdn-example-test/a%20b.png". None, and a log line, for what is no URL.
std::optional<std::string> UrlToPath(std::string_view url);
std::optional<std::string> UrlToPathTrimmedLastSlash(std::string_view url);

// Follows "$name" and "${path=a.b}" into the configuration, which may be null, and puts a custom scheme's root in.
engine::Result<std::string> ResolveUrl(const std::string& url, const ProtocolMap& protocols, const engine::Json& cfg);
// Empty if the chain of "$" names ends at no text, or runs in a circle.
std::string ResolveVar(const std::string& varName, const engine::Json& cfg);
std::optional<engine::Json> ResolveComplexVar(const std::string& varName, const engine::Json& cfg);
std::optional<engine::Json> ResolvePath(std::string_view path, const engine::Json& cfg);

// "/cache/main-cdn/a.png" back to its remote address.
engine::Result<std::string> ToHttps(const std::string& url, const ProtocolMap& protocols);

// What follows the first occurrence of the prefix; all, if there is none.
std::string trimUntilInclusive(std::string_view s, std::string_view prefix);

}

}
