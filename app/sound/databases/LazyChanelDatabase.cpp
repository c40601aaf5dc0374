/*
 * Leads from an id to a clip in memory: the id gives an address, the address a URL and a cache
 * file, and the clip read from that file goes into loadedSounds. GetClipById answers from memory
 * and starts this path in the background on a miss, while PrepareSound lets a caller wait for it.
 * Addresses are added but not removed, so an id that was found before a wait is still known after
 * it.
 */
#include "app/sound/databases/LazyChanelDatabase.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

void Warn(const std::string& message) {
    DebugTarv::LogWarning(DebugTag::Client, message);
}

}

LazyChanelDatabase::LazyChanelDatabase(ContentStore& content, const AudioFilesDatabase& files)
    : content(content), media(content.client), audioType(files.Type) {
    AddSoundsOfModule(files);
}

// An unknown id also gives an empty clip and no failure; the warning comes from PrepareSound.
Result<AudioClip> LazyChanelDatabase::GetClipById(const std::string& id) {
    if (loadedSounds.contains(id)) return loadedSounds.at(id);
    DebugTarv::Log(DebugTag::Client, "Дозагружаем звук! id = " + id);
    PrepareInBackground(id);
    return AudioClip();
}

// Nobody waits for this task, so a failure has to be logged here. The id is taken by value because
// the caller's string may be gone before the load ends.
Task<> LazyChanelDatabase::PrepareInBackground(std::string id) {
    const Result<> prepared = co_await PrepareSound(id);
    if (!prepared) Warn(Format("[LazyChanelDatabase.PrepareSound] {0}: {1}", id, prepared.Why()));
}

Task<Result<>> LazyChanelDatabase::PrepareSound(std::string clipDataId) {
    if (clipDataId.empty() || loadedSounds.contains(clipDataId)) co_return {};
    // Must come before the load, which looks the address up with at(). An unknown id counts as
    // success, so one bad entry does not end the preparation of a whole list.
    if (!addresses.contains(clipDataId)) {
        Warn(NoClipInDatabase(clipDataId, audioType).why);
        co_return {};
    }
    const Result<std::string> url = GetUrl(clipDataId);
    if (!url) co_return Failure{url.Why()};
    const AudioClip clip = co_await LoadClipById(clipDataId, *url);
    // Another request for the same id may have finished during the wait; emplace then keeps the
    // clip that came first.
    if (clip) loadedSounds.emplace(clipDataId, clip);
    else Warn("[LazyChanelDatabase.PrepareSound] loaded sound with key " + clipDataId + " is null");
    co_return {};
}

// Every failure is logged here and becomes an empty clip. The id must be a known one.
Task<AudioClip> LazyChanelDatabase::LoadClipById(std::string id, std::string url) {
    const auto file = CacheFileOf(id, url);
    // This failure stands when there is no cache path, so one branch below handles that case and a
    // failed download alike.
    Result<> cached = Failure{"'" + addresses.at(id) + "' has no place in the cache"};
    if (file) cached = co_await content.downloader.DownloadAndCache(url, *file);
    if (!cached) {
        DebugTarv::Log(DebugTag::Client,
                       "[LazyChanelDatabase.GetClipById] не могу дать звук по ключу: " + id + ". " + cached.Why());
        co_return AudioClip();
    }
    const AudioClip clip = co_await media.GetAudioClipAsync(Url::OfFile(*file).ToString());
    if (clip) co_return clip;
    DebugTarv::LogError(DebugTag::Client, "clip name is null or empty string from path:" + file->string());
    SystemUtils::TryDeleteFile(*file); // or the clip would stay silent in every later run
    co_return clip;
}

// A custom scheme names the folder, so that packaged copies are found whatever host stands behind it. A variable names none.
std::optional<std::filesystem::path> LazyChanelDatabase::CacheFileOf(const std::string& id, const std::string& url) const {
    const std::string& address = addresses.at(id);
    const auto path = ProtocolUrlResolver::UrlToPath(address.starts_with('$') ? url : address);
    // Without a path LoadClipById gives up on the clip, and FileToLoad leaves it out of the batch.
    if (IsNullOrEmpty(path)) return std::nullopt;
    return FileBelow(content.downloader.CacheRoot, *path);
}

// Does not look whether the file exists; the reader finds that out. Unknown ids are turned away
// first, which spares GetUrl's warning and the at() in CacheFileOf. An address that cannot be
// resolved gives none without a log, as PrepareSound reports it.
std::optional<std::filesystem::path> LazyChanelDatabase::FileToLoad(const std::string& clipDataId) const {
    if (loadedSounds.contains(clipDataId) || !addresses.contains(clipDataId)) return std::nullopt;
    const Result<std::string> url = GetUrl(clipDataId);
    return url ? CacheFileOf(clipDataId, *url) : std::nullopt;
}

Result<std::string> LazyChanelDatabase::GetUrl(const std::string& clipDataId) const {
    if (addresses.contains(clipDataId)) return UrlProtocols::ResolveUrl(addresses.at(clipDataId));
    Warn("[ChannelDatabase.GetClipById] fileData == null! id = " + clipDataId);
    return std::string();
}

void LazyChanelDatabase::PreloadClips(const std::vector<SoundWrapper>& clips) {
    for (const SoundWrapper& clip : clips) loadedSounds.emplace(clip.Key, clip.Item);
}

// If an id comes with address x and later with y, x holds, even within one description.
void LazyChanelDatabase::AddSoundsOfModule(const AudioFilesDatabase& files) {
    for (const AudioFileData& file : files.AudioFiles) addresses.emplace(file.ClipId, file.UrlToFile);
}

// The address stays known, so a later request loads the clip again.
void LazyChanelDatabase::ReleaseSounds(const std::string& clipDataId) {
    if (!loadedSounds.erase(clipDataId))
        Warn("[LazyChanelDatabase.ReleaseSounds] loaded sounds not contain sound with key: " + clipDataId);
}

void LazyChanelDatabase::TakeSnapshot() {
    // Replaces an older snapshot with an empty set. Only ids are noted, so the snapshot keeps no
    // clip alive.
    snapshot.emplace();
    for (const auto& [id, clip] : loadedSounds) snapshot->insert(id);
}

// With a snapshot of a and b, and a and c in memory, c goes, a stays and b is not brought back.
// The snapshot remains for another clearing; if none was taken, nothing goes.
void LazyChanelDatabase::ClearBeforeLastSnapshot() {
    if (snapshot) std::erase_if(loadedSounds, [this](const auto& sound) { return !snapshot->contains(sound.first); });
    else Warn(Format("[LazyChanelDatabase.ClearBeforeLastSnapshot] chanel: [{0}] last snapshot is null!", audioType));
}

}
