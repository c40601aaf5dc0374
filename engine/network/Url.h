// An absolute address by RFC 3986, in its normal form, and the percent-encoding that goes with it.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

struct Url {
    // Lowers scheme and host, drops a default port, encodes what a URL may not hold, and removes dot segments, encoded ones too.
    // Every address but a file's needs "//" and a host; ParseAny also takes "mailto:a@b" and "about:blank".
    static Result<Url> Parse(std::string_view text);
    static Result<Url> ParseAny(std::string_view text);
    // "file:///…"; a "%" in the path is escaped like any other character.
    static Url OfFile(const std::filesystem::path& file);

    // A link as it is meant on the page at this address: "../a.png", "?page=2", "//host/b".
    // A browser also takes "\" for "/", so never decide by this where a page may go: check the address that it asks for.
    Result<Url> Resolve(std::string_view reference) const;

    std::string Authority() const; // the host, and the port unless it is the default
    std::string Origin() const;    // "https://host:8443"
    std::string PathAndQuery() const;
    std::string ToString() const;
    bool IsWeb() const { return scheme == "http" || scheme == "https"; }
    bool IsLoopback() const;
    bool operator==(const Url&) const = default;

    std::string scheme, userInfo, host;
    std::optional<int> port;
    std::string path;                           // still encoded; at least "/" if there is a host
    std::optional<std::string> query, fragment; // without their "?" and "#"
};

// Escapes all but letters, digits, "-._~" and the characters to keep.
std::string PercentEncode(std::string_view text, std::string_view keep = "");
// A "%" without two hexadecimal digits stays as it is.
std::string PercentDecode(std::string_view text);
// "a=1&b=x+y" as decoded names and values, in order.
std::vector<std::pair<std::string, std::string>> ParseQuery(std::string_view query);

}
