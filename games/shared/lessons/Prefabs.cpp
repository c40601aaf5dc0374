/*
 * Finds templates by name in a list read at construction, and lends out copies of one template
 * from a queue. Instantiate goes from the name to a path, to the loaded template, to a copy that
 * the scope keeps. A pooled copy gets its callback in Adopt; when it calls that, Release parks it
 * at the back of the queue, and GetObject takes from the front.
 */
#include "games/shared/lessons/Prefabs.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr Vector parkingPlace{0, -100};

void PrefabData::Settings(SettingList& list) {
    list("Name", Name)("Path", Path);
}

PrefabDatabase::PrefabDatabase(Scope& scope) : System(scope) {
    if (!ReadResource(scope, "PrefabDatabase/PrefabDatabase", [this](const Node& from) { Read(PrefabDatas, from); }))
        LogError("Can't load prefab data.");
}

const PrefabData* PrefabDatabase::Find(const std::string& name) const {
    const auto found = std::ranges::find(PrefabDatas, name, &PrefabData::Name);
    return found == PrefabDatas.end() ? nullptr : &*found;
}

const PrefabData* PrefabDatabase::GetDataByName(const std::string& name) const {
    const PrefabData* data = Find(name);
    if (!data) LogError("Can't find prefab data for " + name);
    return data;
}

Ref<Object> PrefabDatabase::Instantiate(const std::string& name) {
    const PrefabData* data = GetDataByName(name);
    // A name that is not listed gives an empty template, so it leaves by the same check as a path
    // that loads nothing.
    const Template<> prefab = data ? GetScope().LoadTemplate(data->Path) : Template<>();
    if (!prefab) return nullptr;
    return GetScope().Kept().Add(prefab);
}

// Find passes over unlisted names without a line in the log. A name given twice can be drawn
// twice.
std::vector<PrefabData> PrefabDatabase::GetRandomDatas(const std::vector<std::string>& names, std::size_t count) const {
    std::vector<PrefabData> drawn;
    for (const std::string& name : names)
        if (const PrefabData* data = Find(name)) drawn.push_back(*data);
    // The shuffle comes before the cut, or the first names would be drawn each time.
    Shuffle(drawn);
    drawn.resize(std::min(count, drawn.size()));
    return drawn;
}

CacheContainer::CacheContainer(Template<> prefab, Object& parent, Ref<Object> existing) : prefab(prefab), parent(parent) {
    if (!existing) return;
    existing->SetParent(parent);
    // Without an ICachable it is moved and parked, but never handed out.
    if (Adopt(*existing)) Release(existing);
}

Ref<Object> CacheContainer::GetObject() {
    // A waiting copy may have been destroyed with its Ref left in the queue, so those go first and
    // the front is a live one.
    std::erase_if(free, [](const Ref<Object>& one) { return !one; });
    if (!free.empty()) {
        const Ref<Object> oldest = free.front();
        free.pop_front();
        return oldest;
    }
    Object& copy = parent->Add(prefab);
    if (Adopt(copy)) return copy;
    LogError("Trying to create wrong instance" + copy.name);
    copy.Destroy();
    return nullptr;
}

int CacheContainer::GetCacheObjectCount() const {
    return int(std::ranges::count_if(free, [](const Ref<Object>& one) { return bool(one); }));
}

// A copy may outlive its pool.
bool CacheContainer::Adopt(Object& copy) {
    copy.SetWorldPosition(parkingPlace);
    const Ref<ICachable> cachable = copy.Find<ICachable>();
    if (!cachable) return false;
    cachable->ReleaseCachableObject = [pool = Ref(*this), own = Ref(copy)] {
        if (pool) pool->Release(own);
    };
    return true;
}

void CacheContainer::Release(Ref<Object> copy) {
    copy->SetWorldPosition(parkingPlace);
    // A copy that reports twice must stay in the queue once, or two callers would get the same
    // object.
    if (!std::ranges::count(free, copy)) free.push_back(copy);
}

}
