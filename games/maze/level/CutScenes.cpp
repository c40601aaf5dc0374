/*
 * Shows one of two films at a time over the same object. A Show method opens its film and ends
 * with the main figure's animation, and the picture stays until the caller awaits Hide.
 */
#include "games/maze/level/CutScenes.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace maze {

void CutScenes::Settings(SettingList& list) {
    list("octopusFilm", octopusFilm)("maelstromFilm", maelstromFilm)("octopus", octopus)("fish", fish)("swimmer", swimmer);
    list("loseAnimationKeys", loseAnimationKeys);
}

void CutScenes::Open(Object& film) {
    object->SetActive(true);
    // Hide may have faded the object to 0, so a film opened again would be invisible without this.
    object->Get<Opacity>().alpha = 1;
    for (const Ref<Object>& one : {octopusFilm, maelstromFilm}) one->SetActive(one.Get() == &film);
}

Task<> CutScenes::ShowOctopus(std::string fishSkin) {
    Open(*octopusFilm);
    Sounds::Of(*this).Play("labirint_start");
    fish->SetSkins({fishSkin});
    fish->Loop("Free");
    // The octopus's animation raises the event that changes the fish's loop. The subscription
    // lasts until this task ends.
    const Subscription pounce = octopus->eventReached.Subscribe([this](const FigureNotice&) { fish->Loop("Idle2"); });
    co_await octopus->Play("Start");
}

Task<> CutScenes::ShowMaelstrom() {
    Open(*maelstromFilm);
    Sounds::Of(*this).Play("labirint2_loose");
    swimmer->Reset();
    co_await swimmer->Play(Random(loseAnimationKeys));
}

Task<> CutScenes::Hide(float seconds) {
    if (seconds > 0) co_await Animate(*this, object->Get<Opacity>().alpha, 0, seconds);
    object->SetActive(false);
}

}
