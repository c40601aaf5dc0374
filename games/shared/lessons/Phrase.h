// A phrase that is put together from several clips, with a breath between them.
#pragma once
#include "games/shared/sound/Voice.h"

namespace shared {

// Ids of clips or of families.
using Phrase = std::vector<std::string>;

// The clip for a number without its sign; empty beyond 30, where there is none.
std::string NumberPhrase(int number);

// The voice is busy during the gaps too, and whatever cuts one clip off drops the rest. co_await tells whether all was heard.
engine::Task<> SayPhrase(const engine::Owner& speaker, const Phrase& phrase, float gap, Busy busy);

}
