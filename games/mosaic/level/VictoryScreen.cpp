#include "games/mosaic/level/VictoryScreen.h"
#include "common/scene/TouchLock.h"
#include "engine/scene/Settings.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace mosaic {

void VictoryScreen::Settings(SettingList& list) {
    list("cards", cards)("correctCardPos", correctCardPos)("fader", fader);
    list("confettiPlaces", confettiPlaces)("confetti", confetti);
    list("cardPutDelay", cardPutDelay)("delayBeforeFinish", delayBeforeFinish)("fadeDuration", fadeDuration);
}

Task<> VictoryScreen::Deal(Names photos) {
    fader->shown = true;
    fader->FadeTo(0.2f, fadeDuration);
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const Task<> putting = cards[i]->Put(photos[i]);
        if (i + 1 < cards.size()) co_await Seconds(cardPutDelay);
        else co_await putting;
    }
}

Task<int> VictoryScreen::ShowPhotos(Names photos, std::string correct) {
    for (std::size_t i = 0; i < cards.size(); ++i) cards[i]->isRight = photos[i] == correct;
    co_await Deal(std::move(photos));
    common::TouchLock::Of(*this).Settle();
    Completion<Ref<VictoryCard>> tap;
    Companion listener(*this);
    for (const Ref<VictoryCard>& card : cards) {
        card->locked = false;
        card->clicked.Subscribe(listener, [&tap, card] { tap.Complete(card); });
    }
    for (int stars = 3;; --stars) {
        chosen = co_await (tap = {});
        if (chosen->isRight) co_return stars;
        chosen->ErrorAndHide();
        Voice::Of(*this).Say("wrong_photo");
        Sounds::Of(*this).Play("wrongSlotClick");
    }
}

Task<> VictoryScreen::Celebrate() {
    for (const Ref<VictoryCard>& card : cards)
        if (card != chosen && !card->locked) card->Hide();
    co_await chosen->ZoomTo(*correctCardPos);
    chosen->Shine();
    Report::Of(*this).Reach("Victory");
    Sounds::Of(*this).Play("drums");
    co_await Seconds(0.65);
    photoIsShining.Raise();
    co_await Seconds(0.2);
    Sounds::Of(*this).Play("applause");
    co_await Seconds(1.4);
    for (const Ref<Object>& place : confettiPlaces) place->Add(confetti);
    co_await Seconds(delayBeforeFinish);
}

}
