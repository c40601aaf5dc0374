/*
 * Walks the parent links in /proc to find the processes below this one, and adds up the memory
 * that those with the wanted name hold for themselves.
 */
#include "webkit/PageProcesses.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include <unistd.h>

using namespace engine;

namespace webkit {

std::vector<pid_t> PageProcesses(std::string_view name) {
    std::multimap<pid_t, std::pair<pid_t, std::string>> children;
    std::error_code error;
    for (std::filesystem::directory_iterator entry("/proc", error); entry != end(entry); entry.increment(error)) {
        const auto id = ParseInt(entry->path().filename().string());
        const auto words = Split(id ? ReadFile(entry->path() / "stat").Or("") : "", " "); // id, (name), state, parent
        // A process that ends before its file is read gives an empty text, so too few words, and
        // is left out.
        if (words.size() > 3 && words[2] != "Z") children.insert({ParseInt(words[3]).value_or(0), {*id, words[1]}});
    }
    std::vector<pid_t> family{getpid()}, found;
    // The family grows while it is walked, hence the index. A process whose name fits goes to the
    // found ones, and is not searched for children.
    for (std::size_t i = 0; i < family.size(); ++i)
        for (auto [child, end] = children.equal_range(family[i]); child != end; ++child)
            (child->second.second.substr(1).starts_with(name) ? found : family).push_back(child->second.first);
    return found;
}

double MegabytesOfPages() {
    double bytes = 0;
    for (const pid_t process : PageProcesses()) {
        // 50000 resident less 20000 shared pages of 4096 bytes add 122.88 megabytes.
        const auto pages = Split(ReadFile("/proc/" + ToText(process) + "/statm").Or(""), " "); // size, resident, shared
        if (pages.size() > 2)
            bytes += double(ParseInteger(pages[1]).value_or(0) - ParseInteger(pages[2]).value_or(0)) * double(getpagesize());
    }
    return bytes / 1e6;
}

}
