// Fetches one audio bundle: a ZIP archive with a channel database (a .json file at its top) and the clips that it names.
// Nothing that the app runs uses it today.
#pragma once
#include "app/records/FileConfig.h"
#include "app/sound/databases/IAudioDatabase.h"

namespace app {

class ContentStore;

NAMED_ENUM(LoadingState, None, Success, Fail, InProgress);

class AudioDownloadTask : public engine::Owner {
public:
    AudioDownloadTask(ContentStore& content, std::optional<FileConfig> config) : content(content), config(std::move(config)) {}
    ~AudioDownloadTask() { EndAll(); }

    LoadingState State() const { return state; }
    // After a success.
    std::shared_ptr<IChannelDatabase> Database() const { return database; }

    // Over when the state is Success or Fail. It may be started again.
    engine::Task<> Start();

private:
    engine::Task<std::shared_ptr<IChannelDatabase>> Fetch();

    ContentStore& content;
    std::optional<FileConfig> config;
    LoadingState state = LoadingState::None;
    std::shared_ptr<IChannelDatabase> database;
};

}
