// A map's row of level slots, in the world's units and as wide as the camera's view. What a slot shows, and whether it may be
// played, is the game's business. Its first child is the content that scrolls; scenery may lie in it, x = 0 being its left end.
#pragma once
#include "engine/canvas/ScrollView.h"

namespace engine {
class Figure;
}

namespace shared {

class LevelStrip : public engine::ScrollView {
public:
    // With the slot's index. A slot needs a TouchArea, and no Button.
    engine::Event<int> tapped;

    LevelStrip();
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;

    // A copy at the next place; the content grows to hold it.
    template <class T> T& Add(const engine::Template<T>& slot) {
        T& made = content->object->Add(slot, PlaceOf(int(slots.size())));
        if constexpr (std::same_as<T, engine::Object>) Adopt(made);
        else Adopt(*made.object);
        return made;
    }
    // Destroys the slot. Those after it move up, and have a lower index at once.
    void Remove(int index, float seconds);
    // In the content. Columns fill from top to bottom, and the rows are centred on y = 0.
    engine::Vector PlaceOf(int index) const;
    float Length() const;
    // Its figures rest while it is out of sight, as those of the slots do.
    void RestOutOfSight(engine::Object& scenery);

    // Brings the slot as near to the middle as the ends let it. A finger ends the glide.
    void JumpTo(int index);
    engine::Tween GlideTo(int index, float seconds, engine::Ease ease = engine::Ease::InOutQuad);
    // The next tap on a slot that `playable` accepts; any other leads back to the one that waits.
    // The strip is unlocked until then, and locked afterwards.
    engine::Task<int> Choose(std::function<bool(int)> playable = nullptr);

    bool locked = false; // neither drags nor taps
    int waiting = 0;     // a tap on a closed slot leads back to this one; the jump or glide of the game sets it

    bool Pressed(engine::Touch&) override { return true; }
    void Clicked(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override;
    bool WheelTurned(engine::Vector notches) override { return !locked && ScrollView::WheelTurned(notches); }

protected:
    std::vector<engine::Vector> places; // given ones go before the grid's
    std::optional<float> length;        // none: up to the last slot and its margin

private:
    void Adopt(engine::Object& slot);
    void Fit();
    float ShareOf(int index) const;
    engine::Task<> LeadBack();

    float margin = 3.7f;          // from each end of the content to the nearest slot's middle
    engine::Vector spacing{4, 4}; // of columns and rows
    int rows = 1;                 // of the grid
    float zigzag = 0;             // the first column lies so much higher, the second lower, and so on

    std::vector<engine::Ref<engine::Object>> slots;
    std::vector<engine::Ref<engine::Figure>> figures;
    engine::Tween glide, nod;
};

}
