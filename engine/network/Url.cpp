/*
 * Takes URLs apart, brings their parts into a normal form and prints them again, so that many
 * spellings of one address end as the same text. ParseAny cuts off the scheme, then fragment,
 * query and authority, and what remains is the path. Parse adds the demand for a host. Resolve
 * joins its own parts and the reference into one text and parses that, so a relative address
 * passes through the same steps. PercentDecode and ParseQuery lead back from encoded text to plain
 * bytes.
 */
#include "engine/network/Url.h"
#include "engine/base/Strings.h"
#include <arpa/inet.h>
#include <charconv>

namespace engine {

namespace {

constexpr auto nowhere = std::string_view::npos;
constexpr std::string_view subDelimiters = "!$&'()*+,;=";

bool IsAsciiLetter(char character) {
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
}

bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

bool IsAmong(char character, std::string_view characters) {
    return characters.find(character) != nowhere;
}

bool IsUnreserved(char character) {
    return IsAsciiLetter(character) || IsDigit(character) || IsAmong(character, "-._~");
}

// A digit cannot come first, but letters suffice: "localhost:80" is taken to have the scheme
// "localhost".
bool IsScheme(std::string_view text) {
    const auto fits = [](char character) { return IsAsciiLetter(character) || IsDigit(character) || IsAmong(character, "+-."); };
    return !text.empty() && IsAsciiLetter(text[0]) && std::ranges::all_of(text, fits);
}

bool IsHost(std::string_view text) {
    if (text.starts_with('[') && text.ends_with(']')) {
        if (IsAmong('\0', text)) return false; // the library would read only up to it
        in6_addr address;
        return inet_pton(AF_INET6, std::string(text.substr(1, text.size() - 2)).c_str(), &address) == 1;
    }
    // Empty text passes, since Parse is what demands a host. Bytes from 0x80 up are let through,
    // as in UTF-8 names, but "%" is not, so no host has escapes.
    return std::ranges::all_of(text, [](char character) { return IsUnreserved(character) || (character & 0x80); });
}

// The byte that a "%XX" at the start of the text stands for.
std::optional<char> LeadingEscape(std::string_view text) {
    if (text.size() < 3 || text[0] != '%') return std::nullopt;
    unsigned byte = 0;
    const char* end = text.data() + 3;
    if (std::from_chars(text.data() + 1, end, byte, 16).ptr != end) return std::nullopt;
    return char(byte);
}

// One spelling for each meaning: needless escapes are decoded, missing ones added.
std::string NormalEncoding(std::string_view text, std::string_view delimiters) {
    const std::string keep = std::string(subDelimiters).append(delimiters);
    std::string normal;
    while (!text.empty()) {
        const auto escaped = LeadingEscape(text);
        // An escape is encoded again without the delimiters, so it keeps its meaning: "%41"
        // becomes "A", but "%2f" becomes "%2F" and never a bare slash. A "%" that starts no escape
        // becomes "%25".
        normal += escaped ? PercentEncode({&*escaped, 1}) : PercentEncode(text.substr(0, 1), keep);
        text.remove_prefix(escaped ? 3 : 1);
    }
    return normal;
}

// Needs a leading slash. "/a/./b/../c" gives "/a/c"; a ".." at the top is dropped. A dot segment
// at the end leaves an empty one, so "/a/b/.." gives "/a/" with its slash.
std::string WithoutDotSegments(std::string_view absolutePath) {
    const auto segments = Split(absolutePath.substr(1), "/");
    std::vector<std::string> kept;
    for (const std::string& segment : segments) {
        if (segment == ".." && !kept.empty()) kept.pop_back();
        if (segment != "." && segment != "..") kept.push_back(segment);
        else if (&segment == &segments.back()) kept.emplace_back();
    }
    return "/" + Join(kept, "/");
}

// Takes the mark and all behind it off the text.
std::optional<std::string> CutTail(std::string_view& text, char mark) {
    const auto at = text.find(mark);
    if (at == nowhere) return std::nullopt;
    const std::string tail = NormalEncoding(text.substr(at + 1), ":@/?[]");
    text = text.substr(0, at);
    return tail;
}

int DefaultPort(std::string_view scheme) {
    if (scheme == "http" || scheme == "ws") return 80;
    if (scheme == "https" || scheme == "wss") return 443;
    // Equals no port, so with other schemes a given port is kept.
    return -1;
}

Result<> ReadAuthority(std::string_view authority, Url& url) {
    // The last "@" counts: in "a@b@c" the host is "c" and the user "a%40b".
    if (const auto at = authority.rfind('@'); at != nowhere) {
        // Browsers end the host at a backslash, so they would see another host than we do.
        if (Contains(authority, "\\")) return Failure{"the host is not valid"};
        url.userInfo = NormalEncoding(authority.substr(0, at), ":");
        authority.remove_prefix(at + 1);
    }
    // An IPv6 host has colons itself; when "]" comes last there is no port.
    if (const auto colon = authority.rfind(':'); colon != nowhere && !authority.ends_with(']')) {
        const auto digits = authority.substr(colon + 1);
        const auto port = std::ranges::all_of(digits, IsDigit) ? ParseInt(digits) : std::nullopt;
        if (!digits.empty() && (!port || *port > 65535)) return Failure{"the port is not valid"};
        // Port 80 with "http" stays unset, so the address prints as if none had been given. The
        // scheme must be set before this runs.
        if (port != DefaultPort(url.scheme)) url.port = port;
        authority = authority.substr(0, colon);
    }
    if (!IsHost(authority)) return Failure{"the host is not valid"};
    url.host = ToLower(authority);
    return {};
}

}

Result<Url> Url::ParseAny(std::string_view given) {
    const std::string trimmed = Trim(given);
    std::string_view text = trimmed;
    const auto colon = text.find(':');
    if (colon == nowhere || !IsScheme(text.substr(0, colon))) return Failure{"the address has no scheme"};

    Url url;
    url.scheme = ToLower(text.substr(0, colon));
    text.remove_prefix(colon + 1);
    // The fragment goes first, because a "?" behind "#" belongs to it.
    url.fragment = CutTail(text, '#');
    url.query = CutTail(text, '?');
    if (text.starts_with("//")) {
        const auto end = std::min(text.find('/', 2), text.size());
        if (const auto read = ReadAuthority(text.substr(2, end - 2), url); !read) return Failure{read.Why()};
        text = end < text.size() ? text.substr(end) : "/";
    }
    url.path = NormalEncoding(text, ":@/");
    // Comes after the encoding, which has turned "%2e%2e" into ".."; the other order would leave
    // such segments in the path.
    if (url.path.starts_with('/')) url.path = WithoutDotSegments(url.path);
    return url;
}

Result<Url> Url::Parse(std::string_view text) {
    auto url = ParseAny(text);
    if (!url || !url->host.empty()) return url;
    if (url->scheme == "file" && url->path.starts_with('/')) return url;
    return Failure{"the address has no host"};
}

Url Url::OfFile(const std::filesystem::path& file) {
    return {.scheme = "file", .path = PercentEncode(std::filesystem::absolute(file).lexically_normal().string(), "/")};
}

Result<Url> Url::Resolve(std::string_view reference) const {
    const auto colon = reference.find(':');
    if (colon != nowhere && IsScheme(reference.substr(0, colon))) return ParseAny(reference);
    if (reference.starts_with("//")) return Parse(scheme + ":" + std::string(reference));

    Url base = *this;
    base.fragment.reset();
    // From path "/a/b" with query "q", "c" gives "/a/c", "/d" gives "/d", "?x" gives "/a/b?x", and
    // "#f" keeps "/a/b?q". Only a reference to the same page keeps the query.
    const bool samePage = reference.empty() || reference.starts_with('#');
    if (!samePage) base.query.reset();
    if (reference.starts_with('/')) base.path.clear();
    else if (!samePage && !reference.starts_with('?')) base.path.erase(path.rfind('/') + 1);
    // Parsing the joined text again removes dot segments, as in "../c".
    return ParseAny(base.ToString().append(reference));
}

std::string Url::Authority() const {
    return port ? host + ":" + std::to_string(*port) : host;
}

std::string Url::Origin() const {
    return scheme + "://" + Authority();
}

std::string Url::PathAndQuery() const {
    return query ? path + "?" + *query : path;
}

std::string Url::ToString() const {
    std::string text = scheme + ":";
    // Without the slashes, a path such as "//a" would be read back as a host.
    if (!host.empty() || scheme == "file" || path.starts_with("//")) text += "//";
    if (!userInfo.empty()) text += userInfo + "@";
    text += Authority() + PathAndQuery();
    return fragment ? text + "#" + *fragment : text;
}

bool Url::IsLoopback() const {
    in_addr address;
    // inet_pton accepts only four full numbers, so a name that merely starts with "127." does not
    // pass.
    if (inet_pton(AF_INET, host.c_str(), &address) == 1) return host.starts_with("127.");
    return host == "localhost" || host.ends_with(".localhost") || host == "[::1]";
}

std::string PercentEncode(std::string_view text, std::string_view keep) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string encoded;
    for (const char character : text) {
        // char may be signed, so the mask after the shift drops copied sign bits: 0xE4 gives
        // "%E4".
        if (IsUnreserved(character) || IsAmong(character, keep)) encoded += character;
        else encoded += {'%', digits[(character >> 4) & 15], digits[character & 15]};
    }
    return encoded;
}

std::string PercentDecode(std::string_view text) {
    std::string decoded;
    while (!text.empty()) {
        const auto escaped = LeadingEscape(text);
        // Decodes once: "%2541" gives "%41". A lone "%" stays.
        decoded += escaped.value_or(text[0]);
        text.remove_prefix(escaped ? 3 : 1);
    }
    return decoded;
}

std::vector<std::pair<std::string, std::string>> ParseQuery(std::string_view query) {
    std::vector<std::pair<std::string, std::string>> parameters;
    // Plus signs are replaced and pairs split before decoding, so "%2B", "%26" and "%3D" stay
    // data.
    for (const std::string& parameter : SplitNonEmpty(Replace(query, "+", " "), "&")) {
        const auto equals = parameter.find('=');
        const std::string value = equals == nowhere ? "" : parameter.substr(equals + 1);
        parameters.emplace_back(PercentDecode(parameter.substr(0, equals)), PercentDecode(value));
    }
    return parameters;
}

}
