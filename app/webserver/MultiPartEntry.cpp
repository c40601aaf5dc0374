/*
 * Cuts a form body at its delimiter, reads each part's headers and files the part under its name.
 */
#include "app/webserver/MultiPartEntry.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

// Of `form-data; name="a"; filename="b.png"`.
static std::optional<std::string> Attribute(const std::string& disposition, const std::string& name) {
    const auto pieces = Split(disposition, "\""); // quoted values are every second one
    // The example splits into `form-data; name=`, `a`, `; filename=`, `b.png` and an empty end.
    // Comparing all that follows the last semicolon keeps "filename=" from passing for "name=".
    for (std::size_t i = 0; i + 2 < pieces.size(); i += 2)
        if (Trim(Split(pieces[i], ";").back()) == name + "=") return Trim(pieces[i + 1]);
    return std::nullopt;
}

Result<std::map<std::string, MultiPartEntry>> MultiPartEntry::Parse(const std::string& body) {
    const std::string delimiter = body.substr(0, body.find("\r\n"));
    if (delimiter.empty()) return Failure{"the form has no body"};
    std::map<std::string, MultiPartEntry> entries;
    // The line break before a delimiter belongs to it and not to the value; the one put before the
    // body lets the first delimiter match like the rest.
    for (const std::string& piece : Split("\r\n" + body, "\r\n" + delimiter)) {
        const auto headEnd = piece.find("\r\n\r\n");
        // Skips the empty piece before the first delimiter and the "--" after the last.
        if (headEnd == piece.npos) continue;
        MultiPartEntry entry{.Value = piece.substr(headEnd + 4)};
        for (const std::string& line : Split(piece.substr(0, headEnd), "\r\n")) entry.headers.AddLine(line);
        const std::string disposition = entry.headers.Find("Content-Disposition").value_or("");
        entry.Name = Attribute(disposition, "name").value_or("");
        entry.Filename = Attribute(disposition, "filename");
        if (!entry.Name.empty() && !entries.emplace(entry.Name, entry).second) return Failure{"the form has a name twice"};
    }
    return entries;
}

}
