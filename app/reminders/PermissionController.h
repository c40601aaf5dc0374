// Answers a page that wants the push permission asked for, or skipped. Main thread only.
#pragma once
#include "app/reminders/PermissionHelper.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

class PermissionController : public engine::Owner {
public:
    // The numbers go out with analytics events.
    enum class AnalyticEventType { Request, Access, Denied };

    static inline PermissionController* Instance = nullptr;

    explicit PermissionController(DataRepository& repository);
    ~PermissionController();

    engine::Event<const std::string&, AnalyticEventType> OnPermissionsEvent;
    const PermissionsStateFetcher States;

    // Always granted. The answer comes when the app has the focus, which a dialog may have taken; after 5 s at the latest.
    engine::Task<PermissionState> GetPushNotificationsPermission();
    // With a name that is unknown, nothing is written.
    engine::Result<> SkipPermissions(const std::vector<std::string>& typeNames);
    void UpdatePermissionsData(PermissionType type, PermissionState state);

private:
    DataRepository& repository;
};

}
