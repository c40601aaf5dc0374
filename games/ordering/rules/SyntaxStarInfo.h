// One star of a level, and the rule that says in whose slot it is right.
#pragma once
#include "engine/base/Geometry.h"
#include <string>
#include <vector>

namespace ordering {

struct SyntaxStarInfo {
    static constexpr int largestSize = 5, mostPoints = 10;
    enum class Role { Plain, Sign, Summand };

    // Nothing but its size sets it apart.
    bool IsBlank() const { return Number < 0 && PointCount < 1 && Text.empty(); }
    // What it is ordered by.
    int Amount() const { return Number >= 0 ? Number : PointCount > 0 ? PointCount : Size; }

    // Stars of one id stand for each other, and so do the terms of a sum and stars that a child cannot tell apart.
    bool FitsSlotOf(const SyntaxStarInfo& other) const {
        const bool alike = Text == other.Text && (!Text.empty() || (IsBlank() == other.IsBlank() && Amount() == other.Amount()));
        if (alike || role == Role::Sign || other.role == Role::Sign) return alike;
        return Id == other.Id || (role == Role::Summand && other.role == Role::Summand);
    }

    int Id = 0;
    Role role = Role::Plain;
    int Size = 1;
    int PointCount = 0, Number = -1;
    std::string Text;
    bool IsSwapped = false;    // from dots to a numeral, or the other way
    bool IsFlowing = false;    // it leaves its slot, and the child brings it back
    bool InstantUnpin = false; // without being shown there first
    int ColorId = 0;
    engine::Color Color, TextColor;
};

// From left to right.
using StarInfos = std::vector<SyntaxStarInfo>;

}
