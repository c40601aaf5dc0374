/*
 * Answers permission requests and keeps the answers in one record of the repository.
 * GetPushNotificationsPermission and SkipPermissions both end in UpdatePermissionsData, which
 * takes the record, changes one state and saves the result as a new object. The repository must
 * outlive the controller, which holds only a reference to it.
 */
#include "app/reminders/PermissionController.h"
#include "app/data/DataRepository.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

PermissionController::PermissionController(DataRepository& repository) : States(repository), repository(repository) {
    Instance = this;
}

PermissionController::~PermissionController() {
    // A newer controller may have taken Instance meanwhile, and its entry must stay.
    if (Instance == this) Instance = nullptr;
}

Task<PermissionState> PermissionController::GetPushNotificationsPermission() {
    OnPermissionsEvent.Raise("Push", AnalyticEventType::Request);
    // Stored before the wait for the focus, so the answer is on record even if the task is never
    // resumed.
    UpdatePermissionsData(PermissionType::PushNotifications, PermissionState::Granted);
    OnPermissionsEvent.Raise("Push", AnalyticEventType::Access);
    const auto focused = [] { return Engine::Current().Focused(); };
    if (!focused()) co_await FirstOf(*this, Until(focused), RealSeconds(5));
    co_return PermissionState::Granted;
}

Result<> PermissionController::SkipPermissions(const std::vector<std::string>& typeNames) {
    const auto types = PermissionHelper::ConvertStringArrayToPermissionTypeEnum(typeNames);
    if (!types) return Failure{types.Why()};
    for (const PermissionType type : *types) UpdatePermissionsData(type, PermissionState::Skipped);
    return {};
}

void PermissionController::UpdatePermissionsData(PermissionType type, PermissionState state) {
    DebugTarv::Log(DebugTag::Client,
                   Format("[PermissionController.UpdatePermissionsData] update type = {0} to state = {1}", type, state));
    const auto stored = repository.GetDataById<PermissionsData>(PermissionsData::ID);
    // A stored record is changed whole, whereas Fetch would narrow it to the supported types.
    // Fetch is called just when there is none, and then makes and stores one.
    const PermissionsData before = stored ? *stored : States.Fetch(PermissionHelper::GetSupportedPermissionTypes());
    repository.SaveDataById(PermissionsData::ID, std::make_shared<PermissionsData>(before.UpdateData(state, type)));
}

}
