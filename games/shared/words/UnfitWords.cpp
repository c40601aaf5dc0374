/*
 * Looks for listed words in texts by comparing hashes. The texts are turned into capitals, then
 * Reader starts at each letter and extends one hash from there, across the ends of pieces, until
 * it meets a listed one, passes the letter limit or has nothing left to read. As the hash grows
 * from the left, one reading tests every prefix on its way.
 */
#include "games/shared/words/UnfitWords.h"
#include "engine/base/Strings.h"
#include "engine/scene/Resources.h"

using namespace engine;

namespace shared {

namespace {

constexpr int mostLetters = 7; // of an entry

std::u32string Capitals(const std::string& text) {
    // The two strings pair by position, so they must stay equally long. For example, кот becomes
    // KOT, and Ё becomes E just like Е.
    constexpr std::u32string_view cyrillic = U"АВСЕЁНКМОРТХУ", latin = U"ABCEEHKMOPTXY";
    std::u32string capitals;
    for (const char32_t letter : DecodeUtf8(text)) {
        const char32_t capital = ToUpper(letter);
        const auto twin = cyrillic.find(capital);
        capitals += twin == cyrillic.npos ? capital : latin[twin];
    }
    return capitals;
}

}

// Reads on from any letter, piece by piece. In an entry, ^ and $ stand for the edges of a piece.
struct UnfitWords::Reader {
    static constexpr Hash empty = 0xCBF29CE484222325;

    static Hash Add(Hash hash, char32_t letter) {
        for (const char byte : EncodeUtf8(letter)) hash = (hash ^ std::uint8_t(byte)) * 0x100000001B3;
        return hash;
    }

    bool Begins() {
        for (std::size_t piece = 0; piece < pieces.size(); ++piece)
            for (std::size_t from = 0; from < pieces[piece].size(); ++from)
                if (GoesOn(empty, 0, piece, from) || (from == 0 && GoesOn(Add(empty, '^'), 0, piece, 0))) return true;
        return false;
    }

    bool GoesOn(Hash hash, int letters, std::size_t piece, std::size_t from) {
        // With the pieces KO and T in a row, a reading from K tests K, KO, KO$ and KOT. The edge
        // marks do not count as letters.
        for (const char32_t letter : pieces[piece].substr(from)) {
            if (++letters > mostLetters) return false;
            hash = Add(hash, letter);
            if (known.contains(hash)) return true;
        }
        if (known.contains(Add(hash, '$'))) return true;
        if (!anyOrder) return piece + 1 < pieces.size() && GoesOn(hash, letters, piece + 1, 0);
        // Marked while the reading goes on elsewhere, so that no piece is used twice, and freed
        // afterwards for other orders.
        read[piece] = true;
        bool found = false;
        for (std::size_t next = 0; next < pieces.size() && !found; ++next) found = !read[next] && GoesOn(hash, letters, next, 0);
        read[piece] = false;
        return found;
    }

    const std::set<Hash>& known;
    bool anyOrder;
    std::vector<std::u32string> pieces;
    // Has to stand after pieces, whose size it takes when a Reader is built.
    std::vector<bool> read = std::vector<bool>(pieces.size());
};

UnfitWords::UnfitWords(const Resources& resources) {
    // Without the resource the set stays empty and nothing is found. A line that does not start
    // with a hexadecimal number makes stoull throw.
    for (const std::string& hash : SplitNonEmpty(resources.Text("words/unfit").value_or(""), "\n"))
        hashes.insert(std::stoull(hash, nullptr, 16));
}

bool UnfitWords::CanBeRead(const Texts& texts, bool anyOrder) const {
    std::vector<std::u32string> pieces;
    for (const std::string& text : texts) pieces.push_back(Capitals(text));
    return Reader{hashes, anyOrder, std::move(pieces)}.Begins();
}

}
