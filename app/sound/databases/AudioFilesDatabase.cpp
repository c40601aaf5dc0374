/*
 * Ties the fields of a remote clip list to their JSON names; the channel type goes by its name.
 */
#include "app/sound/databases/AudioFilesDatabase.h"
#include "engine/storage/JsonRecord.h"

namespace app {

void AudioFileData::Describe(engine::JsonMembers& members) {
    members("ClipId", ClipId);
    members("UrlToFile", UrlToFile);
}

void AudioFilesDatabase::Describe(engine::JsonMembers& members) {
    members("Type", Type).ByName();
    members("AudioFiles", AudioFiles);
}

}
