// The colours that controls have until a file says otherwise; docs/art.md has them all.
#pragma once
#include "engine/base/Geometry.h"

namespace engine::palette {

inline constexpr Color ink = Color::Hex(0x43284F);
inline constexpr Color cream = Color::Hex(0xFFF3DC);
inline constexpr Color teal = Color::Hex(0x1FB5B0);
inline constexpr Color yellow = Color::Hex(0xFFD047);
inline constexpr Color green = Color::Hex(0x7ED04E);
inline constexpr Color white;
inline constexpr Color none{1, 1, 1, 0};

}
