// The rules, for each kind of command, of what its answer leaves on the device and what can be answered without the server.
#pragma once
#include "app/backend/sending/IQueueProxyPersistentStorage.h"
#include "app/wire/UserModels.h"

namespace app {

class IBackendPersistentStorageImpl;
struct ComAppCreate;
struct ComUserUpdate;

class BackendPersistentStorage : public IQueueProxyPersistentStorage {
public:
    // The preference that tells when the server last answered with a success.
    static constexpr char LAST_SAVE_DATE_KEY[] = "BackendStorageLastSaveDate";

    explicit BackendPersistentStorage(IBackendPersistentStorageImpl& records) : records(records) {}

    // Whose user record answers; nobody's until then.
    void SetPuid(std::int64_t id) { puid = id; }

    bool IsInSavingBlackList(const IWebCommand& command) const override;
    LocalResponse LoadResponse(const IWebCommand& command) override;
    void SaveResponse(const IWebCommand& command) override;
    bool Weigh(IWebCommand& write, const IWebCommand& look) override;
    ICommandRecords& CommandRecords() override;

private:
    std::optional<UserInfoResponse> LoadUser() const;
    engine::Result<std::optional<UserInfoResponseV2>> LoadUserV2() const;
    void SaveUserV2(const std::optional<UserInfoResponseV2>& user) const;

    std::optional<UserInfoResponseV2> LoadOrMigrateUser() const;
    std::optional<UserInfoResponse> EditUser(const ComUserUpdate& edit) const;
    void SaveUpdatedUser(const ComUserUpdate& update) const;
    void SaveApp(const ComAppCreate& create) const;

    IBackendPersistentStorageImpl& records;
    std::int64_t puid = 0;
};

}
