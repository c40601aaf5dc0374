/*
 * Draws strings from named groups so that repeats stay far apart. A group keeps a queue of
 * shuffled indexes: the front one is used and goes back in near the end. ResourcesGroupLoader
 * draws once, in SetPendingGroup, and keeps the result, so later loads give the same template
 * until the next call.
 */
#include "app/catalog/StringGroupCatalog.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

static void InsertSomewhere(std::vector<int>& list, int value, int from) {
    const int count = int(list.size());
    list.insert(list.begin() + (from < count ? RandomInteger(from, count) : count), value);
}

void StringsGroup::Settings(SettingList& list) {
    list("_name", _name)("_strings", _strings);
}

void StringsGroup::Validate() {
    if (_shuffledIndexes.size() == _strings.size()) return;
    _shuffledIndexes.clear();
    for (int index = 0; index < std::ssize(_strings); ++index) InsertSomewhere(_shuffledIndexes, index, 0);
}

std::string StringsGroup::GetNextRandom() {
    if (_strings.empty()) return "";
    Validate();
    const int index = _shuffledIndexes.front();
    _shuffledIndexes.erase(_shuffledIndexes.begin());
    InsertSomewhere(_shuffledIndexes, index, int(_shuffledIndexes.size()) - _insertOffset);
    // The offset runs through 0, 1, 2, 0 for three strings. Two indexes are left after the erase,
    // so the used one goes back from place 2 (the end), then from 1, then from 0, where it may
    // come up again at once.
    _insertOffset = (_insertOffset + 1) % int(_shuffledIndexes.size());
    return _strings[index];
}

void StringGroupCatalog::Settings(SettingList& list) {
    list("_groups", _groups);
}

std::string StringGroupCatalog::GetObjectFromGroup(const std::string& name) {
    const auto group = std::ranges::find(_groups, name, &StringsGroup::_name);
    return name.empty() || group == _groups.end() ? "" : group->GetNextRandom();
}

void ResourcesGroupLoader::SetPendingGroup(std::string group) {
    _pendingGroup = std::move(group);
    _pendingAsset = _catalog.GetObjectFromGroup(_pendingGroup);
}

Template<> ResourcesGroupLoader::LoadAssetFromPendingGroup(Scope& scope) const {
    return _pendingAsset.empty() ? Template<>() : scope.LoadTemplate(_pendingAsset);
}

}
