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

// Reels that are spun lie in mist: bright and dark pictures in quick turns would be flashing light.
void TwistZone::Update() {
    spin = std::clamp(spin - 2.5f * FrameTime(), 0.f, 2.4f);
    float all = 0;
    for (const Ref<TwistZone>& zone : AllReels()) all += zone->spin;
    const bool spun = spin > 0.5f && all > 1.6f; // more than one tap does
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
    completeAllTweens();
    return true;
}

void TwistZone::Dragged(Touch& touch) {
    if (AnotherOwnsTheDrag()) return;
    ownsDrag = true;
    ScrollTo(scroll - (touch.In(*object) - touch.In(*object, touch.at - touch.moved)).y / height);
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
    snapTween = Animate(
        *this, [this] { return scroll; }, [this](float to) { ScrollTo(to); }, float(step), duration * elasticDuration,
        Ease::OutElastic);
    snapTween.OnComplete([this, step] { Settle(step); });
}

void TwistZone::Settle(int step) {
    currentIdx = idxForOffset(step);
    scroll = 0;
    for (int i = 0; i < 3; ++i) images[i]->Show(animals[idxForOffset(i - 1)]);
    ScrollTo(0);
    onLayoutUpdate.Raise();
}

// The picture that leaves at one end comes in at the other.
void TwistZone::ScrollTo(float to) {
    spin += std::abs(to - scroll);
    scroll = to;
    for (int i = 0; i < 3; ++i) images[i]->Place(kit::GameUtils::Mod(float(i - 1) - scroll + 1.5f, 3) - 1.5f, mist->alpha);
}

int TwistZone::idxForOffset(int offset) const {
    const int count = int(animals.size());
    return (currentIdx + offset + count) % count;
}

}
