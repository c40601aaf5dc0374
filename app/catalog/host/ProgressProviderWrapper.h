// The app's progress store, for one account: what is loaded through it is never saved for another child.
#pragma once
#include "app/data/RealmDatabase.h"
#include "app/hosting/WebGlGameDataSaver.h"
#include "common/services/IProgressProviderWrapper.h"

namespace app {

class ProgressProviderWrapper : public engine::Owner, public common::IProgressProviderWrapper {
public:
    ProgressProviderWrapper(WebGlGameDataSaver& saver, std::int64_t accountId) : saver(saver), accountId(accountId) {}

    engine::Task<std::optional<std::string>> LoadProgress(std::string itemId) override {
        const LoadedProgress loaded = co_await saver.LoadProgress(accountId, itemId);
        // Empty progress counts as known only if the server answered: then the game has nothing
        // saved, and the caller gets an empty string. Without an answer it gets none. Progress
        // that was found is returned either way.
        if (loaded.progress.empty() && !loaded.serverAnswered) co_return std::nullopt;
        co_return loaded.progress;
    }
    std::optional<std::string> StoredProgress(const std::string& itemId) const override {
        // Looks at the local record alone, without waiting for the server. A failed read, a
        // missing record and a record without data all give none.
        const auto save = RealmDatabase::ReadWebGlGameData(WebGlGameDataSaver::LocalGameId(accountId, itemId)).Or(std::nullopt);
        return save ? save->data : std::nullopt;
    }
    void SaveProgress(const std::string& itemId, const std::string& progress) override {
        saver.SaveProgress(accountId, itemId, progress);
    }

private:
    // Held by reference, so the saver must outlive this object.
    WebGlGameDataSaver& saver;
    const std::int64_t accountId;
};

}
