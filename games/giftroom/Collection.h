// All fireflies, foods and gifts that there are, and what the child has of them. Saved names are only looked up in these lists.
#pragma once
#include "engine/base/Names.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scope.h"
#include "kit/GameProgress.h"

namespace giftroom {

// Their names are those of icons and phrases.
NAMED_ENUM(Gender, Female, Male);
NAMED_ENUM(Breed, Beast, Bird, Bug, Creature, Dragon, Fish, Pet, Robot);
NAMED_ENUM(Element, Leaf, Rose, Magic, Sun, Fire, Water);
NAMED_ENUM(Location, Meadow, Forest, Cave, Sea, Indoor);
NAMED_ENUM(FoodType, Vegtable, Sweets, Satisfying, Ice, Slipper, Ball);

using ByLanguage = std::map<std::string, std::string>; // "ru", "en"

struct ScriptableFly {
    void Settings(engine::SettingList& list);

    std::string name; // in saves and gifts; also its skin, and the clip of its name
    ByLanguage displayName;
    Gender gender{};
    Breed breed{};
    Element element{};
    Location location{};
};

struct ScriptableFood {
    void Settings(engine::SettingList& list);

    std::string name;
    engine::Sprite sprite;
    FoodType type{};
};

using Flies = std::vector<const ScriptableFly*>;
using Foods = std::vector<const ScriptableFood*>;

struct Gift {
    Flies flies;
    Foods food;
};

struct MetaProgressData {
    void Describe(engine::JsonMembers& members);

    std::optional<std::string> hiveData;    // "fly_0,fly_4,"
    std::optional<std::string> freezerData; // "food_0=2,food_1=0,"
    std::optional<std::string> currentFly;
    bool freezerOpened = false;
    int hiveOpenedCount = 0; // up to 2

    // Only kept.
    int lastID = 0;
    bool firstFood = false, firstAdd = false, firstOpen = false, firstOpenWithGift = false, giftOpened = false,
         roomFlyFly = false;
};

class Collection : public engine::System {
public:
    // Links the room's progress, so ask for it before the visit begins.
    explicit Collection(engine::Scope& scope);
    static Collection& Of(const engine::Owner& owner) { return owner.GetScope().Get<Collection>(); }

    // By the host's id. One that is not in the list is empty.
    Gift GiftAt(const std::string& id) const;

    // In the order of their arrival, and at least the first of all.
    Flies Hive() const;
    const ScriptableFly& RoomFly() const;
    int Count(const ScriptableFood& food) const;

    // These save.
    void Add(const Gift& gift);
    void Remove(const ScriptableFood& food);
    void SetRoomFly(const ScriptableFly& fly);

    const std::vector<ScriptableFly> flies;
    const std::vector<ScriptableFood> foods;
    kit::GameProgress<MetaProgressData>& progress;

private:
    using Shelves = std::vector<std::pair<const ScriptableFood*, int>>;
    Shelves Fridge() const;
    void ChangeFridge(const Foods& kinds, int by);
};

}
