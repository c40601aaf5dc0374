/*
 * Calculates one quiz word without touching the scene: the places from GapsOf decide both the
 * first stones in StonesOf and the wider spaces in LayOutWord.
 */
#include "games/alphabet/quiz/WordRules.h"
#include <algorithm>

namespace alphabet {

std::vector<int> GapsOf(const QuizWordConfig& word, const std::vector<std::string>& letters) {
    std::vector<int> gaps;
    // The index counts from 1, and below 1 it means wherever main occurs. For a, n, n, a with main
    // n, index 0 gives places 1 and 2, index 2 only place 1.
    for (int place = 0; place < std::ssize(letters); ++place)
        if (word.index < 1 ? letters[place] == word.main : place == word.index - 1) gaps.push_back(place);
    return gaps;
}

std::vector<std::string> StonesOf(const QuizWordConfig& word, const std::vector<std::string>& letters, std::size_t anchors) {
    std::vector<std::string> stones;
    for (const int gap : GapsOf(word, letters)) stones.push_back(letters[gap]);
    stones.insert(stones.end(), word.variants.begin(), word.variants.end());
    // Cuts from the end, so variants go before any gap's letter does.
    stones.resize(std::min(stones.size(), anchors));
    return stones;
}

std::vector<float> LayOutWord(const std::vector<float>& widths, const std::vector<int>& gaps) {
    std::vector<float> middles;
    float right = 0;
    for (int place = 0; place < std::ssize(widths); ++place) {
        // Three widths of 1 with a gap at place 1 get middles -1.34, 0 and 1.34.
        const bool besideGap = std::ranges::count(gaps, place) || std::ranges::count(gaps, place - 1);
        if (place > 0) right += besideGap ? 0.34f : 0.1f;
        middles.push_back(right + widths[place] / 2);
        right += widths[place];
    }
    for (float& middle : middles) middle -= right / 2;
    return middles;
}

}
