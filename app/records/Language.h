// The languages that the app speaks. Language{} is none of them, and stands for "not chosen yet".
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(Language, Eng = 1, Rus = 2);

}
