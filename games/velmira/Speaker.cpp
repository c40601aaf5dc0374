/*
 * Moves a hero between his place and a waiting point beside it, and lets him speak once he has
 * arrived. ComeAndSay and Leave may interrupt each other: both stop the running tweens before they
 * start their own.
 */
#include "games/velmira/Speaker.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/maps/Velmira.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace velmira {

void Speaker::Settings(SettingList& list) {
    list("hero", hero)("bubble", bubble)("text", text)("zone", zone)("offset", offset)("rollTime", rollTime);
}

void Speaker::Created() {
    // The scene holds the hero's speaking place; it is remembered before he is moved to where he
    // waits.
    place = hero->object->position;
    hero->object->position.x += offset;
    bubble->scale = {};
    BeHeroOf(zone);
}

void Speaker::BeHeroOf(const std::string& other) {
    hero->SetFile(GetScope().resources.Load<FigureFile>("figures/" + GetVelmiraHeroName(other)));
}

Task<> Speaker::ComeAndSay(std::string line) {
    text->text = (*GetScope().resources.Load<JsonFile>("Velmira/Lines")->json)[line][Visit::Of(*this).Language()].AsText();
    hero->object->StopTweens();
    bubble->StopTweens();
    hero->Loop("walk");
    // The bubble starts to grow after 0.42 of the 0.6 seconds, shortly before he arrives.
    bubble->ScaleTo({1, 1}, 0.4f, Ease::OutBack).After(rollTime * 0.7f);
    if (!co_await hero->object->MoveTo(place, rollTime)) co_return; // he was sent away meanwhile
    hero->Loop("talk");
    co_await Voice::Of(*this).Say(line);
    hero->Loop("idle");
}

void Speaker::Leave() {
    // Also ends the wait in ComeAndSay, so a hero sent away while coming stays silent. A phrase
    // already begun is not stopped here; BuildWindow::Close does that itself.
    hero->object->StopTweens();
    bubble->StopTweens();
    hero->object->MoveTo(place + Vector{offset, 0}, rollTime, Ease::InBack);
    bubble->ScaleTo({}, 0.4f, Ease::InQuad);
}

}
