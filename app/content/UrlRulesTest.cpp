/*
 * Checks the address rules with tables of an input and its expected text. In the tables "none" or
 * "fails" stands for a missing result, which keeps it apart from a result that is an empty string.
 * Most calls get their map and configuration as arguments, but the test of local paths sets the
 * shared protocols first.
 */
#include "app/content/UrlFormatHelper.h"
#include "app/content/UrlProtocols.h"
#include "engine/base/TestLog.h"

using namespace engine;
using namespace app;

namespace {

using Cases = std::initializer_list<std::pair<const char*, const char*>>;
const ProtocolMap protocols{{"main-cdn", "https://cdn.example.test:8443/content"}, {"slash", "https://s.test/"}};

TEST(UrlRules, AnAddressHasOnePlaceInsideTheCache) {
    TestLog log;
    // The port, query and fragment leave no trace in the path, and the host is lowered with its
    // dots turned into dashes. Encoded dots count as steps upwards, but an encoded slash does not
    // separate: "..%2F..%2Fy" stays one name.
    for (const auto& [url, path] : Cases{
             {"https://cdn.example.test/games/index.html?r=42#top", "https-cdn-example-test/games/index.html"},
             {"https://cdn.example.test", "https-cdn-example-test/"},
             {"http://127.0.0.1:8179/a/b.png", "http-127-0-0-1/a/b.png"},
             {"HTTPS://CDN.Example.Test/A b.png", "https-cdn-example-test/A%20b.png"},
             {"https://h/a/../../%2E%2E/.%2e/y", "https-h/y"},
             {"https://h/..%2F..%2Fy", "https-h/..%2F..%2Fy"},
             {"https://../y", "https---/y"},
             {"", ""},
             {"x:../../../y", "none"},
             {"file:///etc/passwd", "none"},
             {"no address", "none"},
         })
        EXPECT_EQ(ProtocolUrlResolver::UrlToPath(url).value_or("none"), path) << url;
    // The three are the inputs that give "none"; the empty address has an empty path and logs
    // nothing.
    EXPECT_EQ(log.Logged("[ProtocolUrlResolver.UrlToPath] caught exception"), 3);
}

TEST(UrlRules, VariablesAndSchemesAreResolved) {
    // A leads to B and on to an address, while Ping and Pong lead to each other and must not loop
    // forever. The empty key is there to show that a lone "$" does not find it.
    const Json cfg = *Json::Parse(R"({"A": "$B", "B": "main-cdn://ru.json", "Ping": "$Pong", "Pong": "$Ping", "Price": "$$5",
        "Lone": "$", "": "trap", "Count": 3, "Web": "https://w.test/a", "Urls": {"All": ["slash://a", 7]}})");
    // Schemes match in either case, variable names do not: "$a" misses A. A variable without a
    // usable text resolves to an empty string, whereas an unknown path or a plain web address
    // behind a variable fails.
    for (const auto& [url, resolved] : Cases{
             {"Main-CDN://audio/voice.mp3", "https://cdn.example.test:8443/content/audio/voice.mp3"},
             {"https://other.test/x.json", "https://other.test/x.json"},
             {"plain/path", "plain/path"},
             {"$A", "https://cdn.example.test:8443/content/ru.json"},
             {"${path=Urls.All[0]}", "https://s.test//a"},
             {"${path=Urls.All[1]}", "7"},
             {"$Price", "$$5"},
             {"$Ping", ""},
             {"$Lone", ""},
             {"$Count", ""},
             {"$a", ""},
             {"$Web", "fails"},
             {"HTTP://other.test/", "fails"},
             {"${path=Urls.Nothing}", "fails"},
             {"${other=A}", "fails"},
         })
        EXPECT_EQ(ProtocolUrlResolver::ResolveUrl(url, protocols, cfg).Or("fails"), resolved) << url;
    EXPECT_FALSE(ProtocolUrlResolver::ResolveUrl("$A", protocols, nullptr));
    // An unknown protocol is a success with an empty text, not a failure.
    EXPECT_EQ(*ProtocolUrlResolver::ResolveUrl("main-cdn://a", {}, cfg), "");
}

TEST(UrlRules, LocalPathsLeadBackToTheirHosts) {
    UrlProtocols::SetProtocols(protocols);
    // The refused call must leave the map of the line before in force, or the cases below would
    // not resolve.
    UrlProtocols::SetProtocols(std::nullopt);
    for (const auto& [path, url] : Cases{
             {"/fresh-cache/main-cdn/a/x.json?v=2", "https://cdn.example.test:8443/content/a/x.json?v=2"},
             {"/cache/unknown/a", "fails"},
             {"/cache", "fails"},
         })
        EXPECT_EQ(UrlProtocols::ResolveUrlByPath(path).Or("fails"), url) << path;
    for (const auto& [path, url] : Cases{
             {"/cache/main-cdn/a.png", "https://cdn.example.test:8443/content/a.png"},
             {"/other/a.png", "/other/a.png"},
             {"http://127.0.0.1:8179/cache/main-cdn/a.png", "fails"},
         })
        EXPECT_EQ(ProtocolUrlResolver::ToHttps(path, protocols).Or("fails"), url) << path;
    EXPECT_EQ(UrlProtocols::GetRootDirectoryByProtocolKey("main-cdn"), "https-cdn-example-test");
    EXPECT_EQ(UrlProtocols::GetRootDirectoryByProtocolKey("unknown"), "");
}

TEST(UrlRules, PartsAreJoinedWithSingleSlashes) {
    // The blank part adds no slash of its own, and the slash at the end of the last part survives.
    EXPECT_EQ(UrlFormatHelper::CombineUri({"https://h/", "/configs\\", " ", "client/"}), "https://h/configs/client/");
    EXPECT_EQ(UrlFormatHelper::CombineUri({"", "/a/", "b"}), "/a/b");
    EXPECT_EQ(UrlUtilities::SafeCombinePath("a//", "/b/"), "a/b");
}

}
