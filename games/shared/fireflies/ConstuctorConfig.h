// The file of one picture that fireflies light, and the rules of its colours. The file is a list of objects with any of:
//
//     "fireflycolors": "red,blue"          one firefly for each
//     "availablecolors": "red,blue"        what the mushroom turns them into, in a circle
//     "slot": "id,double,colour,0,x,y"     the picture is 100 by 100, and y points down
//     "line": "x1,y1,x2,y2,id"             it lights up with the slot of this id
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Result.h"
#include <string>
#include <vector>

namespace engine {
class Resources;
}

namespace shared {

enum class SlotType { Single, Dubble };

struct ConstuctorConfig {
    struct Slot {
        // A colour for each firefly that it needs; an empty one stands for any.
        std::vector<std::string> Wants() const;

        int Id = 0;
        SlotType Type = SlotType::Single;
        std::string Color;
        engine::Vector Position;
    };
    struct Line {
        int Id = 0;
        engine::Vector Position1, Position2;
    };

    static engine::Result<ConstuctorConfig> Parse(std::string_view text);
    static engine::Result<ConstuctorConfig> Load(const engine::Resources& resources, const std::string& path);

    std::vector<std::string> ChangingColors, FirefliesColors;
    std::vector<Slot> Slots;
    std::vector<Line> Lines;
};

// White for a name that it does not know. Some children can't tell its green from its yellow, so it never stands alone.
engine::Color GetColorFromString(std::string_view name);
// As its firefly is painted in firefly.svg, and all that belongs to it: every child can tell these apart.
engine::Color LightOf(std::string_view name);

}
