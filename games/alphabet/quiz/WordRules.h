// The rules of one word of the quiz: where its gaps are, which stones float about, and how its letters are spaced.
#pragma once
#include "games/alphabet/content/GameConfig.h"

namespace alphabet {

// Positions from 0.
std::vector<int> GapsOf(const QuizWordConfig& word, const std::vector<std::string>& letters);
// The gaps' letters, then as many of the variants as there is room for.
std::vector<std::string> StonesOf(const QuizWordConfig& word, const std::vector<std::string>& letters, std::size_t anchors);
// The middles of letters of these widths, centred on 0. A gap has more room to both sides.
std::vector<float> LayOutWord(const std::vector<float>& widths, const std::vector<int>& gaps);

}
