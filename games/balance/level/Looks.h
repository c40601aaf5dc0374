// How bubbles and signs show and name what a level is about.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/balance/rules/LevelInfo.h"

namespace balance {

// A shape is equally large wherever it is shown, so that sizes can be compared.
void ShowShape(engine::SpriteRenderer& renderer, const ObjectInfo& object);
// To lie behind it.
void ShowGlow(engine::SpriteRenderer& renderer, const ObjectInfo& object);

// Its shape or its number, unless something else is being said.
void SayName(const engine::Owner& owner, const ObjectInfo& object);

}
