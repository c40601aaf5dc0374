// Lies in a game's root scene, and keeps one other scene beside it: the map, or a level.
#pragma once
#include "engine/flow/TaskLock.h"
#include "engine/scene/Object.h"

namespace common {
class Iris;
}

namespace shared {

class SceneSwap : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Covers, loads and begins to uncover; gives the new scene's T. A call during a swap waits for its turn.
    // The iris closes on this point of the old scene, or else on the middle.
    template <class T> engine::Task<engine::Ref<T>> Show(std::string path, std::optional<engine::Vector> centre = {}) {
        co_await Swap(std::move(path), centre);
        co_return scene->FindBelow<T>();
    }

    // The three steps, for a root that has something to do between them.
    engine::Task<> Cover(std::optional<engine::Vector> centre = {});
    template <class T> engine::Ref<T> Load(std::string_view path) { return Replace(path).FindBelow<T>(); }
    engine::Task<> Uncover();

private:
    engine::Task<> Swap(std::string path, std::optional<engine::Vector> centre);
    engine::Object& Replace(std::string_view path);

    engine::Ref<common::Iris> iris; // none: scenes change at once
    engine::Ref<engine::Object> scene;
    engine::TaskLock swapping;
};

}
