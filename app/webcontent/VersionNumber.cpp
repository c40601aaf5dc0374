/*
 * Reads versions such as "1.4.7" into their parts and writes them back; text with a part that is
 * negative or no number gives nothing.
 */
#include "app/webcontent/VersionNumber.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

std::optional<VersionNumber> VersionNumber::Parse(std::string_view text) {
    VersionNumber version;
    for (const std::string& piece : Split(text, ".")) {
        const std::optional<int> part = ParseInt(piece);
        if (!part || *part < 0) return std::nullopt;
        version.parts.push_back(*part);
    }
    // "1" is too short and "1.2.3.4.5" too long to count as a version.
    if (version.parts.size() < 2 || version.parts.size() > 4) return std::nullopt;
    return version;
}

std::string VersionNumber::ToString() const {
    std::vector<std::string> pieces;
    for (const int part : parts) pieces.push_back(ToText(part));
    return Join(pieces, ".");
}

}
