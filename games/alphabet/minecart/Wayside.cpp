/*
 * Stand gives the thing its number, which picks its colour and its note, and Greet sets off
 * whichever effects the settings have given it. Stand comes first, or Greet plays the note of
 * number 0.
 */
#include "games/alphabet/minecart/Wayside.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace alphabet {

static constexpr int tune[] = {0, 4, 7, 4, 9, 7, 12, 12, 9, 5, 9, 7, 4, 2, 7, 0}; // semitones

void Wayside::Settings(SettingList& list) {
    list("part", part)("lights", lights)("tinted", tinted)("burst", burst)("colors", colors)("sound", sound)("tuneful", tuneful);
    list("reach", reach)("turn", turn)("swing", swing)("hop", hop)("squash", squash)("seconds", seconds);
}

void Wayside::Stand(int ofItsKind) {
    number = ofItsKind;
    if (tinted) tinted->color = InTurn(*this, colors, number);
}

void Wayside::Greet() {
    if (turn != 0) part->TurnTo(part->rotation + turn, seconds, Ease::OutCubic);
    if (swing != 0) part->PunchRotation(swing, seconds);
    // The target is its own place, so it comes down where it stood.
    if (hop != 0) part->JumpTo(part->position, hop, seconds);
    if (squash != 0) part->PunchScale({squash, -squash}, seconds, 2);
    if (lights) lights->SetActive(true);
    if (burst) burst->Play();
    if (sound.empty()) return;
    AudioSource& source = shared::Sounds::Of(*this).Play(sound);
    // Twelve semitones double the pitch. Number 17 wraps round the sixteen notes to index 1, 4
    // semitones, a pitch of about 1.26.
    if (tuneful) source.pitch = std::exp2(float(tune[std::size_t(number) % std::size(tune)]) / 12);
}

}
