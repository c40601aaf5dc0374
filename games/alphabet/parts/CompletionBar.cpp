/*
 * Initialize sets the range of the whole bar that belongs to a stage, SetLocalProgress moves the
 * progress within it, and LateUpdate turns the progress into the fill's length.
 */
#include "games/alphabet/parts/CompletionBar.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/content/GameSequence.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace alphabet {

void CompletionBar::Settings(SettingList& list) {
    list("fill", fill)("stars", stars)("length", length);
}

void CompletionBar::LateUpdate() {
    object->position.x = object->FindAbove<Camera>()->WorldBounds().Size().x / 2 - 0.7f;
    // The bar is centred on its object: with length 6, a progress of 0.25 ends the fill at -1.5.
    fill->points = {{0, -length / 2}, {0, length * (progress - 0.5f)}};
}

void CompletionBar::Initialize(float from, float to) {
    progress = localMinProgress = from;
    localMaxProgress = to;
    for (std::size_t i = 0; i < stars.size(); ++i) {
        stars[i]->Parent()->position.y = length * (starMarks[i] - 0.5f);
        // Stars earned earlier are lit at once, so SetLocalProgress skips them and does not
        // celebrate them again.
        stars[i]->SetActive(progress >= starMarks[i]);
    }
}

Task<> CompletionBar::SetLocalProgress(float share) {
    StopTweens();
    if (!co_await Animate(*this, progress, Between(localMinProgress, localMaxProgress, share), 1)) co_return;
    for (std::size_t i = 0; i < stars.size(); ++i) {
        if (progress < starMarks[i] || stars[i]->ActiveSelf()) continue;
        stars[i]->SetActive(true);
        // The scale is set to zero and its old value becomes the target, so the star grows from
        // nothing to its own size.
        stars[i]->ScaleTo(std::exchange(stars[i]->scale, {}), 1, Ease::OutElastic);
        object->Add(GetScope().LoadTemplate("effects/Sparkles"), stars[i]->Parent()->position);
        shared::Sounds::Of(*this).Play("star");
    }
}

}
