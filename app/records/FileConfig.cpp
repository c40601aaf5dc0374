/*
 * Ties the fields of each record to their JSON keys; FileNameConfig lists its base's members
 * first, then adds its own.
 */
#include "app/records/FileConfig.h"

using namespace engine;

namespace app {

void FileConfig::Describe(JsonMembers& members) {
    members("Url", Url);
    members("Hash", Hash);
}

void FileNameConfig::Describe(JsonMembers& members) {
    FileConfig::Describe(members);
    members("Name", Name);
}

void AudioConfig::Describe(JsonMembers& members) {
    members("FxBundle", FxBundle);
    members("VoiceBundle", VoiceBundle);
    members("MusicBundle", MusicBundle);
    members("AmbientBundle", AmbientBundle);
}

}
