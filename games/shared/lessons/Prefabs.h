// Two ways to get copies of templates: by a name from a packaged list, and from a pool that uses them again.
#pragma once
#include "engine/scene/Scope.h"
#include <deque>

namespace shared {

struct PrefabData {
    void Settings(engine::SettingList& list);
    std::string Name, Path;
};

// Reads the resource "PrefabDatabase/PrefabDatabase". A game that has one of its own restyles the hero and the hints by it.
class PrefabDatabase : public engine::System {
public:
    explicit PrefabDatabase(engine::Scope& scope);
    static PrefabDatabase& Of(const engine::Owner& owner) { return owner.GetScope().Get<PrefabDatabase>(); }

    // Both give none, and a line in the log, for a name that is not listed. The copy lasts as long as the scope.
    const PrefabData* GetDataByName(const std::string& name) const;
    engine::Ref<engine::Object> Instantiate(const std::string& name);
    // So many of the names that are listed, or all of those, in any order.
    std::vector<PrefabData> GetRandomDatas(const std::vector<std::string>& names, std::size_t count) const;

private:
    const PrefabData* Find(const std::string& name) const;

    std::vector<PrefabData> PrefabDatas;
};

// At the top of a pooled template: the copy calls this when it is done.
class ICachable {
public:
    virtual ~ICachable() = default;
    std::function<void()> ReleaseCachableObject;
};

// Parks free copies far below the view. It neither switches them off nor resets them.
class CacheContainer : public engine::Mortal {
public:
    // `existing` becomes the first free one.
    CacheContainer(engine::Template<> prefab, engine::Object& parent, engine::Ref<engine::Object> existing = {});

    // The one that has been free the longest, or a new one, still parked. None if the template has no ICachable.
    engine::Ref<engine::Object> GetObject();
    int GetCacheObjectCount() const;

private:
    bool Adopt(engine::Object& copy);
    void Release(engine::Ref<engine::Object> copy);

    engine::Template<> prefab;
    engine::Ref<engine::Object> parent;
    std::deque<engine::Ref<engine::Object>> free;
};

}
