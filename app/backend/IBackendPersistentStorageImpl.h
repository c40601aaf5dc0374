// Where the back-end client's records lie. Every operation is over when it returns. A Result tells a failed read from a missing
// record, so that nobody writes over what only could not be read.
#pragma once
#include "app/backend/sending/IQueueProxyPersistentStorage.h"
#include "app/wire/AppModels.h"
#include "app/wire/UserModels.h"
#include "app/wire/views/LomiraViews.h"
#include "app/wire/views/PindleViews.h"

namespace app {

class IBackendPersistentStorageImpl : public ICommandRecords {
public:
    virtual std::optional<UserInfoResponse> LoadUser(std::int64_t puid) = 0;
    virtual engine::Result<std::optional<UserInfoResponseV2>> LoadUserV2(std::int64_t puid) = 0;
    virtual void SaveUserV2(std::int64_t puid, const UserInfoResponseV2& user) = 0;
    virtual bool SaveGameData(std::int64_t userId, const std::string& gameId, const std::optional<std::string>& gameData,
                              engine::DateTime savedAt) = 0;
    virtual engine::Result<std::optional<GameProgressResponse>> LoadGameData(std::int64_t userId, const std::string& gameId) = 0;
    virtual void SaveVersionSupported(const std::string& version, bool supported) = 0;
    virtual std::optional<bool> LoadVersionSupported(const std::string& version) = 0;
    virtual void SaveAbTest(const std::string& abTest) = 0;
    virtual std::optional<std::string> LoadAbTest() = 0;
    virtual void SaveLintaroCatalog(const std::string& catalog) = 0;
    virtual std::optional<std::string> LoadLintaroCatalog() = 0;

    // For the sibling apps.
    virtual std::optional<views::LomiraReadProgressResponse> LoadLomiraProgress(const std::string& userId) = 0;
    virtual void SaveLomiraProgress(const std::string& userId, const views::LomiraReadProgressResponse& progress) = 0;
    virtual std::optional<views::LomiraCatalogResponseView> LoadLomiraCatalog() = 0;
    virtual void SaveLomiraCatalog(const views::LomiraCatalogResponseView& catalog) = 0;
    virtual std::optional<views::PindleCatalogResponseView> LoadPindleCatalog() = 0;
    virtual void SavePindleCatalog(const views::PindleCatalogResponseView& catalog) = 0;
};

}
