#include "games/balance/PsControllerFunnyMath.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace shared;
using enum PsTransitionActionType;

namespace balance {

void PsControllerFunnyMath::Settings(SettingList& list) {
    PsControllerBase::Settings(list);
    list("dust", dust)("gravikAgreeDelay", gravikAgreeDelay)("gravikSniffTime", gravikSniffTime);
}

Task<> PsControllerFunnyMath::Go(PsTransitionActionType how) {
    const Completion<> arrived;
    const Subscription arrival = nodeReached.Subscribe([arrived](PsNodeBase&) { arrived.Complete(); });
    SetTrigger(how);
    co_await arrived;
}

Task<> PsControllerFunnyMath::GoToStart() {
    Init(*hero, false);
    co_await Go(Walk);
    hero->Sniff();
    co_await Seconds(gravikSniffTime);
}

Task<> PsControllerFunnyMath::GoToGap() {
    hero->Agree();
    co_await Seconds(gravikAgreeDelay);
    co_await Go(Walk);
}

Task<> PsControllerFunnyMath::LeapOver() {
    co_await Go(Jump);
    CurrentNodeBase->object->Add(dust);
}

Task<> PsControllerFunnyMath::GoToFinish() {
    return Go(Walk);
}

void PsControllerFunnyMath::Shift(Vector by) {
    object->position += by;
    for (const Ref<PsTransition>& transition : Transitions)
        for (Vector& point : transition->PathPoints) point += by;
}

}
