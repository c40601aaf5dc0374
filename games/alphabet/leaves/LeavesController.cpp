/*
 * Runs the stage in which a child rubs a pile of leaves away and then finds the key that bears the
 * lock's letter. Play builds the scene, lets the introduction and the stirring run beside the
 * rubbing, and stops both before the keys appear. `leaves` also marks the phase: once it is empty,
 * hints are about the keys. The right key is the first in `keys` from beginning to end, which
 * Celebrate depends on.
 */
#include "games/alphabet/leaves/LeavesController.h"
#include "common/scene/TouchLock.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

static constexpr float leafGrabDistance = 1, keyGrabDistance = 1, touchDelay = 0.1f;
static constexpr float shareThatBlowsAway = 0.65f;

void LeavesController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("leaf", leafTemplate)("leafPictures", leafPictures)("bounds", bounds)("leavesContainer", leavesContainer)("heap", heap);
    list("particles", particles)("door", door)("lock", lock)("lockInk", lockInk);
    list("key", keyTemplate)("wands", wands)("gravik", gravik);
}

Task<> LeavesController::Play() {
    MakeLockAndKeys();
    PileLeaves();
    // Both tasks are kept in variables so that they can be stopped. Stir never ends by itself, and
    // a quick child can clear the leaves before the introduction is through.
    const Task<> introduction = Introduce(), stirring = Stir();
    co_await Rub();
    introduction.Stop();
    stirring.Stop();
    gravik->Cheer();
    idle->Stop();
    Reach("LeavesCleared");
    ShowProgress(1, 2);
    if (Game().IsFullTransitions()) {
        Tell(*this, {Phrase("keys_start")});
        co_await Seconds(3.8);
    }
    co_await PickKey();
}

void LeavesController::MakeLockAndKeys() {
    const LevelConfig& level = Game().Level();
    const Glyph& glyph = Game().Shape(level.Letter());
    lock->sprite = glyph.rimmed;
    lock->color = Game().ColorOf(level.Letter());
    lock->object->scale = Vector::Both(glyph.ScaleFor({2.3f, 2.4f}, 2));
    lockInk->SetLetter(glyph);

    // The right letter is the first in the loop below, so mixing the wands is what keeps it from
    // turning up at the same place each time.
    Shuffle(wands);
    const auto& decoys = level.quiz_words.front().variants;
    // Both decoys exist because CheckLevel demands two variants of a level's first word.
    for (const std::string& letter : {level.Letter(), decoys[0], decoys[1]}) {
        // keys.size() is the next free wand: 0, 1, then 2. With fewer than three wands, at()
        // throws.
        const Ref<Wand> wand = wands.at(keys.size());
        keys.push_back({letter, wand, wand->object->Add(keyTemplate)});
        const Glyph& shape = Game().Shape(letter);
        SpriteRenderer& picture = keys.back().object->At("Letter")->Get<SpriteRenderer>();
        picture.sprite = shape.rimmed;
        picture.color = Game().ColorOf(letter);
        picture.object->scale = Vector::Both(shape.ScaleFor({1.2f, 1.25f}, 1.1f));
    }
}

void LeavesController::PileLeaves() {
    // A grid with one leaf per unit, both edges included: bounds 4 wide and 2 high give 5 * 3 = 15
    // leaves. Each is moved by 0.2 in a random direction to hide the grid.
    for (float y = bounds.max.y; y >= bounds.min.y; --y)
        for (float x = bounds.min.x; x <= bounds.max.x; ++x) {
            SpriteRenderer& leaf = leavesContainer->Add(leafTemplate, Vector{x, y} + Vector::Towards(Random(0, 360)) * 0.2f);
            leaf.sprite = Random(leafPictures);
            leaf.object->rotation = Random(0, 360);
            leaves.push_back(leaf.object);
        }
}

Task<> LeavesController::Introduce() {
    co_await Seconds(Game().IsFullTransitions() ? 3 : 0.5);
    const bool small = Game().capitalization == Capitalization::Small;
    if (small) Tell(*this, {Phrase("small_start"), Game().LetterName(Game().Level().Letter())});
    else Tell(*this, {Phrase("leaves_start")});
    co_await Seconds(3.5);
    ExpectTouch(3, 7, 7);
}

// Now and then makes the leaves around a random spot twitch. The spot is drawn from `bounds`, so
// it is compared with the leaf's position in its container, not in the world.
Task<> LeavesController::Stir() {
    while (true) {
        co_await Seconds(Random(0.4f, 1.4f));
        const Vector under{Random(bounds.min.x, bounds.max.x), Random(bounds.min.y, bounds.max.y)};
        for (const Ref<Object>& leaf : leaves)
            if (Distance(leaf->position, under) < 1.3f) leaf->PunchRotation(Random(-24, 24), 0.7f, 2);
    }
}

void LeavesController::Hint() {
    // Rub empties the list when it is done, so no leaves means that the keys are the task now.
    if (leaves.empty()) return Remind(*this, {Phrase("keys_tutorial")});
    Remind(*this, {Phrase("leaves_tutorial")});
    hand->Drag({{-2, 2}, {2, 1}, {-2, -1}, {2, -2}});
}

