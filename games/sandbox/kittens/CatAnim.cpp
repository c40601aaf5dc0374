/*
 * Update keeps the body's loop in step with the wanted animation and counts down to the next
 * mouth, drawn at random from the queue. Mouth changes, timed or asked for from outside, pass
 * through SetMouthReaction, which restarts the countdown and decides whether a voice is heard.
 */
#include "games/sandbox/kittens/CatAnim.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"

using namespace engine;

namespace sandbox {

static constexpr float mouthSwitchTime = 2, sameSoundRest = 5;

// In the order of CatMouthReactionType.
static constexpr struct {
    std::string_view animation, sound;
} mouths[] = {{"Mouth_disdain", "disgust"}, {"Mouth_eat", "chew"},       {"Mouth_food", "yam"},
              {"Mouth_laughter", "laugh"},  {"Mouth_sad", "sad"},        {"Mouth_smile", ""},
              {"Mouth_snorts", "angry"},    {"Mouth_socialise", "talk"}, {"Mouth_surprised", "surprised"}};

void CatAnim::Settings(SettingList& list) {
    list("face", face);
}

void CatAnim::Update() {
    if (const std::string wanted = toysInPaws ? "Toys" : body; face->Playing() != wanted) face->Loop(wanted);
    // While the mouth is held the countdown stands still as well.
    if (!mouthHeld && (untilSwitch -= FrameTime()) <= 0)
        SetMouthReaction(queued.empty() ? CatMouthReactionType::Smile : Random(queued));
}

void CatAnim::SetMouthReaction(CatMouthReactionType type) {
    const auto [animation, sound] = mouths[int(type)];
    untilSwitch = mouthSwitchTime;
    if (face->Playing(1) != animation) face->Loop(animation, 1);
    const double now = GetClock().time;
    // After a laugh at second 10, another at 14 stays silent and one at 16 is heard. Silent calls
    // leave the memory untouched.
    if (sound.empty() || (sound == lastSound && now - lastSoundAt <= sameSoundRest) || !GameLoop::Of(*this).IsOnScreen(*object))
        return;
    lastSound = sound;
    lastSoundAt = now;
    Meow(lastSound);
}

void CatAnim::SetMouthReactions(std::vector<CatMouthReactionType> reactions) {
    queued = std::move(reactions);
    // Makes the next Update choose from the new queue at once, unless the mouth is held.
    untilSwitch = 0;
}

void CatAnim::Meow(const std::string& id) const {
    if (GameLoop& loop = GameLoop::Of(*this); loop.IsOnScreen(*object)) loop.PlayMeow(id);
}

}
