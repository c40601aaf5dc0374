/*
 * Finds screens by name in a list and keeps with each entry a reference to its open instance.
 */
#include "app/ui/screens/UIDatabase.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app {

void ScreenInfo::Settings(SettingList& list) {
    list("Name", Name)("Path", Path)("ScreenLayer", ScreenLayer);
}

// The first entry of a name wins. The pointer leads into Screens, so it must not be kept while
// that list changes.
ScreenInfo* UIDatabase::GetScreenInfoByName(std::string_view name) {
    const auto found = std::ranges::find(Screens, name, &ScreenInfo::Name);
    return found == Screens.end() ? nullptr : &*found;
}

Ref<BaseScreen> UIDatabase::GetScreenByName(std::string_view name) {
    const ScreenInfo* info = GetScreenInfoByName(name);
    return info ? info->Screen : nullptr;
}

void UIDatabase::ResetScreenInstance(std::string_view name) {
    if (ScreenInfo* info = GetScreenInfoByName(name)) info->Screen = nullptr;
}

void Read(UIDatabase& database, const Node& from) {
    const auto read = [&](const Node& screens) { Read(database.Screens, screens); };
    // A text is taken as a resource path, anything else as the list itself; both go through the
    // same reader.
    if (!from.value.IsText()) read(from);
    else if (!ReadResource(from.reading.scope, from.value.AsText(), read))
        from.Complain("no screen database " + from.value.Compact());
}

}
