#include "games/gamemap/scene/MapLayout.h"
#include "common/log/Logger.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace gamemap {

void Leg::Settings(SettingList& list) {
    list("via", via)("to", to);
}

void MapLayoutItemAttributes::Settings(SettingList& list) {
    list("view", view)("at", at)("pathTo", pathTo);
}

void MapLayout::Settings(SettingList& list) {
    list("id", id)("scale", scale)("start", start)("items", items)("offScreen", offScreen);
}

shared::Path MapLayout::PathTo(int item) const {
    const Leg& leg = item < std::ssize(items) ? items[item].pathTo : offScreen;
    shared::Path path({item > 0 ? items[item - 1].pathTo.to : start});
    path.CurveTo(leg.via, leg.to);
    return path;
}

const MapLayout* GetLayout(const std::vector<MapLayout>& layouts, int count, const std::optional<std::string>& id,
                           const std::optional<std::string>& excludedId) {
    if (const auto saved = std::ranges::find(layouts, id, &MapLayout::id); saved != layouts.end()) {
        if (saved->SupportedCount() == count) return &*saved;
        common::Logger::Warning(
            Format("Provided layoutId ({0}) supports {1} games, but current map iteration requires layout for "
                   "{2}. Will pick another layout",
                   *id, saved->SupportedCount(), count));
    }
    std::vector<const MapLayout*> fitting;
    for (const MapLayout& layout : layouts)
        if (layout.SupportedCount() == count) fitting.push_back(&layout);
    if (fitting.size() > 1) std::erase_if(fitting, [&](const MapLayout* one) { return one->id == excludedId; });
    return fitting.empty() ? nullptr : Random(fitting);
}

}
