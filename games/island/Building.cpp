#include "games/island/Building.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace island {

void Building::Settings(SettingList& list) {
    list("visuals", visuals)("displayFrame", displayFrame)("tapParticles", tapParticles)("sPhrase", sPhrase)("lPhrase", lPhrase);
    list("gravik", gravik)("gravikEndTraget", gravikEndTraget)("horizontal", horizontal);
}

bool Building::Pressed(Touch& touch) {
    if (tapParticles) object->Add(tapParticles, touch.In(*object));
    shared::Sounds::Of(*this).Play("knock");
    bump.Stop();
    visuals->scale = restScale;
    bump = visuals->ScaleTo(restScale + Vector::Both(0.1f), 0.1f).PingPong().Times(2);
    if (!touch.unseen) tapped.Raise();
    return true;
}

Task<> Building::AnimateGravik() {
    if (!gravik) co_return;
    Object& mascot = *gravik->object;
    const Vector home = mascot.position;
    mascot.SetActive(true);
    mascot.ScaleTo(std::exchange(mascot.scale, {}), 1, Ease::OutElastic);
    gravik->Play(horizontal ? "Happy2" : "Happy");
    co_await Seconds(2);
    gravik->Loop("walk");
    for (const Vector goal : {gravikEndTraget, home}) {
        gravik->flipX = goal.x < gravik->object->position.x;
        co_await gravik->object->MoveTo(goal, 0.5f, Ease::InOutSine);
    }
    gravik->Loop("idle");
}

void Building::FitInto(Vector frame) {
    const Vector room = frame / displayFrame.Size();
    const float factor = std::min(room.x, room.y);
    object->scale = Vector::Both(factor);
    object->position = -displayFrame.Centre() * factor;
    object->Get<TouchArea>().SetEnabled(false);
}

}
