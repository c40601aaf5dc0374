#include "games/chef/map/MapDecoration.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Turns.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;
using namespace shared;

namespace chef {

void MapDecoration::Settings(SettingList& list) {
    list("figure", figure)("loop", loop)("tap", tap)("tapSpeed", tapSpeed)("sounds", sounds)("eventSound", eventSound);
}

void MapDecoration::Started() {
    figure->Loop(loop);
    if (!eventSound.empty())
        figure->eventReached.Subscribe(*this, [this](const FigureNotice&) { Sounds::Of(*this).Play(eventSound); });
}

void MapDecoration::OnTap() {
    Sounds::Of(*this).Play(sounds.at(Lasting<Turns>(*this, object->name).Next(Pick::InTurn, int(sounds.size()))));
    figure->Play(tap, {.speed = tapSpeed});
    figure->Queue(loop, {.loop = true});
}

}
