// One stage of a letter, played in the full game or alone.
#pragma once
#include "games/alphabet/parts/CompletionBar.h"
#include "games/alphabet/parts/Screen.h"

namespace alphabet {

class Stage : public Screen {
public:
    // Goes on at the child's last deed, so that the win can be saved before its show.
    engine::Task<> Start(const Step& as);
    virtual engine::Task<> Celebrate() = 0;

protected:
    virtual engine::Task<> Play() = 0;

    void ShowProgress(int done, int of);
    void ShakeCamera(float seconds);
    // A catalog mode ends with the letter's trophy.
    void ShowTrophy();
    // Goes on when it is time to cover the view.
    engine::Task<> ZoomIntoCave();

    Step step;
    engine::Ref<CompletionBar> completionBar; // none in a ride and in the catalog's modes
};

}
