/*
 * Sets a cell grid out as a map: Lay notes where the level points are and how long the map is, and
 * Decorate makes the decorations. Both go through PlaceIn, so points and decorations share one set
 * of coordinates. A bad level point makes Lay throw before it changes anything, while a bad
 * decoration index or skin only logs a warning and falls back to the first.
 */
#include "games/shared/grid/GridMap.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/figures/Figure.h"

using namespace engine;

namespace shared {

// Returns 0 for an empty list too, so callers must rule that out or use a checked access.
int IndexOrFirst(int index, std::size_t count, std::string_view what) {
    if (index >= 0 && std::size_t(index) < count) return index;
    LogWarning(Format("[GridMap] {0} out of range! {0} = {1}", what, index));
    return 0;
}

Result<std::vector<CellObject>> LevelPoints(const CellGrid& grid, const std::vector<std::string>& needed) {
    std::vector<CellObject> points = grid.All("levelPoint");
    if (points.empty()) return Failure{"the map has no level point"};
    // A point without an index sorts to the end, where the check below refuses it.
    const auto indexOf = [](const CellObject& point) { return point.Whole("levelIndex", INT16_MAX); };
    std::ranges::stable_sort(points, {}, indexOf);
    for (int index = 0; index < std::ssize(points); ++index) {
        const CellObject& point = points[index];
        // Sorted, each index must equal its place, which catches gaps and doubles alike: 0, 1, 1
        // fails at 2.
        if (indexOf(point) != index)
            return Failure{Format("no visual representation for a level point with an index: {0}", index)};
        for (const std::string& name : needed)
            if (!point.Find(name))
                return Failure{Format("cell not contains {0} in point: [{1}; {2}]", name, point.column, point.row)};
    }
    return points;
}

Vector GridMap::PlaceIn(const CellGrid& grid, const CellObject& one) {
    // Centred in height only: of five rows the lowest lies at -2 and the highest at 2, while
    // column 0 stays at 0.
    return one.Cell() + Vector{one.Number("pivotX"), one.Number("pivotY") - float(grid.rows - 1) / 2};
}

std::vector<CellObject> GridMap::Lay(const CellGrid& grid, const std::vector<std::string>& needed) {
    const Result<std::vector<CellObject>> points = LevelPoints(grid, needed);
    if (!points) throw std::runtime_error("[GridMap.Lay] " + points.Why());
    for (const CellObject& point : *points) places.push_back(PlaceIn(grid, point));
    length = float(grid.columns);
    return *points;
}

void GridMap::Decorate(const CellGrid& grid, const std::vector<Template<>>& kinds, const std::vector<std::string>& skins) {
    for (const CellObject& cell : grid.All("decoration")) {
        // Rounds where Whole would cut: 1.9999 becomes 2 and not 1.
        const auto rounded = [&](const char* name) { return int(std::nearbyint(cell.Number(name))); };
        const int kind = IndexOrFirst(cell.Whole("index", -1), kinds.size(), "decoration index");
        Object& made = content->object->Add(kinds.at(kind), PlaceIn(grid, cell));
        made.scale = made.scale * Vector{cell.Number("scaleX", 1), cell.Number("scaleY", 1)};
        // Added to each picture's own order, so the pictures of one decoration keep their order
        // among themselves.
        for (const Ref<Drawable>& picture : made.FindAllBelow<Drawable>()) picture->order += rounded("order");
        if (const Ref<Figure> figure = made.FindBelow<Figure>(); figure && !skins.empty())
            figure->SetSkins({skins[IndexOrFirst(rounded("skin"), skins.size(), "skinIndex")]});
        RestOutOfSight(made);
    }
}

}
