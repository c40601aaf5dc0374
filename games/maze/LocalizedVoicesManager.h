// Fetches one language's voices from a catalogue, { "key": "address of a clip", … }. The game itself speaks from its package.
#pragma once
#include "engine/flow/Task.h"
#include "engine/sound/AudioClip.h"
#include <map>
#include <vector>

namespace maze {

struct SoundWrapper {
    std::string key;
    engine::AudioClip clip;
};

class LocalizedVoicesManager : public engine::Companion {
public:
    using Companion::Companion;

    // In the catalogue's order, and anew at every call. A clip that does not come is silent; a catalogue that does not, the
    // stubs.
    engine::Task<std::vector<SoundWrapper>> DownloadLocalizedVoicesAsync(std::string locale);
    // One silent clip for any key: "*".
    std::vector<SoundWrapper> GetBunkStubs() const;

    std::map<std::string, std::string> urls; // of the catalogues, for "Rus" and "Eng"

private:
    std::vector<SoundWrapper> StubsBecause(const std::string& why) const;
    engine::AudioClip EmptyClip() const;
};

}
