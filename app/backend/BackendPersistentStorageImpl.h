// The back-end client's records in the local database. The sibling apps' records have no place there.
#pragma once
#include "app/backend/IBackendPersistentStorageImpl.h"

namespace app {

// Each database call goes through static functions of RealmDatabase, so two objects of this class
// would see the same records.
class BackendPersistentStorageImpl : public IBackendPersistentStorageImpl {
public:
    // The owner's id is stored under this key as decimal text, such as "7". A changed key would
    // leave the owner of an already stored queue unknown.
    static constexpr char QUEUE_OWNER_KEY[] = "commandQueueOwner";

    std::optional<UserInfoResponse> LoadUser(std::int64_t puid) override;
    // A Failure means that the record could not be read; an empty optional means that there is no
    // usable user.
    engine::Result<std::optional<UserInfoResponseV2>> LoadUserV2(std::int64_t puid) override;
    void SaveUserV2(std::int64_t puid, const UserInfoResponseV2& user) override;
    bool SaveGameData(std::int64_t userId, const std::string& gameId, const std::optional<std::string>& gameData,
                      engine::DateTime savedAt) override;
    // Keeps the same difference as LoadUserV2: a failed read is not an absent save.
    engine::Result<std::optional<GameProgressResponse>> LoadGameData(std::int64_t userId, const std::string& gameId) override;
    void SaveVersionSupported(const std::string& version, bool supported) override;
    std::optional<bool> LoadVersionSupported(const std::string& version) override;
    void SaveAbTest(const std::string& abTest) override;
    std::optional<std::string> LoadAbTest() override;
    void SaveLintaroCatalog(const std::string& catalog) override;
    std::optional<std::string> LoadLintaroCatalog() override;

    // Keeps the order in which the database lists the records. A failed read must not pass for an
    // empty queue, or waiting commands would seem to be gone.
    engine::Result<std::vector<Record>> LoadCommands(const std::string& queueId) override;
    std::optional<std::int64_t> AddCommand(const std::string& queueId, const std::string& text) override;
    bool ChangeCommand(std::int64_t id, const std::string& text) override;
    bool RemoveCommands(const std::vector<std::int64_t>& ids) override;
    // Gives 0 when the stored text is no number.
    engine::Result<std::int64_t> LoadQueueOwner() override;

    // These four throw.
    std::optional<views::LomiraReadProgressResponse> LoadLomiraProgress(const std::string& userId) override;
    void SaveLomiraProgress(const std::string& userId, const views::LomiraReadProgressResponse& progress) override;
    std::optional<views::LomiraCatalogResponseView> LoadLomiraCatalog() override;
    void SaveLomiraCatalog(const views::LomiraCatalogResponseView& catalog) override;
    // These two only log.
    std::optional<views::PindleCatalogResponseView> LoadPindleCatalog() override;
    void SavePindleCatalog(const views::PindleCatalogResponseView& catalog) override;
};

}
