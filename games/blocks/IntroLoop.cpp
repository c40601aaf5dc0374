/*
 * Shows the intro's panels in turn behind a cover that fades between them. Play starts Tell and
 * returns its task, so whoever waits for Play goes on when the last panel is over or the skip
 * button stops that task.
 */
#include "games/blocks/IntroLoop.h"
#include "engine/animator/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace blocks {

void IntroPanel::Settings(SettingList& list) {
    list("duration", duration)("fadeInDuration", fadeInDuration)("fadeOutDuration", fadeOutDuration);
    list.Operation("Play", [this](const Json& id) { Sounds::Of(*this).Play(id.AsText()); });
    list.Operation("Shake", [this](const Json& child) { object->At(child.AsText())->Shake({0.12f, 0.08f}, 0.8f); });
}

void IntroLoop::Settings(SettingList& list) {
    list("panels", panels)("cover", cover)("skipButton", skipButton)("inDelay", inDelay);
}

Task<> IntroLoop::Play() {
    const Task<> story = Tell();
    // The handler holds its own copy of the task handle, as it outlives this call.
    skipButton->clicked.Subscribe(*this, [this, story] {
        Sounds::Of(*this).Play("click");
        story.Stop();
    });
    return story;
}

Task<> IntroLoop::Tell() {
    co_await Seconds(inDelay);
    for (const Ref<IntroPanel>& panel : panels) {
        for (const Ref<IntroPanel>& other : panels) other->object->SetActive(other == panel);
        // Not awaited, so the fade counts towards the panel's duration: with 3 and 0.4 seconds the
        // panel is fully uncovered for 2.6.
        cover->FadeTo(0, panel->fadeInDuration);
        co_await Seconds(panel->duration);
        if (panel->fadeOutDuration >= 0) co_await cover->FadeTo(1, panel->fadeOutDuration);
    }
}

void IntroLoop::Stop() {
    // Ends Tell too if back interrupted it; otherwise it would go on switching panels.
    EndWaitingTasks();
    skipButton->object->SetActive(false);
    for (const Ref<Animator>& animator : object->FindAllBelow<Animator>()) animator->SetEnabled(false);
}

}
