/*
 * Checks what the two in-memory databases answer for packaged, wrong and merged channels, and how
 * edits to a single channel show after Initialize. Clips are told apart by name or by length, and
 * the log tells whether a list was repaired or a clip could not be read. The helper Channel builds
 * channels from test tones and leaves them uninitialised, as the databases do that themselves.
 */
#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/config/ResourcesUtils.h"
#include "app/records/AppSettings.h"
#include "app/sound/bundles/AudioDataLoader.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "engine/base/TestLog.h"
#include "engine/sound/TestSounds.h"

using namespace engine;
using namespace app;
using enum AudioChannelType;

namespace {

std::shared_ptr<ChannelDatabase> Channel(AudioChannelType type, const std::string& clipName,
                                         std::vector<std::string> ids = {"x"}) {
    const auto channel = std::make_shared<ChannelDatabase>(type);
    for (const std::string& id : ids) channel->AddClip(id, TestTone(clipName, 0.1f));
    return channel;
}

// An id that is not found counts as an empty clip, so one check for a length above 0 covers a
// missing clip and a silent one.
float LengthOf(const IAudioDatabase& database, AudioChannelType type, const std::string& id) {
    return database.GetClipById(type, id).Or({}).Length();
}

TEST(ResourceAudioDatabase, HasTheStartUpClipsWithAVoiceForEachLanguage) {
    TestLog log;
    std::set<float> lengths;
    for (const Language language : {Language::Rus, Language::Eng}) {
        const ResourceAudioDatabase database(ResourcesUtils::Packaged(), NameOf(language));
        for (const auto& list : {AppSettings::GetPreloadingClipsData(language), AppSettings::GetCommonPreloadingClipsData()})
            for (const AudioClipData& clip : list) EXPECT_GT(LengthOf(database, clip.ChanelType, clip.Id), 0) << clip.Id;
        lengths.insert(LengthOf(database, Voice, "need_internet_message"));
    }
    // The same message has a different length in each language, which shows that each brought its
    // own voice.
    EXPECT_EQ(lengths.size(), 2u);
    EXPECT_EQ(log.Logged("[ChannelDatabase.Load]"), 0);

    // No channel loads from a folder that is not there, so the failure names the type and not the
    // clip.
    const ResourceAudioDatabase nowhere(ResourcesUtils::Packaged(), "Rus", "Nowhere");
    EXPECT_EQ(nowhere.GetClipById(FX, "click").Why(), "Don't have type -=FX=- in database");
}

TEST(ExternalAudioDatabase, TakesTheDevelopersChannels) {
    TestLog log;
    ChannelList loaded;
    // The loader calls back before Load returns, so the list is filled by the next line.
    LocalAudioDataLoaderFromResources(ResourcesUtils::Packaged()).Load([&](const ChannelList& list, bool) { loaded = list; });
    EXPECT_GT(LengthOf(ExternalAudioDatabase(loaded), Music, "lol"), 0);
    // A channel that failed to load would be a null entry and cause this line.
    EXPECT_EQ(log.Logged("wrong Channel List"), 0);
}

TEST(ExternalAudioDatabase, RepairsAWrongList) {
    TestLog log;
    // Wrong in three ways: a null, a second FX, and a type that is not among the four.
    const ExternalAudioDatabase database({Channel(FX, "first"), nullptr, Channel(FX, "second"), Channel(Default, "none")});
    EXPECT_EQ(log.Logged("For Init Audio System uses wrong Channel List"), 1);
    EXPECT_EQ(database.GetClipById(FX, "x")->Name(), "first");
    // The lookup succeeds and its clip is empty: Ambient was filled in with silence. Default was
    // dropped, so the next lookup itself fails.
    EXPECT_FALSE(*database.GetClipById(Ambient, "x"));
    EXPECT_FALSE(database.GetClipById(Default, "x"));
}

TEST(ExternalAudioDatabase, TakesOnlyNewIdsFromAModule) {
    TestLog log;
    // One channel is too few, so the list is repaired, and the database knows the other three
    // types as silent ones.
    ExternalAudioDatabase database({Channel(FX, "own")});
    // Four different types pass unrepaired, so Default stays in the module and meets a database
    // without it. That gives the one log line, and the ids of FX are still taken over.
    database.AddSoundsOfModule(
        ExternalAudioDatabase({Channel(FX, "module", {"x", "y"}), Channel(Voice, ""), Channel(Music, ""), Channel(Default, "")}));
    EXPECT_EQ(database.GetClipById(FX, "x")->Name(), "own");
    EXPECT_EQ(database.GetClipById(FX, "y")->Name(), "module");
    EXPECT_EQ(log.Logged("[ChannelsAudioDatabase.AddSoundsOfModule] _audioDatabase not contain Default"), 1);
}

// Follows four entries through a rename, a change and a removal, all before Initialize.
TEST(ChannelDatabase, KnowsTheFirstEntryOfEachIdAfterItsChanges) {
    const auto channel = Channel(FX, "old", {"kept", "renamed", "changed", "removed"});
    EXPECT_FALSE(channel->TryAddClip("kept", {}));
    // Leaves a second "kept" with an empty clip. The first wins in Initialize, so the result still
    // says "kept:old".
    channel->AddClip("kept", {});
    channel->ChangeClipId("renamed", "other");
    channel->ChangeClipById("changed", TestTone("new", 0.1f));
    channel->RemoveClip("removed");
    channel->Initialize();
    std::string all;
    for (const auto& [id, clip] : channel->Sounds()) all += id + ":" + clip.Name() + " ";
    EXPECT_EQ(all, "changed:new kept:old other:old ");
}

}
