// One cell of the frame: an endless reel of pictures that the child drags or taps, and that snaps to one of them.
#pragma once
#include "engine/touch/Touch.h"
#include "games/animalpuzzle/GameSettings.h"

namespace engine {
class Opacity;
}

namespace animalpuzzle {

class TwistImage;

class TwistZone : public engine::Component, public engine::Touchable {
public:
    engine::Event<TwistZone&> onScroll; // the child moves it
    engine::Event<> onLayoutUpdate;     // it has settled

    void Settings(engine::SettingList& list) override;
    // `cell` is its part of the frame, whose middle is its parent's place.
    void configure(std::vector<Animal> inOrder, const engine::Box& cell, float longestSnap);
    // While it moves, the one that it set off from.
    const Animal& Current() const { return animals[currentIdx]; }
    // A reel that is snapping settles at once.
    void completeAllTweens() { snapTween.Complete(); }

    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override { return &touch == finger.get(); }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

private:
    std::vector<engine::Ref<TwistZone>> AllReels() const { return object->Parent()->FindAllBelow<TwistZone>(); }
    bool AnotherOwnsTheDrag() const;
    void snap(float asFrom);
    void Settle(int step);
    void ScrollTo(float to);
    int idxForOffset(int offset) const;

    engine::Template<TwistImage> twistImageTemplate;
    engine::Ref<engine::Object> container, seam;
    engine::Ref<engine::Opacity> mist;

    std::vector<Animal> animals;
    std::array<engine::Ref<TwistImage>, 3> images; // below, current, above
    int currentIdx = 0;
    float scroll = 0, height = 1, elasticDuration = 1;
    float heading = 0; // where the drag goes: up to a tenth of a picture, up or down
    float spin = 0;    // pictures that were turned to, less those that eyes have had the time for
    engine::Tween snapTween;
    std::shared_ptr<const engine::Touch> finger;
    double pressedAt = 0;
    bool ownsDrag = false;
    bool hurried = false; // taken up before all reels had come to rest
};

}
