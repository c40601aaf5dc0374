/*
 * Looks up the camera, the surface, the hand and the idle timer below its own object, once, and
 * gives a scene's controller short calls for sounds, reports and effects. The timer drives the
 * hints: when it falls due it calls Hint, which a derived class overrides, and a touch that it
 * notices hides the hand. Stop shuts this down together with the listed loops, the voice and the
 * waiting tasks.
 */
#include "games/alphabet/parts/Screen.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace alphabet {

void Screen::Settings(SettingList& list) {
    list("loops", loops);
}

void Screen::Created() {
    camera = object->FindBelow<Camera>();
    surface = object->FindBelow<Surface>();
    hand = object->FindBelow<Hand>();
    idle = object->FindBelow<common::IdleTimer>();
    idle->due.Subscribe(*this, &Screen::Hint);
    idle->touched.Subscribe(*hand, &Hand::Hide);
}

void Screen::Stop() {
    // A second call finds the component disabled and ends here.
    if (!IsEnabled()) return;
    SetEnabled(false);
    surface->SetEnabled(false);
    idle->Stop();
    hand->Hide();
    for (const std::string& id : loops) Loop(id, false);
    Voice::Of(*this).Stop();
    // Parents first, so that none goes on because what it waited for has ended.
    for (const Ref<Component>& part : object->FindAllBelow<Component>(Search::All)) part->EndWaitingTasks();
}

// The order matters: the timer restarts while its delay is `first`, and `afterTouch` replaces that
// only afterwards, for the waits that follow a touch.
void Screen::ExpectTouch(float first, float every, float afterTouch) {
    idle->delay = first;
    idle->Restart();
    idle->delay = afterTouch;
    idle->laterDelay = every;
}

void Screen::GiveHandACursor(const char* cursor) {
    hand->object->Get<Opacity>().alpha = 0;
    hand->object->At("Pointer")->Add(GetScope().LoadTemplate(cursor));
}

void Screen::Sound(const std::string& id) const {
    Sounds::Of(*this).Play(id);
}

void Screen::Loop(const std::string& id, bool on) const {
    if (on) Sounds::Of(*this).Play(id);
    else Sounds::Of(*this).Stop(id);
}

void Screen::Reach(const std::string& moment) const {
    Report::Of(*this).Reach(moment);
}

void Screen::Sparkle(Vector at, const char* effect) const {
    object->Add(GetScope().LoadTemplate(effect), at);
}

}
