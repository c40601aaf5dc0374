// The program behind ./play NAME and tools/picture. Each game has one of its own, and so has the gallery.
#pragma once
#include "tools/programs/viewer/Subjects.h"

namespace viewer {

// The words are "play NAME" or "picture NAME FILE.png …". Answers the program's exit code.
int Run(const Subjects& subjects, const std::vector<std::string>& words);

}
