/*
 * Turns the viewer's command-line options into a launch record and lays that record over a mock
 * one. Take picks out the options it knows, each handled by a function that merges its value into
 * the record or keeps the progress text, and leaves the other words to the caller. LayOver then
 * applies the result, also to game parameters that are kept as a list.
 */
#include "tools/programs/viewer/Launch.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace viewer {

namespace {

Json Under(const std::string& name, Json value) {
    return Json::Members{{name, std::move(value)}};
}

Result<> TakeLanguage(Launch& launch, const std::string& code) {
    if (code != "ru" && code != "en") return Failure{"--language takes ru or en"};
    launch.record.Merge(Json::Members{{"language", code == "ru" ? "rus" : "eng"}, {"displayLanguage", code}});
    return {};
}

Result<> TakeRecord(Launch& launch, const std::string& file) {
    const auto text = ReadFile(file);
    if (!text) return Failure{text.Why()};
    const auto record = Json::Parse(*text);
    if (!record) return Failure{file + ": " + record.Why()};
    launch.record.Merge(*record);
    return {};
}

// A value that is no JSON is a text.
Result<> TakeParam(Launch& launch, const std::string& pair) {
    // Only the first equals sign divides, so "sum=1=1" gives the name "sum" and the value "1=1".
    const std::size_t equals = pair.find('=');
    if (equals == pair.npos) return Failure{"--param takes NAME=VALUE"};
    const std::string value = pair.substr(equals + 1);
    // "level=3" becomes {"webgame": {"gameParams": {"level": 3}}} with a number, while
    // "level=high" keeps "high" as a text.
    launch.record.Merge(Under("webgame", Under("gameParams", Under(pair.substr(0, equals), Json::Parse(value).Or(value)))));
    return {};
}

Result<> TakeProgress(Launch& launch, const std::string& file) {
    const auto text = ReadFile(file);
    if (!text) return Failure{text.Why()};
    launch.progress = *text;
    return {};
}

}

// The words are changed only on success, when the options and their values are gone and the rest
// keep their order. On a failure they stay as they were.
Result<Launch> Launch::Take(std::vector<std::string>& words) {
    static const std::map<std::string, Result<> (*)(Launch&, const std::string&)> options{
        {"--language", TakeLanguage}, {"--record", TakeRecord}, {"--param", TakeParam}, {"--progress", TakeProgress}};
    Launch launch{.record = Json::Members{}};
    std::vector<std::string> rest;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const auto option = options.find(words[i]);
        if (option == options.end()) rest.push_back(words[i]);
        else if (const auto taken = option->second(launch, ++i < words.size() ? words[i] : ""); !taken)
            return Failure{taken.Why()};
    }
    words = std::move(rest);
    return launch;
}

void Launch::LayOver(Json& mockRecord) const {
    mockRecord.Merge(record);
    Json* params = mockRecord.FindPath("webgame.gameParams.params");
    // Without such a list the merge above is all there is to do.
    if (!params || !params->IsList()) return;
    Json::List entries = params->Items();
    // An entry named "level" takes the given 3 as {"text": "3"}, always in plain text. Entries
    // that were not given keep their values, and given names without an entry add none to the
    // list.
    for (Json& entry : entries)
        if (const Json* given = record["webgame"]["gameParams"].FindExact(entry["name"].AsText()))
            entry.Set("value", Under("text", given->Plain()));
    *params = std::move(entries);
}

}
