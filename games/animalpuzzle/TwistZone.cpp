#include "games/animalpuzzle/TwistZone.h"
#include "engine/base/Approach.h"
#include "engine/drawing/BoxClip.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/touch/TouchArea.h"
#include "games/animalpuzzle/Reels.h"
#include "games/animalpuzzle/TwistImage.h"
#include "games/shared/sound/Sounds.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace animalpuzzle {

void TwistZone::Settings(SettingList& list) {
    list("twistImageTemplate", twistImageTemplate)("container", container)("seam", seam)("mist", mist);
}

void TwistZone::configure(std::vector<Animal> inOrder, const Box& cell, float longestSnap) {
    animals = std::move(inOrder);
    height = cell.Size().y;
    elasticDuration = longestSnap;
    object->position = cell.Centre();
    object->Get<TouchArea>().size = seam->Get<SpriteRenderer>().size = mist->object->scale = cell.Size();
    container->Get<BoxClip>().area = Box::Around({}, cell.Size());
    for (Ref<TwistImage>& image : images) {
        image = container->Add(twistImageTemplate);
        image->CutTo(cell);
    }
    Settle(0);
}

// A reel that is hammered or scrubbed lies in mist: bright and dark pictures in quick turns would be flashing light.
void TwistZone::Update() {
    spin = std::clamp(spin - 3 * FrameTime(), 0.f, 2.f);
    const bool spun = spin + mist->alpha > 1.8f; // mist that came and went would flash as well
    mist->alpha = MoveTowards(mist->alpha, spun, FrameTime() / (spun ? 0.1f : 0.3f));
}

bool TwistZone::AnotherOwnsTheDrag() const {
    return std::ranges::any_of(AllReels(), [this](const Ref<TwistZone>& zone) { return zone.Get() != this && zone->ownsDrag; });
}

bool TwistZone::Pressed(Touch& touch) {
    if (finger) return false;
    finger = touch.Keep();
    touch.dragsAtOnce = true;
    pressedAt = GetClock().time;
    ownsDrag = !AnotherOwnsTheDrag();
    heading = 0;
    hurried = std::ranges::any_of(AllReels(), [](const Ref<TwistZone>& zone) { return zone->scroll != 0; });
    completeAllTweens();
    return true;
}

void TwistZone::Dragged(Touch& touch) {
    if (AnotherOwnsTheDrag()) return;
    ownsDrag = true;
    const float by = (touch.In(*object, touch.at - touch.moved) - touch.In(*object)).y / height;
    const float before = std::exchange(heading, std::clamp(heading + by, -0.1f, 0.1f));
    spin += 6 * std::abs(heading - before); // who turns back sees the picture before again
    ScrollTo(scroll + by);
    onScroll.Raise(*this);
}

void TwistZone::Released(Touch& touch) {
    finger = nullptr;
    ownsDrag = false;
    const float moved = (touch.In(*object) - touch.In(*object, touch.began)).y;
    const bool tapped = !touch.cancelled && IsTap(float(GetClock().time - pressedAt), moved);
    if (tapped) onScroll.Raise(*this);
    snap(tapped ? scrollOfATap : scroll);
}

void TwistZone::snap(float asFrom) {
    const auto [step, duration] = SnapFrom(asFrom);
    shared::Sounds::Of(*this).Play("twist");
    ++spin;
    if (hurried) ScrollTo(Between(scroll, float(step), 0.9f)); // or a third picture would flash up at each tap
    snapTween = Animate(
        *this, [this] { return scroll; }, [this](float to) { ScrollTo(to); }, float(step), duration * elasticDuration,
        Ease::OutElastic);
    snapTween.OnComplete([this, step] { Settle(step); });
}

void TwistZone::Settle(int step) {
    currentIdx = idxForOffset(step);
    for (int i = 0; i < 3; ++i) images[i]->Show(animals[idxForOffset(i - 1)]);
    ScrollTo(0);
    onLayoutUpdate.Raise();
}

// The picture that leaves at one end comes in at the other.
void TwistZone::ScrollTo(float to) {
    scroll = to;
    for (int i = 0; i < 3; ++i) images[i]->Place(kit::GameUtils::Mod(float(i - 1) - scroll + 1.5f, 3) - 1.5f, mist->alpha);
}

int TwistZone::idxForOffset(int offset) const {
    const int count = int(animals.size());
    return (currentIdx + offset + count) % count;
}

}
