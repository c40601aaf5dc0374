// A strip of items in the world, such as a map of levels. It follows a finger, glides, springs back at its ends and enlarges
// the item in the middle. A few item objects take turns in its slots. It lies below a Viewport that has been adjusted.
#pragma once
#include "engine/drawing/Camera.h"

namespace engine {
struct Finger;
}

namespace app {

// The slot of one item.
class HorizontalScrollListContainer : public engine::Component {
public:
    engine::Ref<engine::Object> Item;

    void AttachItem(engine::Object& item);
    engine::Ref<engine::Object> DetachItem();
};

class HorizontalScrollList : public engine::Component {
public:
    struct Setup {
        engine::Ref<engine::Camera> camera;
        int defaultScrollIndex = 0, itemCount = 0;
        engine::Template<> itemTemplate;
        float xOffset = 0, itemDistance = 1;
        std::function<void(engine::Object& item, int index)> configureItem;
        std::function<void(engine::Object& item)> onItemPointerDown, onItemTap;
        std::function<void(engine::Object& item, bool first)> onItemFocus;
    };

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Throws for a camera in perspective.
    void Initialize(Setup setup);
    void SetInputEnabled(bool on);
    void Cleanup();

    bool OvershootLeft() const { return X() > _scrollMax; }
    bool OvershootRight() const { return X() < _scrollMin; }

private:
    float X() const { return _container->WorldPosition().x; }
    void MoveBy(float distance);
    void MakePoolAndSlots();
    void ReadFinger(const engine::Finger& finger);
    void Glide();
    engine::Ref<engine::Object> ItemUnder(engine::Vector screenPoint) const;
    void Recycle();
    void UpdateFocus();

    engine::Ref<engine::Object> _container;
    engine::Curve _appearCurve;
    Setup setup;
    std::vector<engine::Ref<HorizontalScrollListContainer>> _itemContainers;
    std::vector<engine::Ref<engine::Object>> _itemsPool;
    std::size_t itemObjects = 0;
    engine::Ref<engine::Object> _currentFocusItem;

    std::optional<int> fingerId;
    engine::Vector pressedAt, fingerAt; // in pixels
    float _dragPosition = 0, _clampVelocity = 0, speed = 0, _scrollMin = 0, _scrollMax = 0, age = 0;
    bool _inputEnabled = false, _didDrag = false;
};

}
