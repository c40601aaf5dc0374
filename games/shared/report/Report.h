// A game's analytics as a table in its root scene. The game says which moment it has reached; the table says what the host
// hears, exactly as written. The template "report/Funnel" is a whole one. (Games with the kit's funnel use kit::Analytics.)
//
// A text "$name" in the table stands for the value of that name: one that the game has Set, one that a moment `counts` or
// `keeps`, or "$levelTime" and "$totalTime" of the PlayTime on the same object. An unknown one is sent as null.
// "$$name" is that value as a text.
#pragma once
#include "engine/scene/Object.h"
#include "engine/storage/Json.h"
#include <map>
#include <set>

namespace engine {
class Node;
}

namespace shared {

class Report : public engine::Component {
public:
    // Its fields act in this order.
    struct Moment {
        void Settings(engine::SettingList& list);

        std::string after;       // it counts only if that was the last moment reached
        bool once = false;       // in a level
        std::vector<int> claims; // checkpoints that only grow: the first above all so far goes out as the parameter "CheckPoint"
        bool needsClaim = false; // without one it does not count
        bool newLevel = false;   // those that come once may come again
        std::string calls;       // an operation on this object: "BeginLevel", "EndLevel"
        std::string counts;      // a value that grows by one
        engine::Json keeps;      // values for later; they outlive the visit if the report `lasts`
        engine::Json properties; // sent together with `always`
        std::string event;
        engine::Json parameters; // none are sent as null
        std::string then;        // a moment that follows at once
    };

    // The one in the owner's game.
    static Report& Of(const engine::Owner& owner);

    void Settings(engine::SettingList& list) override;

    // An unknown moment is a fault.
    void Reach(const std::string& name);
    void Set(std::string_view name, engine::Json value) { values.Set(name, std::move(value)); }

private:
    // What a scene says of it is added to what its template says.
    struct Table : engine::Json {};
    friend void Read(Table& table, const engine::Node& from);

    engine::Json& Kept();
    engine::Json ValueOf(const std::string& name);
    engine::Json Filled(const engine::Json& members);

    std::map<std::string, Moment> moments;
    Table always;       // properties that are sent afresh at every moment
    Table values;       // in a file: those to begin with
    bool lasts = false; // from visit to visit, while the app runs

    std::set<std::string> reached;
    std::string last;
    int checkpoint = 0;
};

}
