// The screens that a manager can spawn, each with its template, its layer and its open instance.
#pragma once
#include "app/ui/screens/BaseScreen.h"

namespace engine {
class Node;
}

namespace app {

struct ScreenInfo {
    void Settings(engine::SettingList& list);

    std::string Name = "New screen", Path;
    app::ScreenLayer ScreenLayer{};
    engine::Ref<BaseScreen> Screen; // the last one made, until it closes
};

struct UIDatabase {
    ScreenInfo* GetScreenInfoByName(std::string_view name);
    engine::Ref<BaseScreen> GetScreenByName(std::string_view name);
    void ResetScreenInstance(std::string_view name);

    // The open ones, in the database's order.
    template <class T> std::vector<engine::Ref<T>> GetScreensByType() const {
        std::vector<engine::Ref<T>> open;
        for (const ScreenInfo& info : Screens)
            if (T* screen = dynamic_cast<T*>(info.Screen.Get())) open.push_back(screen);
        return open;
    }

    std::vector<ScreenInfo> Screens;
};

// The list of screens itself, or the path of a file that holds it.
void Read(UIDatabase& database, const engine::Node& from);

}
