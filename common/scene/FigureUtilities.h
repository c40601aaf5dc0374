// Small operations on animated figures.
// Only their test uses them today.
#pragma once
#include "engine/figures/Figure.h"

namespace common {

// In seconds. An animation that the figure lacks is logged, and lasts 0.
float GetAnimationDuration(const engine::Figure& figure, std::string_view animationName);
// Halves go to the even number.
int GetAnimationDurationInMilliseconds(const engine::Figure& figure, std::string_view animationName);
// Calls on after the whole length of the animation that plays now, in game time, unless the figure is destroyed first.
engine::Task<> ContinueWith(engine::Figure& figure, std::function<void()> continuation);
// Shows the skin at once. An empty name is a warning and changes nothing.
void SetSkin(engine::Figure& figure, const std::string& skinName);

}
