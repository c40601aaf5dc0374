/*
 * Reads a channel from a JSON list and the clips it names, and finds clips by id. Entries gather
 * in soundBase, where an id may occur twice, and Initialize copies them to sounds, which
 * GetClipById searches. An edit made after Initialize therefore does not change what a lookup
 * already finds.
 */
#include "app/sound/databases/ChannelDatabase.h"
#include "engine/base/Log.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace app {

namespace {

struct StoredSound {
    std::string id, clip;

    void Describe(JsonMembers& members) {
        members("Id", id).Required();
        members("Clip", clip).Required();
    }
};

struct StoredChannel {
    AudioChannelType type{};
    std::vector<StoredSound> sounds;

    void Describe(JsonMembers& members) {
        members("Type", type).Required();
        // Not required, unlike the type: a channel may come without sounds.
        members("Sounds", sounds);
    }
};

// Past the resources' own store, which would keep the clip after its database is gone.
Result<AudioClip> ReadClip(const Resources& resources, const std::string& path) {
    const auto file = AudioClip::FindFile(resources, path);
    if (!file) return Failure{"there is no sound '" + path + "'"};
    return AudioClip::FromFile(*file);
}

}

std::shared_ptr<ChannelDatabase> ChannelDatabase::Load(const Resources& resources, const std::string& path) {
    const auto text = resources.Text(path);
    // A missing file is not logged here, while one that cannot be parsed is.
    if (!text) return nullptr;
    const auto report = [&](const std::string& why) { LogError(Format("[ChannelDatabase.Load] {0}: {1}", path, why)); };
    const auto stored = FromJsonText<StoredChannel>(*text);
    if (!stored) {
        report(stored.Why());
        return nullptr;
    }
    auto channel = std::make_shared<ChannelDatabase>(stored->type);
    for (const StoredSound& sound : stored->sounds) {
        const Result<AudioClip> clip = ReadClip(resources, sound.clip);
        if (!clip) report(clip.Why());
        // The id is kept with an empty clip, so a lookup gives silence instead of a failure, and
        // the other sounds still load.
        channel->AddClip(sound.id, clip.Or({}));
    }
    return channel;
}

void ChannelDatabase::Initialize() {
    // An id that is already known keeps its clip. Another call after edits adds new ids, but
    // neither replaces nor removes old ones.
    for (const AudioData& entry : soundBase) sounds.emplace(entry.Id, entry.Clip);
}

Result<AudioClip> ChannelDatabase::GetClipById(const std::string& id) {
    // An empty id fails even if an entry carries one.
    if (id.empty() || !sounds.contains(id)) return NoClipInDatabase(id, audioType);
    return sounds.at(id);
}

bool ChannelDatabase::TryAddClip(const std::string& clipId, AudioClip clip) {
    // AddClip makes no such check and may leave two entries with one id.
    if (Entry(clipId) != soundBase.end()) return false;
    AddClip(clipId, std::move(clip));
    return true;
}

void ChannelDatabase::ChangeClipId(const std::string& oldClipId, std::string newClipId) {
    // Changes the first entry with the old id, and does not check whether the new one is taken. If
    // it is, the earlier entry wins in Initialize.
    if (const auto entry = Entry(oldClipId); entry != soundBase.end()) entry->Id = std::move(newClipId);
}

void ChannelDatabase::ChangeClipById(const std::string& clipId, AudioClip newClip) {
    if (const auto entry = Entry(clipId); entry != soundBase.end()) entry->Clip = std::move(newClip);
}

void ChannelDatabase::RemoveClip(const std::string& clipId) {
    // With two entries of one id, the second takes the place of the first.
    if (const auto entry = Entry(clipId); entry != soundBase.end()) soundBase.erase(entry);
}

// The iterator holds until soundBase next grows or shrinks, so callers use it at once.
std::vector<AudioData>::iterator ChannelDatabase::Entry(const std::string& clipId) {
    return std::ranges::find(soundBase, clipId, &AudioData::Id);
}

}
