// The records that the data repository keeps, each in a JSON file of its own.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Names.h"
#include <map>

namespace engine {
class JsonMembers;
}

namespace app {

struct DataContainer {
    virtual ~DataContainer() = default;
    virtual void Describe(engine::JsonMembers& members) = 0;
};

NAMED_ENUM(PermissionType, PushNotifications = 2);
NAMED_ENUM(PermissionState, NotRequested, ProbablyGranted, ProbablyDenied, Granted, Denied, Skipped);

// A change gives a new record and leaves this one as it is.
struct PermissionsData : DataContainer {
    static constexpr char ID[] = "PermissionsData";

    PermissionsData() = default;
    PermissionsData(std::map<PermissionType, PermissionState> permissionStates, bool pushPermissionChecked);

    [[nodiscard]] PermissionsData UpdateData(PermissionState state, PermissionType type) const;
    // Drops the entries of all other types, and adds none.
    [[nodiscard]] PermissionsData UpdateDataBySupportedTypes(const std::vector<PermissionType>& supportedTypes) const;
    [[nodiscard]] PermissionsData UpdatePushPermissionCheckedState(bool checked) const;

    std::map<PermissionType, PermissionState> PermissionStates;
    bool PushPermissionChecked = false;
    void Describe(engine::JsonMembers& members) override;
};

struct InCatalogUserData : DataContainer {
    static constexpr char ID[] = "SawCatalog";

    bool SawCatalog = false;
    void Describe(engine::JsonMembers& members) override;
};

struct ActivityBlockerData : DataContainer {
    float Progress = 0, TotalTime = 0;
    std::vector<std::string> Activities;
    void Describe(engine::JsonMembers& members) override;
};

struct TileCatalogData : DataContainer {
    std::optional<std::string> Data;
    void Describe(engine::JsonMembers& members) override;
};

struct WebGlGameData : DataContainer {
    std::optional<std::string> Data;
    engine::DateTime DateSave;
    void Describe(engine::JsonMembers& members) override;
};

}
