/*
 * Turns the words of the command line into an Options record, which later hands its link or
 * shortcut to the app. Parse goes through the words once, from left to right, and an option that
 * takes a value uses up the next word. A bad language or log tag ends it with a Failure, while
 * words it cannot place are collected in order.
 */
#include "program/Options.h"
#include "app/links/DeepLinkManager.h"
#include "common/log/DebugTag.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace program {

const char Options::usage[] = R"(./play [OPTIONS] [LINK]     the app
./play NAME                 one game or exhibit alone
./play --debug …            either of them in gdb, which then shows all arguments and locals
  LINK                such as 'gravik://open?run_game={"gameId":"memory"}'; an app that runs already is handed it
  --language ru|en    in place of the desktop's
  --data FOLDER       in place of the user's own
  --log TAGS          shows START and END of every command, and the log's lines of these tags, with commas between:
                      all, Native, Authorization, Server, Client, Bundle, UI, Localization, ABTesting, Critical, Analytics
  --feature NAME      switches on catalog_season (winter) or catalog_islands_maxed
  --extra QUERY       what a shortcut opens
  --notification KEY  starts as if that reminder had opened the app
  --remind            shows the reminders that are due, without a window, and starts the app if one is clicked
  --page-key KEY      lets you call the local web server: curl -b page_key=KEY localhost:8179/cindral/games/status
  --devserver FILE    the server to start while the hosts are on this machine; with '' none is started
  --help
)";

namespace {

// Upper or lower case will do, as in RU; on failure the language keeps its value.
Result<> ReadLanguage(const std::string& word, app::Language& language) {
    const std::string name = ToLower(word);
    if (name == "ru" || name == "rus") language = app::Language::Rus;
    else if (name == "en" || name == "eng") language = app::Language::Eng;
    else return Failure{"--language takes ru or en"};
    return {};
}

// A name is matched without regard to case, but the tag is stored as GetAllTags spells it:
// "client,UI" gives Client and UI. A name that adds no tag is refused, which the size before and
// after shows.
Result<> ReadTags(const std::string& word, std::vector<std::string>& tags) {
    for (const std::string& name : Split(word, ",")) {
        const std::size_t before = tags.size();
        for (const std::string& tag : common::DebugTag::GetAllTags())
            if (name == "all" || EqualsIgnoringCase(name, tag)) tags.push_back(tag);
        if (tags.size() == before) return Failure{"there is no log tag '" + name + "'"};
    }
    return {};
}

}

Result<Options> Options::Parse(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t at = 0; at < words.size(); ++at) {
        const std::string& word = words[at];
        // Moves on to the value only if there is one: for --data x, at goes from 0 to 1 and
        // words[at] is x, while word still refers to --data. An option that comes last without its
        // value does not match and ends up in others.
        const auto takes = [&](const char* option) { return word == option && at + 1 < words.size() && ++at; };
        Result<> read;
        if (takes("--language")) read = ReadLanguage(words[at], options.language);
        else if (takes("--log")) read = ReadTags(words[at], options.logTags);
        else if (takes("--data")) options.data = words[at];
        else if (takes("--devserver")) options.devserver = words[at];
        else if (takes("--feature")) options.features.push_back(words[at]);
        else if (takes("--extra")) options.extra = words[at];
        else if (takes("--notification")) options.notification = words[at];
        else if (takes("--page-key")) options.pageKey = words[at];
        else if (word == "--help") options.help = true;
        else if (word == "--remind") options.remind = true;
        else if (Contains(word, "://")) options.link = word;
        else options.others.push_back(word);
        if (!read) return Failure{read.Why()};
    }
    return options;
}

// A link goes before a shortcut, and only one of them is handed on; with neither, nothing happens.
void Options::HandLinkTo(app::DeepLinkManager& links) const {
    if (!link.empty()) links.LinkArrived(link);
    else if (!extra.empty()) links.ShortcutUsed(extra);
}

}
