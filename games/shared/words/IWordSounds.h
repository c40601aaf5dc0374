// How bubbles and platforms are heard. Each game has a player of its own, on an object above them.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/words/ReadingLevel.h"

namespace shared {

class IWordSounds {
public:
    static constexpr const char *bubbleClick = "fx_sfx01", *bubblePin = "fx_sfx02", *bubbleShow = "fx_sfx03";
    static constexpr const char *platformMove = "fx_sfx04", *platformUpend = "fx_sfx05", *platformConnect = "fx_sfx06";
    static constexpr const char *levelWon = "cheer", *visitWon = "Celebration";
    static constexpr const char *music = "music_music01", *ambience = "ambient_ambient01";

    static IWordSounds& Of(const engine::Component& heard) { return *heard.object->FindAbove<IWordSounds>(); }

    virtual ~IWordSounds() = default;
    virtual void PlayFx(const std::string& id) = 0;
    // For the sound button of a platform.
    virtual void SayName(const ReadingBubbleInfo& info) = 0;
};

}
