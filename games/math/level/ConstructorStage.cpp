/*
 * Runs the visits to the fire between a level's tasks. LoadConfig() has to come first, as without
 * a picture HasWork() is false. Play() switches the scene, hatches the fireflies earned since the
 * last visit and waits for allPlaced, which OnDrop() completes. Show() then either celebrates the
 * full picture or leads back to the tasks. The board keeps its fireflies from one visit to the
 * next, so its count tells how many are new.
 */
#include "games/math/level/ConstructorStage.h"
#include "common/widgets/IdleTimer.h"
#include "common/widgets/Iris.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/math/GameProgress.h"
#include "games/math/MathAnalytics.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace math {

// The boy and the fire have tracks of their own, so one can change while the other goes on.
static constexpr int boyTrack = 1, fireTrack = 2;

void ConstructorStage::Settings(SettingList& list) {
    list("constructorObject", constructorObject)("minigameObject", minigameObject)("iris", iris);
    list("board", board)("gravik", gravik)("back", back)("stars", stars)("idle", idle)("hand", hand);
    list.Operation("TapOnGravik", [this] { TapOnGravik(); });
    list.Operation("TapOnGuy", [this] { TapOnGuy(); });
}

void ConstructorStage::Created() {
    idle->due.Subscribe(*this, &ConstructorStage::ShowHint);
    idle->touched.Subscribe(*hand, &Hand::Hide);
}

void ConstructorStage::LoadConfig() {
    const std::string name = context->Config.Data().constructorconfig;
    if (!context->withConstructor || IsBlank(name)) return;
    const auto loaded = ConstuctorConfig::Load(GetScope().resources, Resource("Constructor/Constructor_Config/" + name));
    if (!loaded) return LogError(loaded.Why()); // the level goes on without a picture
    picture = *loaded;
    // Has to happen before Build(), which gets the slots without their colours.
    for (ConstuctorConfig::Slot& slot : picture.Slots) {
        slot.Type = SlotType::Single;
        slot.Color = "";
    }
    board->Build(picture);
}

Task<> ConstructorStage::Play() {
    co_await SetShown(true);
    back->Loop("idle");
    back->Loop("Track-dude-idle", boyTrack);
    back->Loop("Track-fire", fireTrack);
    Greet();
    // A new completion for each visit; the one from the last visit is already complete and would
    // end this one at once. It must be in place before a firefly can be dropped.
    allPlaced = {};
    // With 5 fireflies earned and 3 on the board, two more hatch and take the colours at index 3
    // and 4. FliesDue() never exceeds the number of colours, so the index stays in range.
    while (int(board->Flies().size()) < FliesDue()) {
        Firefly& fly = board->Hatch(picture.FirefliesColors[board->Flies().size()]);
        fly.dropped.Subscribe(*this, [this, &fly] { OnDrop(fly); });
        fly.FlyHome();
    }
    idle->Restart();
    co_await allPlaced;
    idle->Stop();
    // A visit that leaves parts unlit does not finish the level.
    if (IsComplete()) context->analytics->LevelFinished();
}

// The two halves are swapped while the iris is closed. Its opening is not awaited, so the caller
// goes on meanwhile.
Task<> ConstructorStage::SetShown(bool shown) {
    co_await iris->Close();
    constructorObject->SetActive(shown);
    minigameObject->SetActive(!shown);
    iris->Open();
}

void ConstructorStage::Greet() {
    Voice& voice = Voice::Of(*this);
    // On a later visit TakeTutorial() is not even asked. This must run before new fireflies hatch,
    // or the board would not be empty on the first visit.
    if (!board->Flies().empty()) voice.Say("constructor_continue");
    else voice.Say(context->progress->TakeTutorial(Tutorial::Constructor) ? "math_constructor_tutorial" : "constructor_start");
}

void ConstructorStage::OnDrop(Firefly& fly) {
    const Ref<FireflySlot> slot = board->FreeSlotAt(fly.object->WorldPosition(), fly.ColorName());
    // Without a free slot under it the firefly wanders again and can be carried once more.
    if (!slot) return fly.Wander();
    board->Place(fly, *slot);
    // Both counts include earlier visits: with 5 fireflies on the board, the visit ends at the
    // fifth lit part, even if the picture has more.
    if (IsComplete() || board->LitParts() == int(board->Flies().size())) allPlaced.Complete();
}

void ConstructorStage::ShowHint() {
    // Points at the first firefly that is in the neutral state; if there is none, no hint is
    // shown.
    const auto fly = std::ranges::find(board->Flies(), FlyState::Neutral, &Firefly::State);
    if (fly == board->Flies().end()) return;
    if (const Ref<FireflySlot> slot = board->NearestSlotFor(**fly)) hand->Drag(*(*fly)->object, *slot->object);
}

Task<> ConstructorStage::GoBack() {
    co_await Seconds(2);
    context->analytics->Achieved(350, true);
    co_await SetShown(false);
}

// Unlike GoBack(), it does not switch the scene back, so the fire stays in view to the end.
Task<> ConstructorStage::Celebrate() {
    gravik->Reset();
    gravik->PlayThenLoop("idle-sit-to-fin", "win-2");
    back->Loop("Track-dude-happy", boyTrack);
    back->Play("Track-fire-to-off", {.track = fireTrack});
    back->Queue("Track-fire-off", {.track = fireTrack, .loop = true});
    Voice::Of(*this).Say("constructor_complete");
    co_await Seconds(1);
    Sounds::Of(*this).Play("Applause");
    stars->Play();
    board->origin->ScaleTo({1.1f, 1.1f}, 0.5f, Ease::InBounce);
    for (const Ref<Firefly>& fly : board->Flies()) fly->SingAndFlyAway();
    co_await Seconds(6);
}

// A Play() that is cut short while waiting does not reach its own idle->Stop(), so the hints are
// stopped here, along with any drag under way.
void ConstructorStage::Stop() {
    Stage::Stop();
    idle->Stop();
    board->EndDrags();
}

void ConstructorStage::TapOnGravik() {
    // After the last part the taps are ignored, so that they do not replace the animations of the
    // celebration. TapOnGuy() does the same.
    if (IsComplete()) return;
    Sounds::Of(*this).Play("gravik");
    gravik->Play("Track-hi", {.track = 1});
}

void ConstructorStage::TapOnGuy() {
    constexpr const char* answers[] = {"Track-tap", "Track-tap-2", "Track-tap-3", "Track-tap-4"};
    if (IsComplete()) return;
    Sounds::Of(*this).Play("GuySound");
    back->Play(Random(answers), {.track = boyTrack});
    // Queued on the same track, so the boy returns to his idle loop when the answer has played.
    back->Queue("Track-dude-idle", {.track = boyTrack, .loop = true});
}

}
