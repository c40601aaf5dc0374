// A row of leaves along the map's upper or lower edge, centred on its object. None repeats before all have been used.
#pragma once
#include "common/collections/ListUtilities.h"
#include "engine/scene/Settings.h"

namespace mosaic {

class MapLeavesSpawner : public engine::Component {
public:
    void Settings(engine::SettingList& list) override { list("leaves", leaves)("count", count)("spacing", spacing); }

    void Created() override {
        std::vector<int> unused;
        for (int i = 0; i < count; ++i) {
            if (unused.empty()) unused = common::ListUtilities::GetIndexes(leaves);
            engine::Object& leaf = object->Add(leaves[common::ListUtilities::RemoveRandomElement(unused)]);
            leaf.position.x = (float(i) - float(count - 1) / 2) * spacing;
        }
    }

private:
    std::vector<engine::Template<>> leaves;
    int count = 0;
    float spacing = 3;
};

}
