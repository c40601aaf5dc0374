// The small rules about the device's permissions, and the stored record of their states. Main thread only.
#pragma once
#include "app/data/DataContainers.h"
#include "engine/base/Result.h"

namespace app {

class DataRepository;

namespace PermissionHelper {

inline std::vector<PermissionType> GetSupportedPermissionTypes() {
    return {PermissionType::PushNotifications};
}
// The user has answered, or the question was skipped.
bool PermissionIsCollected(PermissionState state);
std::optional<PermissionType> GetFirstNotRequestedPermissionType(const PermissionsData& data);
// Names match exactly; one that is unknown fails all.
engine::Result<std::vector<PermissionType>> ConvertStringArrayToPermissionTypeEnum(const std::vector<std::string>& names);

}

class PermissionsStateFetcher {
public:
    explicit PermissionsStateFetcher(DataRepository& repository) : repository(repository) {}

    // The stored record with only these types. If there is none, one is made and stored.
    PermissionsData Fetch(const std::vector<PermissionType>& supportedTypes) const;
    static PermissionsData GenerateNewPermissionsData(const std::vector<PermissionType>& supportedTypes);
    // For pages: "PushNotifications" is "Granted".
    std::map<std::string, std::string> GetPermissionStatesInfo() const;
    // As it is stored, and as the device has it.
    PermissionState GetPushNotificationPermissionState() const;
    static PermissionState GetPushNotificationPermission() { return PermissionState::Granted; }
    // An old version's note that it had asked, which is used up.
    static PermissionState TryGetPermissionStateFromSave();

private:
    DataRepository& repository;
};

}
