/*
 * Turns configured addresses into web addresses by following "$" variables through the
 * configuration and then replacing a custom scheme with its root. Other functions map a web
 * address to a relative cache path, and a "/cache/" address back to its remote one. Nothing is
 * kept between calls: the protocols and the configuration come in with each.
 */
#include "app/content/ProtocolUrlResolver.h"
#include "common/log/Logger.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"

using namespace engine;

namespace app::ProtocolUrlResolver {

namespace {

constexpr std::string_view schemeEnd = "://";

// Gives the whole text if the mark is not in it.
std::string Before(const std::string& text, std::string_view mark) {
    return text.substr(0, text.find(mark));
}

// The key must match exactly, so ResolveUrl lowers its case first.
Result<std::string> RootOf(const std::string& key, const ProtocolMap& protocols) {
    const auto root = protocols.find(key);
    if (root == protocols.end()) return Failure{"the protocol '" + key + "' is not known"};
    return root->second;
}

// A number or a truth value is turned into text; null, a list or an object is a failure.
Result<std::string> VariableText(const std::string& name, const Json& cfg) {
    if (!cfg.IsObject()) return Failure{"there is no configuration to find $" + name + " in"};
    const auto value = ResolveComplexVar(name, cfg);
    if (value && value->IsBool()) return ToText(value->AsBool());
    if (value && (value->IsText() || value->IsNumber())) return value->Plain();
    return Failure{"$" + name + " picks no text in the configuration"};
}

}

// An empty address gives an empty path and no log line. The query is not part of the path, so
// addresses that differ only there share one place.
std::optional<std::string> UrlToPath(std::string_view url) {
    if (url.empty()) return "";
    const auto parsed = Url::Parse(url);
    if (parsed && !parsed->host.empty()) return parsed->scheme + "-" + Replace(parsed->host, ".", "-") + parsed->path;
    LogError(Format("[ProtocolUrlResolver.UrlToPath] caught exception: InvalidUrl with message: {0}. url: {1}",
                    parsed ? "the address has no host" : parsed.Why(), url));
    return std::nullopt;
}

std::optional<std::string> UrlToPathTrimmedLastSlash(std::string_view url) {
    const auto path = UrlToPath(url);
    return path ? TrimEnd(*path, "/") : path;
}

Result<std::string> ResolveUrl(const std::string& url, const ProtocolMap& protocols, const Json& cfg) {
    if (url.starts_with("http://") || url.starts_with("https://")) return url;
    const Result<std::string> text = url.starts_with('$') ? VariableText(url.substr(1), cfg) : url;
    if (!text || !Contains(*text, schemeEnd)) return text;
    if (protocols.empty()) {
        common::Logger::Error("[ProtocolUrlResolver.ResolveUrl] not correct protocols - null or 0 count");
        return std::string();
    }
    const auto root = RootOf(ToLower(Before(*text, schemeEnd)), protocols);
    return root ? *root + "/" + trimUntilInclusive(*text, schemeEnd) : root;
}

std::string ResolveVar(const std::string& varName, const Json& cfg) {
    std::set<std::string> seen;
    // A name seen before ends the loop: with a = "$b" and b = "$a" it visits a and b, meets a
    // again and gives up.
    for (std::string name = varName; seen.insert(name).second;) {
        const Json* value = cfg.FindExact(name);
        if (!value || !value->IsText() || value->AsText() == "$") break;
        const std::string& text = value->AsText();
        // Text that begins with "$$" is no reference and is returned with both signs.
        if (!text.starts_with('$') || text.starts_with("$$")) return text;
        name = text.substr(1);
    }
    return "";
}

std::optional<Json> ResolveComplexVar(const std::string& varName, const Json& cfg) {
    // "name" is looked up as a chain of variables, whereas "{path=a.b}" is split into "path" and
    // "a.b" and leads straight to that place. A selector other than "path" finds nothing.
    if (!varName.starts_with('{') || !Contains(varName, "=")) return Json(ResolveVar(varName, cfg));
    const auto selector = Split(TrimEnd(TrimStart(varName, "{"), "}"), "=");
    if (selector[0] != "path") return std::nullopt;
    return ResolvePath(selector[1], cfg);
}

std::optional<Json> ResolvePath(std::string_view path, const Json& cfg) {
    if (const Json* found = cfg.FindPath(path)) return *found;
    return std::nullopt;
}

Result<std::string> ToHttps(const std::string& url, const ProtocolMap& protocols) {
    const std::string route = "/cache/";
    // This comes before the look for the route, so without protocols even an address that needs no
    // change fails.
    if (protocols.empty()) return Failure{"[ProtocolUrlResolver.ToHttps] protocols null or 0 count"};
    if (!Contains(url, route)) return url;
    // "/cache/main-cdn/a.png" without the route is "main-cdn/a.png", which gives the key
    // "main-cdn"; then "/cache/main-cdn" is replaced by the root and "/a.png" stays.
    const std::string key = Before(Replace(url, route, ""), "/");
    const auto root = RootOf(key, protocols);
    return root ? Replace(url, route + key, *root) : root;
}

std::string trimUntilInclusive(std::string_view s, std::string_view prefix) {
    const auto at = s.find(prefix);
    return std::string(at == s.npos ? s : s.substr(at + prefix.size()));
}

}
