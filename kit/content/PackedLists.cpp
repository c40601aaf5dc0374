/*
 * Turns lists into one text and back for three kinds of items. Unpack splits the text and hands
 * each piece to a reader for that item, while Pack writes the pieces and joins them. The public
 * Read and Write pairs only choose the separators and the item's form, so both halves of a pair
 * must use the same ones.
 */
#include "kit/content/PackedLists.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace kit {

namespace {

// All or nothing: the first piece that can't be read discards the items before it and is named in
// the failure. A number or a list in place of the text fails too.
template <class T>
Result<std::vector<T>> Unpack(const Json& packed, std::string_view separator, std::optional<T> (*readItem)(std::string_view)) {
    if (!packed.IsText() && !packed.IsNull()) return Failure{"expected a text"};
    std::vector<T> items;
    // Answers before Split, so that an empty list isn't tried as an item.
    if (packed.AsText().empty()) return items;
    for (const std::string& piece : Split(packed.AsText(), separator)) {
        const std::optional<T> item = readItem(piece);
        if (!item) return Failure{Format("cannot read the item '{0}'", piece)};
        items.push_back(*item);
    }
    return items;
}

template <class T, class WriteItem> Json Pack(const std::vector<T>& items, std::string_view separator, WriteItem writeItem) {
    std::vector<std::string> pieces;
    for (const T& item : items) pieces.push_back(writeItem(item));
    return Join(pieces, separator);
}

// Sorts characters by whether they are digits, wherever they stand: "green10" gives "green" and
// 10. A piece without digits fails. To read back what Write made, a code must hold no digit and no
// comma, and the brightness must not be negative.
std::optional<BrightnessCodePair> ReadColor(std::string_view piece) {
    std::string code, digits;
    for (const char character : piece) (character >= '0' && character <= '9' ? digits : code) += character;
    const std::optional<int> brightness = ParseInt(digits);
    if (!brightness) return std::nullopt;
    return BrightnessCodePair{code, *brightness};
}

// Parts after the second are ignored.
template <class T, class Number> std::optional<T> ReadPair(std::string_view piece, std::string_view separator) {
    const std::vector<std::string> parts = Split(piece, separator);
    if (parts.size() < 2) return std::nullopt;
    // The parts are still texts here, and FromJson makes the numbers: "1.5;2" becomes 1.5 and 2.
    const Result<Number> first = FromJson<Number>(parts[0]);
    const Result<Number> second = FromJson<Number>(parts[1]);
    if (!first || !second) return std::nullopt;
    return T{*first, *second};
}

}

Result<std::vector<BrightnessCodePair>> ColorListConverter::Read(const Json& packed) {
    return Unpack(packed, ",", ReadColor);
}

Json ColorListConverter::Write(const std::vector<BrightnessCodePair>& colors) {
    return Pack(colors, ",", [](const BrightnessCodePair& color) { return Format("{0}{1}", color.Code, color.Brightness); });
}

Result<std::vector<Vector>> SlotCoordsConverter::Read(const Json& packed) {
    // The item type is spelled out because it can't be deduced from a lambda, as it can from the
    // function ReadColor.
    return Unpack<Vector>(packed, "|", [](std::string_view piece) { return ReadPair<Vector, float>(piece, ";"); });
}

Json SlotCoordsConverter::Write(const std::vector<Vector>& slots) {
    return Pack(slots, "|", [](Vector slot) { return Format("{0};{1}", slot.x, slot.y); });
}

Result<std::vector<LinkData>> SlotLinksConverter::Read(const Json& packed) {
    return Unpack<LinkData>(packed, ";", [](std::string_view piece) { return ReadPair<LinkData, int>(piece, "-"); });
}

Json SlotLinksConverter::Write(const std::vector<LinkData>& links) {
    // Ids must not be negative, since the minus sign is also the separator within a link.
    return Pack(links, ";", [](LinkData link) { return Format("{0}-{1}", link.StartSlotId, link.EndSlotId); });
}

}
