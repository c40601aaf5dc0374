// For games and tiles that bring sounds of their own, listed in a text like the audio description.
#pragma once
#include "app/sound/databases/LazyChanelDatabase.h"

namespace app {

class AudioSystem;

// Makes the ids known, and loads nothing. In both, an empty or unreadable text does nothing.
void AddSoundsOfModuleInDatabase(AudioSystem& audio, const std::string& soundConfigText);
// Loads those of the text's clips whose ids are known.
engine::Task<engine::Result<>> PreloadModuleSounds(AudioSystem& audio, const std::string& soundConfigText);

// Both fail unless the remote sounds are installed.
engine::Result<std::string> GetClipUrl(AudioSystem& audio, AudioChannelType type, const std::string& clipDataId);
engine::Result<> PreloadClips(AudioSystem& audio, const std::vector<SoundWrapper>& clips, AudioChannelType type);

}
