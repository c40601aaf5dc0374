/*
 * Keeps a bounded text for each key and hands the whole text to the reporter after each added
 * line. One lock covers the histories, the reporter and the call to it.
 */
#include "app/crash/CrashlyticsHelper.h"
#include <algorithm>
#include <map>
#include <mutex>
#include <string>

namespace app::CrashlyticsHelper {

namespace {

// In UTF-8 the bytes after a character's first have the form 10xxxxxx.
bool BeginsCharacter(char byte) {
    return (byte & 0xC0) != 0x80;
}

// Every database call leaves two lines, so the characters are counted as they come and never again.
class History {
public:
    std::string_view Add(std::string_view line) {
        text += line;
        text += '\n';
        characters += std::ranges::count_if(line, BeginsCharacter) + 1;
        std::size_t cut = 0;
        // Drops whole characters from the front: at 1024, a line of four and its line break remove
        // five. The second condition skips the remaining bytes of the last one dropped; the final
        // line break stops the loop at the latest.
        for (; characters > CHARACTER_LIMIT || !BeginsCharacter(text[cut]); cut++) characters -= BeginsCharacter(text[cut]);
        text.erase(0, cut);
        return text;
    }

private:
    std::string text;
    std::size_t characters = 0;
};

struct State {
    std::mutex lock;
    std::map<std::string, History, std::less<>> histories;
    Reporter reporter;
};

// Never freed: static objects still save while the program ends.
State& Shared() {
    static auto& state = *new State;
    return state;
}

}

void LogCustomKey(std::string_view key, std::string_view msg) {
    State& state = Shared();
    const std::lock_guard held(state.lock);
    auto history = state.histories.find(key);
    if (history == state.histories.end()) history = state.histories.emplace(key, History()).first;
    const std::string_view text = history->second.Add(msg);
    if (state.reporter) state.reporter(key, text);
}

void SetReporter(Reporter setCustomKey) {
    const std::lock_guard held(Shared().lock);
    Shared().reporter = std::move(setCustomKey);
}

}
