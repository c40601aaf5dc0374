// The chance, in percent, that a casual game is shown between two lessons. A chance that went unused is added to the next.
// Only its test uses it today.
#pragma once
#include <algorithm>
#include <numeric>
#include <vector>

namespace shared {

class CasualProbability {
public:
    // Both lists begin with transition 2: its chance, and whether it had a casual game.
    CasualProbability(std::vector<int> probabilities, std::vector<bool> hadGame)
        : probability(std::move(probabilities)), shown(std::move(hadGame)), pointer(int(std::ranges::count(shown, true))) {}

    bool IsTransitionExtreme(int transition) const { return transition < 2 || transition - 2 >= Count(); }

    int ComputeProbability(int transition) {
        if (IsTransitionExtreme(transition)) return 0;
        const int index = transition - 2;
        if (index == 0) {
            pointer = 1;
            return probability.front();
        }
        if (index <= int(shown.size()) && shown[index - 1]) return pointer >= Count() - 1 ? 50 : probability[pointer++];
        if (index == Count() - 1 && !std::ranges::count(shown, true)) return 100;
        return std::accumulate(probability.begin() + std::min(pointer, index + 1), probability.begin() + index + 1, 0);
    }

private:
    int Count() const { return int(probability.size()); }

    std::vector<int> probability;
    std::vector<bool> shown;
    int pointer; // at the first chance that is not used up
};

}
