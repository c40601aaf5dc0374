/*
 * Turns the words of the command line into Options, or into a Failure that says what is wrong.
 * Parse goes from left to right, looks up how many values each word needs and lets Take store
 * them. Checks on the whole come last.
 */
#include "tools/programs/backend/Options.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include <map>

using namespace engine;

namespace backend_tool {

namespace {

// Parse refuses a word that is not listed here. One that is listed but has no branch in Take
// becomes a step.
const std::map<std::string, int> argumentCounts{{"--data", 1}, {"--host", 1}, {"--user", 1}, {"--version", 1}, {"--log", 0},
                                                {"start", 0},  {"save", 2},   {"load", 1},   {"name", 1}};

void Take(Options& options, const std::string& word, const std::vector<std::string>& arguments) {
    if (word == "--data") options.data = arguments[0];
    else if (word == "--host") options.host = TrimEnd(arguments[0], "/");
    else if (word == "--user") options.user = ParseInteger(arguments[0]).value_or(0);
    else if (word == "--version") options.version = arguments[0];
    else if (word == "--log") options.log = true;
    else options.steps.push_back({word, arguments});
}

}

Result<Options> Options::Parse(const std::vector<std::string>& words) {
    Options options;
    for (auto at = words.begin(); at != words.end();) {
        const std::string& word = *at++;
        if (!argumentCounts.contains(word)) return Failure{"'" + word + "' is neither an option nor a step"};
        const int count = argumentCounts.at(word);
        // Has to come before the range below is formed, which could otherwise reach past the end.
        if (words.end() - at < count) return Failure{word + " lacks a value"};
        Take(options, word, {at, at + count});
        at += count;
    }
    if (options.data.empty()) return Failure{"--data is needed"};
    // Take turns text that is no number into 0, so that is refused here as well.
    if (options.user < 1) return Failure{"--user takes a number above 0"};
    if (options.host && !Url::Parse(*options.host)) return Failure{"--host takes an address such as http://127.0.0.1:8470"};
    return options;
}

}
