// Named groups of resource paths, handed out in a shuffled order so that the same one seldom comes twice in a row.
#pragma once
#include "engine/scene/Scope.h"

namespace app::catalog {

class StringsGroup {
public:
    void Settings(engine::SettingList& list);
    // Empty if the group is.
    std::string GetNextRandom();

    std::string _name;
    std::vector<std::string> _strings;

private:
    void Validate();

    std::vector<int> _shuffledIndexes;
    int _insertOffset = 0; // how far from the end an index may be put back
};

struct StringGroupCatalog {
    void Settings(engine::SettingList& list);
    // Empty if there is no such group.
    std::string GetObjectFromGroup(const std::string& name);

    std::vector<StringsGroup> _groups;
};

// Draws a template of a group now, to be loaded later, and as often as wanted.
class ResourcesGroupLoader {
public:
    explicit ResourcesGroupLoader(StringGroupCatalog catalog) : _catalog(std::move(catalog)) {}

    void SetPendingGroup(std::string group);
    const std::string& PendingGroup() const { return _pendingGroup; }
    bool HasPendingGroup() const { return !_pendingGroup.empty(); }
    engine::Template<> LoadAssetFromPendingGroup(engine::Scope& scope) const;

private:
    StringGroupCatalog _catalog;
    std::string _pendingGroup, _pendingAsset;
};

}
