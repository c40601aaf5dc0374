// What the rest of the app answers to the commands of start-up, for the tests of the tables.
#pragma once
#include "app/loop/AppModel.h"
#include "app/loop/Cmd.h"
#include <set>

namespace app {

struct Script {
    // Nobody is signed in, and the onboarding funnel is still to do.
    static Script FirstRun();
    // The funnel is done, and a parent is signed in.
    static Script LaterRun();
    static AMCurrentVentrel ParentAccount();
    static User ParentUser();

    Script With(Cmd::Case command, Msg answer) const;

    std::map<Cmd::Case, Msg> answers;       // any other step gives its neutral reply
    std::set<Cmd::Case> failing;            // these throw in place of an answer
    std::optional<AppModel::Case> pausedIn; // commands get no answer while this is the state
};

}
