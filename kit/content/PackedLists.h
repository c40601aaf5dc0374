// Lists that travel as one text: members("Colors", Colors, ColorListConverter::Read, ColorListConverter::Write).
// The empty text and null read as the empty list; one bad item fails the read.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/storage/Json.h"

namespace kit {

struct BrightnessCodePair {
    std::string Code;
    int Brightness = 0;
    bool operator==(const BrightnessCodePair&) const = default;
};

struct LinkData {
    int StartSlotId = 0, EndSlotId = 0;
    bool operator==(const LinkData&) const = default;
};

// "r2,green10"
namespace ColorListConverter {
engine::Result<std::vector<BrightnessCodePair>> Read(const engine::Json& packed);
engine::Json Write(const std::vector<BrightnessCodePair>& colors);
}

// "1.5;2|3;4"
namespace SlotCoordsConverter {
engine::Result<std::vector<engine::Vector>> Read(const engine::Json& packed);
engine::Json Write(const std::vector<engine::Vector>& slots);
}

// "1-2;2-3"
namespace SlotLinksConverter {
engine::Result<std::vector<LinkData>> Read(const engine::Json& packed);
engine::Json Write(const std::vector<LinkData>& links);
}

}
