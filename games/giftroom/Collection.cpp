#include "games/giftroom/Collection.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace giftroom {

template <class T> static const T* Named(const std::vector<T>& all, std::string_view name) {
    const auto found = std::ranges::find(all, name, &T::name);
    return found == all.end() ? nullptr : &*found;
}

// Unknown names are skipped.
template <class T> static std::vector<const T*> Listed(const std::vector<T>& all, std::string_view names) {
    std::vector<const T*> listed;
    for (const std::string& name : Split(names, ","))
        if (const T* one = Named(all, name)) listed.push_back(one);
    return listed;
}

void ScriptableFly::Settings(SettingList& list) {
    list("name", name)("displayName", displayName)("gender", gender)("breed", breed)("element", element)("location", location);
}

void ScriptableFood::Settings(SettingList& list) {
    list("name", name)("sprite", sprite)("type", type);
}

void MetaProgressData::Describe(JsonMembers& members) {
    members("lastID", lastID);
    members("hiveData", hiveData);
    members("freezerData", freezerData);
    members("firstFood", firstFood);
    members("currentFly", currentFly);
    members("firstAdd", firstAdd);
    members("firstOpen", firstOpen);
    members("firstOpenWithGift", firstOpenWithGift);
    members("giftOpened", giftOpened);
    members("freezerOpened", freezerOpened);
    members("roomFlyFly", roomFlyFly);
    members("hiveOpenedCount", hiveOpenedCount);
}

Collection::Collection(Scope& scope)
    : System(scope), flies(LoadRecord<std::vector<ScriptableFly>>(scope, "MetaGame/Flies").value()),
      foods(LoadRecord<std::vector<ScriptableFood>>(scope, "MetaGame/Food").value()),
      progress(scope.Get<shared::Visit>().Link<kit::GameProgress<MetaProgressData>>()) {}

Gift Collection::GiftAt(const std::string& id) const {
    const Json::List& gifts = (*GetScope().resources.Load<JsonFile>("MetaGame/GiftConfig")->json)["giftData"].Items();
    const int position = ParseInt(id).value_or(-1);
    if (position >= 0 && position < std::ssize(gifts))
        return {Listed(flies, gifts[position]["firefly"].AsText()), Listed(foods, gifts[position]["food"].AsText())};
    common::Logger::Error("The room has no gift '" + id + "'", true);
    return {};
}

Flies Collection::Hive() const {
    const Flies saved = Listed(flies, progress.Data.hiveData.value_or(""));
    return saved.empty() ? Flies{&flies.front()} : saved;
}

const ScriptableFly& Collection::RoomFly() const {
    const ScriptableFly* saved = Named(flies, progress.Data.currentFly.value_or(""));
    return saved ? *saved : flies.front();
}

// Malformed entries are skipped, and so is a kind's second one.
Collection::Shelves Collection::Fridge() const {
    Shelves shelves;
    const auto add = [&](const ScriptableFood* food, int count) {
        if (food && !std::ranges::count(shelves, food, &Shelves::value_type::first)) shelves.emplace_back(food, count);
    };
    for (const std::string& entry : Split(progress.Data.freezerData.value_or(""), ","))
        if (const auto parts = Split(entry, "="); parts.size() == 2)
            if (const auto count = ParseInt(parts[1])) add(Named(foods, parts[0]), std::clamp(*count, 0, 9999));
    for (const ScriptableFood& food : foods) add(&food, 0);
    return shelves;
}

int Collection::Count(const ScriptableFood& food) const {
    const Shelves shelves = Fridge();
    return std::ranges::find(shelves, &food, &Shelves::value_type::first)->second;
}

void Collection::ChangeFridge(const Foods& kinds, int by) {
    std::string text;
    for (const auto& [food, count] : Fridge())
        text += Format("{0}={1},", food->name, count + by * std::ranges::count(kinds, food));
    progress.Data.freezerData = text;
}

void Collection::Add(const Gift& gift) {
    std::string text;
    for (const Flies& some : {Hive(), gift.flies})
        for (const ScriptableFly* fly : some) text += fly->name + ",";
    progress.Data.hiveData = text;
    ChangeFridge(gift.food, 1);
    progress.Save();
}

void Collection::Remove(const ScriptableFood& food) {
    ChangeFridge({&food}, -1);
    progress.Save();
}

void Collection::SetRoomFly(const ScriptableFly& fly) {
    progress.Data.currentFly = fly.name;
    progress.Save();
}

}
