/*
 * Builds the entry's text with two layers of escaping: Quoted prepares each argument for the
 * command line, then Text doubles the backslashes of whole lines for the file format.
 */
#include "app/links/DesktopEntry.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

std::string Quoted(const std::string& argument) {
    std::string quoted = "\"";
    for (const char character : argument) {
        // A $ becomes \$ here and \\$ in the file.
        if (Contains("\"`$\\", {&character, 1})) quoted += '\\';
        // A single percent sign would begin a field code in Exec.
        if (character == '%') quoted += '%';
        quoted += character;
    }
    return quoted + "\"";
}

}

Result<std::string> DesktopEntry::Text() const {
    std::vector<std::string> arguments;
    std::ranges::transform(command, std::back_inserter(arguments), Quoted);
    std::string text = "[Desktop Entry]\nType=Application\nCategories=Game;KidsGame;\n";
    for (const std::string& line : {"Name=" + name, "Icon=" + icon, "Exec=" + Join(arguments, " ")}) {
        if (std::ranges::any_of(line, [](unsigned char character) { return std::iscntrl(character); }))
            return Failure{"a desktop entry cannot hold control characters"};
        text += Replace(line, "\\", "\\\\") + "\n";
    }
    return text;
}

}