Task<> LeavesController::Rub() {
    // Despite its name, the share is what may remain for the last gust. Of 50 leaves the limit is
    // 32, so rubbing ends as soon as 31 or fewer are left, and those fly off together.
    const auto minLeavesTotal = std::size_t(float(leaves.size()) * shareThatBlowsAway);
    for (float touchElapsed = 0; leaves.size() >= minLeavesTotal; touchElapsed += FrameTime()) {
        co_await NextFrame();
        const std::vector<Vector> fingers = surface->Fingers();
        Loop("rustle", !fingers.empty());
        // Fingers take effect only when more than touchDelay has passed since the last time, so a
        // high frame rate does not clear the pile faster. `continue` still adds the frame's time.
        if (fingers.empty() || touchElapsed <= touchDelay) continue;
        touchElapsed = 0;
        for (const Vector finger : fingers) {
            particles->EmitAt(finger, 3);
            // A leaf leaves the list at once but stays in the scene until its flight ends. That
            // way it is counted as gone and cannot be blown away twice.
            const auto taken = std::erase_if(leaves, [&](const Ref<Object>& leaf) {
                const bool near = Distance(leaf->WorldPosition(), finger) < leafGrabDistance;
                if (near) BlowAway(*leaf, finger);
                return near;
            });
            if (taken > 0) Reach("LeavesTap");
        }
    }
    // The loop can end with a finger still down, so the rustling has to be switched off here.
    Loop("rustle", false);
    Sound("whoosh");
    heap->FadeTo(0, 0.5f);
    // The exchange empties `leaves` before the first one flies, which also turns Hint to the keys.
    for (const Ref<Object>& leaf : std::exchange(leaves, {})) BlowAway(*leaf, bounds.Centre());
}

// The leaf destroys itself when it has shrunk to nothing, so whoever calls this must also drop it
// from `leaves`, or a dangling reference would stay there.
void LeavesController::BlowAway(Object& leaf, Vector from) {
    const float seconds = Random(0.6f, 0.9f);
    leaf.MoveTo(leaf.position + (leaf.position - from).Direction() * Random(3, 6), seconds);
    leaf.TurnTo(leaf.rotation + Random(-300, 300), seconds);
    leaf.ScaleTo({}, seconds, Ease::InQuad).OnComplete([&leaf] { leaf.Destroy(); });
}

Task<> LeavesController::PickKey() {
    Tell(*this, {Phrase("keys_tutorial")});
    Sound("ghostAppear");
    for (const Key& key : keys) key.wand->AnimateAppear(1.1f);
    ExpectTouch(10, 10, 10);
    common::TouchLock::Of(*this).Settle(0.5f); // many a child taps the leaves away, and on
    while (true) {
        // A short pause before each choice, the first as well as the one after a wrong key.
        co_await Seconds(0.5);
        auto picked = keys.end();
        while (picked == keys.end()) {
            const Vector at = co_await surface->NextPress();
            // A press near either the key or its wand counts. If it is near several, the first in
            // `keys` is taken.
            picked = std::ranges::find_if(keys, [&](const Key& key) {
                return std::min(Distance(key.object->WorldPosition(), at), Distance(key.wand->object->position, at)) <
                       keyGrabDistance;
            });
        }
        picked->object->PunchRotation(45, 0.5f, 2);
        if (picked->letter == Game().Level().Letter()) break;
        // Not awaited, so the choice goes on while the wrong wand is still leaving. Only wrong
        // keys are erased, and thus the right one stays at the front.
        Refuse(*picked);
        keys.erase(picked);
    }
    idle->Stop();
    Reach("KeyPicked");
}

// Takes the key by value: PickKey erases the entry while this coroutine is still waiting, and a
// reference would then point at another key or past the end.
Task<> LeavesController::Refuse(Key key) {
    Reach("WrongKey");
    Sound("ghostAngry");
    Tell(*this, {Game().LetterSound(key.letter), "keys_mistake"});
    key.wand->Gesture("forest_Incorrect");
    co_await Seconds(0.7);
    key.wand->Hide(1);
}

Task<> LeavesController::Celebrate() {
    Sound("magicOpen");
    Sound("ghostHappy");
    lockInk->LightUpLock();
    ShowProgress(2, 2);
    for (const Key& key : keys) {
        key.wand->Gesture("forest_Correct");
        // Only the right key flies to the lock. Wrong keys that were never picked are still in the
        // list and merely shrink.
        if (&key == &keys.front()) key.object->MoveInWorldTo(lock->object->WorldPosition(), 0.6f, Ease::InOutQuad);
        key.object->ScaleTo({}, 0.5f, Ease::InBack).After(0.3f);
    }
    co_await Seconds(0.8);
    Sparkle(lock->object->WorldPosition());
    Lines lines = Game().Description(Game().Level().Letter());
    lines.insert(lines.end(), {Phrase("keys_correct"), Phrase("keys_final")});
    Tell(*this, lines);
    co_await Seconds(5.2);

    Sound("stoneDoor");
    ShakeCamera(1.5f);
    // The door takes 3 seconds, as do the two waits that follow, 2 and 1. The zoom therefore
    // begins when the door is up, with the wands still on their way.
    door->MoveTo(door->position + Vector{0, 8}, 3, Ease::InOutQuad);
    co_await Seconds(2);
    Sound("spiritsFly");
    for (const Key& key : keys) {
        key.wand->AnimateTo({}, 3, -1.5f);
        key.wand->Hide(3);
    }
    co_await Seconds(1);
    co_await ZoomIntoCave();
}

}
