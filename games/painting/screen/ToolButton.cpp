/*
 * Gives a crayon's parts its colour and moves the tool in and out of its row. SetSelected sets the
 * lasting state, Bounce gives the brief answer to a tap. A missing BrushColor leaves the tint
 * alone and changes the sound.
 */
#include "games/painting/screen/ToolButton.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace painting {

void ToolButton::Settings(SettingList& list) {
    Button::Settings(list);
    list("BrushColor", BrushColor)("look", look)("halo", halo)("tinted", tinted)("particles", particles)("sticksOut", sticksOut);
}

void ToolButton::Created() {
    Button::Created();
    if (!BrushColor) return;
    tinted->color = *BrushColor;
    particles->colors = {*BrushColor};
}

void ToolButton::SetSelected(bool selected) {
    interactable = !selected;
    if (halo) halo->SetActive(selected);
    // An unfinished slide would otherwise pull against the new one.
    sliding.Stop();
    sliding = look->MoveTo(selected ? sticksOut : Vector{}, 0.25f, Ease::OutBack);
}

void ToolButton::Bounce() {
    look->PunchScale({-0.2f, -0.2f}, 0.5f);
    if (particles) particles->Play();
    shared::Sounds::Of(*this).Play(BrushColor ? "colorPick" : "eraserPick");
}

}
