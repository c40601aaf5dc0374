// Knows the words that no child should read by accident. The resource "words/unfit" lists them as hashes, out of everybody's
// sight; words/course/unfit adds to it. All is compared in capitals, where a Cyrillic letter and its Latin twin are the same.
#pragma once
#include <cstdint>
#include <set>
#include <string>
#include <vector>

namespace engine {
class Resources;
}

namespace shared {

class UnfitWords {
public:
    using Texts = std::vector<std::string>;

    UnfitWords() = default; // it minds nothing
    explicit UnfitWords(const engine::Resources& resources);

    // Whether one can be read in these, as they stand side by side.
    bool InRow(const Texts& words) const { return CanBeRead(words, false); }
    // Or in any order: bubbles float, and each may come to lie beside each.
    bool AmongBubbles(const Texts& glyphs) const { return CanBeRead(glyphs, true); }

private:
    using Hash = std::uint64_t;
    struct Reader;
    bool CanBeRead(const Texts& texts, bool anyOrder) const;

    std::set<Hash> hashes;
};

}
