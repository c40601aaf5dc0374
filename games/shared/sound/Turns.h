// Which of several like things comes next, so that a child does not hear the same one all the time.
#pragma once
#include "engine/base/Names.h"

namespace shared {

// OneOrTwoOn skips one by chance, and begins anew when it runs off the end.
NAMED_ENUM(Pick, Any, NoRepeat, InTurn, OneOrTwoOn);

class Turns {
public:
    // An index below `count`. OneOrTwoOn begins anew at any of the first `restarts`.
    int Next(Pick pick, int count, int restarts = 1);

private:
    int last = -1;
};

}
