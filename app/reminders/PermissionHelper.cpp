/*
 * Turns permission names into types, decides which states count as settled, and reads the stored
 * record of states. Fetch makes and saves that record when it is missing; GetPermissionStatesInfo
 * goes through Fetch, while GetPushNotificationPermissionState only looks. Both work on the one
 * record under PermissionsData::ID, the same one the controller updates.
 */
#include "app/reminders/PermissionHelper.h"
#include "app/data/DataRepository.h"
#include "common/collections/DictUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace common;

namespace app {

bool PermissionHelper::PermissionIsCollected(PermissionState state) {
    return state == PermissionState::Granted || state == PermissionState::Denied || state == PermissionState::Skipped;
}

std::optional<PermissionType> PermissionHelper::GetFirstNotRequestedPermissionType(const PermissionsData& data) {
    // The order is that of PermissionStates. A skipped type counts as settled, so it is passed
    // over.
    for (const auto& [type, state] : data.PermissionStates)
        if (!PermissionIsCollected(state)) return type;
    return std::nullopt;
}

Result<std::vector<PermissionType>>
PermissionHelper::ConvertStringArrayToPermissionTypeEnum(const std::vector<std::string>& names) {
    // Order and repeats of the names are kept. At the first unknown name the types gathered so far
    // are dropped.
    std::vector<PermissionType> types;
    for (const std::string& name : names) {
        const auto type = FromName<PermissionType>(name);
        if (!type) return Failure{"no permission is called '" + name + "'"};
        types.push_back(*type);
    }
    return types;
}

PermissionsData PermissionsStateFetcher::Fetch(const std::vector<PermissionType>& supportedTypes) const {
    // The narrowed copy is returned but not saved, so the stored record stays as it was.
    if (const auto stored = repository.GetDataById<PermissionsData>(PermissionsData::ID))
        return stored->UpdateDataBySupportedTypes(supportedTypes);
    const auto made = std::make_shared<PermissionsData>(GenerateNewPermissionsData(supportedTypes));
    repository.SaveDataById(PermissionsData::ID, made);
    return *made;
}

PermissionsData PermissionsStateFetcher::GenerateNewPermissionsData(const std::vector<PermissionType>& supportedTypes) {
    PermissionsData data;
    for (const PermissionType type : supportedTypes) {
        // Push is the one type with a source for its state. Another type is logged as an error and
        // gets no entry, not a default one.
        if (type == PermissionType::PushNotifications) data.PermissionStates[type] = GetPushNotificationPermission();
        else
            DebugTarv::LogErrorFormat(
                DebugTag::Client,
                "[PermissionsFetcher.GenerateNewPermissionsData] GetDatas not contains func to get data by key: {0}", type);
    }
    return data;
}

std::map<std::string, std::string> PermissionsStateFetcher::GetPermissionStatesInfo() const {
    std::map<std::string, std::string> info;
    // On an empty store this creates the record, after which GetPushNotificationPermissionState
    // answers Granted instead of NotRequested.
    for (const auto& [type, state] : Fetch(PermissionHelper::GetSupportedPermissionTypes()).PermissionStates)
        info[NameOf(type)] = NameOf(state);
    return info;
}

PermissionState PermissionsStateFetcher::GetPushNotificationPermissionState() const {
    const auto stored = repository.GetDataById<PermissionsData>(PermissionsData::ID);
    return stored ? DictUtils::SafeGet(stored->PermissionStates, PermissionType::PushNotifications)
                  : PermissionState::NotRequested;
}

PermissionState PermissionsStateFetcher::TryGetPermissionStateFromSave() {
    constexpr char key[] = "PermissionsRequested";
    if (!Preferences::HasKey(key)) return PermissionState::NotRequested;
    // Deleted once seen: the first call gives Denied, the next one NotRequested.
    Preferences::DeleteKey(key);
    return PermissionState::Denied;
}

}
