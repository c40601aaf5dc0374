// The kinds of content that the account and content API knows.
#pragma once
#include "engine/base/Names.h"

namespace kit {

NAMED_ENUM(ContentType, Math = 1, Reading = 2, Smile = 3, Syntax = 4, Constructor = 5, Cats = 6, Hidden = 7, Painting = 8,
           SpeechRecognition = 9, Cats2 = 10, Constructor2 = 11, Sorvenhalki = 100, Pellun = 101, EducationVideo = 102,
           Cartoon = 103, Fairytale = 200, Artifact = 300, CasualAfloat = 400);

}
