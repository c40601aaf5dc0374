/*
 * Runs the game as a set number of loops, one for each bubble in play. StartMiniGame launches
 * them; each loop picks a free grid cell, creates a bubble there, awaits its Rise, destroys it and
 * begins again. A tap acts by stopping the tween that Rise awaits. Terminate sets the flag that
 * the loops test between bubbles, then fades the bubbles that are left.
 */
#include "app/loading/PoppingBubblesManager.h"
#include "app/sound/AudioSystem.h"
#include "engine/base/Random.h"

using namespace engine;

namespace app {

namespace {

void PlayEffect(const std::string& clipId) {
    if (const auto audio = AudioSystem::Instance(); audio && audio->IsReady()) audio->PlayById({.ClipId = clipId});
}

// Boxes that only touch do not.
bool Overlap(const Box& a, const Box& b) {
    return a.min.x < b.max.x && a.max.x > b.min.x && a.min.y < b.max.y && a.max.y > b.min.y;
}

}

void Bubble::Settings(SettingList& list) {
    list("_spriteRenderer", _spriteRenderer)("_poppingParticles", _poppingParticles);
    list("_bubbleAppearAudioClip", _bubbleAppearAudioClip)("_bubbleBurstAudioClip", _bubbleBurstAudioClip);
}

Task<> Bubble::Rise(float screenTopY, float speed, bool withSound) {
    if (withSound) PlayEffect(_bubbleAppearAudioClip);
    // A full bubble height above the top, so that the whole sprite has left the view.
    const float outOfRangeY = screenTopY + GetRect().Size().y;
    // Distance over speed keeps the pace equal from any start: from -3 to 6 at speed 3 takes 3
    // seconds.
    rising = Animate(*this, object->position.y, outOfRangeY, (outOfRangeY - object->position.y) / speed, Ease::Linear);
    // True means the tween reached its end; a tap stops it early and leads on to the burst.
    if (co_await rising) co_return;
    PlayEffect(_bubbleBurstAudioClip);
    _spriteRenderer->shown = false;
    _poppingParticles->Play();
    co_await Seconds(1);
}

bool Bubble::Pressed(Touch&) {
    // Read before Stop ends the run, so a second tap during the burst returns false.
    const bool pops = rising.Running();
    rising.Stop();
    return pops;
}

void Bubble::Fade(float seconds) {
    _spriteRenderer->FadeTo(0, seconds);
    _poppingParticles->FadeTo(0, seconds);
}

Vector RandomFreePosition(const Box& area, Vector cellSize, const std::vector<Box>& occupied) {
    // Whole cells only, centred in the area: a width of 10 with cells of 3 gives 3 columns, their
    // middles at -3, 0 and 3 from the centre.
    const int columns = int(area.Size().x / cellSize.x), rows = int(area.Size().y / cellSize.y);
    std::vector<Vector> free;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const Vector middle = area.Centre() + Vector{(float(column) - float(columns - 1) / 2) * cellSize.x,
                                                         (float(row) - float(rows - 1) / 2) * cellSize.y};
            const Box cell = Box::Around(middle, cellSize);
            if (std::ranges::none_of(occupied, [&](const Box& box) { return Overlap(cell, box); })) free.push_back(middle);
        }
    return free.empty() ? Vector() : Random(free);
}

void PoppingBubblesManager::Settings(SettingList& list) {
    list("_camera", _camera)("_bubble", _bubble)("_maxBubbles", _maxBubbles)("_gridCellSize", _gridCellSize);
    list("_gridTopPadding", _gridTopPadding)("_gridBottomPadding", _gridBottomPadding);
    list("_gridLeftPadding", _gridLeftPadding)("_gridRightPadding", _gridRightPadding);
    list("_bubbleScale", _bubbleScale)("_bubbleSpeed", _bubbleSpeed)("_fadeTime", _fadeTime);
}

Task<> PoppingBubblesManager::StartMiniGame() {
    // Only the last of the opening batch makes its sound; replacements always do.
    for (int count = 1; count <= _maxBubbles; ++count) KeepOneInPlay(count == _maxBubbles);
    return Ready();
}

Task<> PoppingBubblesManager::KeepOneInPlay(bool withSound) {
    for (; !terminated; withSound = true) {
        const Ref<Bubble> bubble = object->Add(_bubble, FreePosition());
        const float scale = _bubbleScale.Any();
        bubble->object->scale = {scale, scale};
        co_await bubble->Rise(_camera->size, _bubbleSpeed.Any(), withSound);
        bubble->object->Destroy();
    }
}

Vector PoppingBubblesManager::FreePosition() const {
    // The camera's size is half the view's height: size 5 and aspect 0.5 put the corner at (2.5,
    // 5).
    const Vector corner{_camera->size * _camera->Aspect(), _camera->size};
    const Box area{Vector{_gridLeftPadding, _gridBottomPadding} - corner, corner - Vector{_gridRightPadding, _gridTopPadding}};
    std::vector<Box> occupied;
    for (const Ref<Bubble>& bubble : object->FindAllBelow<Bubble>()) occupied.push_back(bubble->GetRect());
    return RandomFreePosition(area, _gridCellSize, occupied);
}

Task<> PoppingBubblesManager::Terminate() {
    // Set before the fade, so that no loop replaces a bubble that ends meanwhile.
    terminated = true;
    for (const Ref<Bubble>& bubble : object->FindAllBelow<Bubble>()) bubble->Fade(_fadeTime);
    co_await Seconds(_fadeTime);
}

}
