/*
 * Reads a grid from JSON into one flat list of placed objects. The outermost value tells the two
 * forms apart: an object is a drawing, whose signs ReadDrawn replaces by cells, and anything else
 * is taken for the long form. Both become the same rows, so the rest of Parse serves either.
 * Failures are passed up with their reason, to which Load adds the path.
 */
#include "games/shared/grid/CellGrid.h"
#include "engine/base/Strings.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace shared {
namespace {

struct ValueData {
    void Describe(JsonMembers& members) {
        members("Key", key).Required();
        members("Value", value);
    }
    std::string key;
    float value = 0;
};

struct ObjectData {
    void Describe(JsonMembers& members) {
        members("Key", key).Required();
        members("Value", values);
    }
    std::string key;
    std::vector<ValueData> values;
};

struct Cell {
    void Describe(JsonMembers& members) { members("Data", objects); }
    std::vector<ObjectData> objects;
};

using Rows = std::vector<std::vector<Cell>>;

// Objects and their numbers are lists of pairs and not maps, so that the file's order lasts as far
// as `listed`.
struct Drawing {
    using Objects = std::vector<std::pair<std::string, std::vector<std::pair<std::string, float>>>>;
    void Describe(JsonMembers& members) {
        members("legend", legend);
        members("rows", rows).Required();
    }
    std::map<std::string, Objects> legend;
    std::vector<std::string> rows;
};

Cell CellOf(const Drawing::Objects& objects) {
    Cell cell;
    for (const auto& [key, values] : objects) {
        cell.objects.push_back({key});
        for (const auto& [name, value] : values) cell.objects.back().values.push_back({name, value});
    }
    return cell;
}

Result<Rows> ReadDrawn(const Json& json) {
    Result<Drawing> drawing = FromJson<Drawing>(json);
    if (!drawing) return Failure{drawing.Why()};
    // Only added where the legend has no entry, so a file may give the point or the blank a
    // meaning of its own.
    for (const char* empty : {".", " "}) drawing->legend.try_emplace(empty);
    Rows rows;
    for (const std::string& line : drawing->rows) {
        rows.emplace_back();
        // Goes by characters and not bytes, so a sign of several bytes still takes one column.
        for (const char32_t sign : DecodeUtf8(line)) {
            const auto meaning = drawing->legend.find(EncodeUtf8(sign));
            // An unknown sign refuses the whole grid instead of passing for an empty cell.
            if (meaning == drawing->legend.end()) return Failure{"the legend lacks '" + EncodeUtf8(sign) + "'"};
            rows.back().push_back(CellOf(meaning->second));
        }
    }
    return rows;
}

}

std::optional<float> CellObject::Find(const std::string& name) const {
    const auto found = values.find(name);
    return found == values.end() ? std::nullopt : std::optional(found->second);
}

Result<CellGrid> CellGrid::Parse(std::string_view text) {
    constexpr float greatest = 1e9f; // so that every value has a whole number
    const Result<Json> json = Json::Parse(text);
    if (!json) return Failure{json.Why()};
    const Result<Rows> rows = json->IsObject() ? ReadDrawn(*json) : FromJson<Rows>(*json);
    if (!rows) return Failure{rows.Why()};
    // Checked before the size of the first row is read below.
    if (rows->empty() || rows->front().empty()) return Failure{"the grid has no cells"};

    CellGrid grid{int(rows->front().size()), int(rows->size())};
    for (int row = 0; row < grid.rows; ++row) {
        // Files start at the top, but rows count from the bottom. Of two rows, the file's first
        // becomes row 1.
        const std::vector<Cell>& cells = (*rows)[grid.rows - 1 - row];
        // Bounded by the row's own length, as rows needn't be as long as the top one.
        for (int column = 0; column < std::ssize(cells); ++column)
            for (const ObjectData& data : cells[column].objects) {
                // The reference holds because no other object is added until this one has its
                // values.
                CellObject& one = grid.objects.emplace_back(CellObject{data.key, {}, column, row});
                for (const ValueData& value : data.values) {
                    // Given a speed of 5 and then of 7, `values` keeps 7 while `listed` gets both,
                    // 5 first.
                    one.values[value.key] = std::clamp(value.value, -greatest, greatest);
                    one.listed.emplace_back(value.key, one.values[value.key]);
                }
            }
    }
    return grid;
}

Result<CellGrid> CellGrid::Load(const Resources& resources, const std::string& path) {
    const std::optional<std::string> text = resources.Text(path);
    Result<CellGrid> grid = text ? Parse(*text) : Failure{"there is no such file"};
    if (!grid) return Failure{path + ": " + grid.Why()};
    return grid;
}

// Returns copies in the grid's order, the bottom row first.
std::vector<CellObject> CellGrid::All(std::string_view key) const {
    std::vector<CellObject> all;
    std::ranges::copy_if(objects, std::back_inserter(all), [key](const CellObject& one) { return one.key == key; });
    return all;
}

}
