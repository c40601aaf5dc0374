/*
 * Makes changed copies of the permission record and ties the fields of each record to their JSON
 * names. One Describe serves both storing and loading, so these names are part of the stored
 * files: under a changed name, an old value is no longer found.
 */
#include "app/data/DataContainers.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace app {

PermissionsData::PermissionsData(std::map<PermissionType, PermissionState> permissionStates, bool pushPermissionChecked)
    : PermissionStates(std::move(permissionStates)), PushPermissionChecked(pushPermissionChecked) {}

PermissionsData PermissionsData::UpdateData(PermissionState state, PermissionType type) const {
    PermissionsData changed = *this;
    // Adds the type if the record lacks it, and otherwise replaces its state.
    changed.PermissionStates[type] = state;
    return changed;
}

// Looks each type up with find, because operator[] would add a missing one as NotRequested. The
// push flag is carried over.
PermissionsData PermissionsData::UpdateDataBySupportedTypes(const std::vector<PermissionType>& supportedTypes) const {
    PermissionsData reduced({}, PushPermissionChecked);
    for (const PermissionType type : supportedTypes)
        if (const auto entry = PermissionStates.find(type); entry != PermissionStates.end())
            reduced.PermissionStates.insert(*entry);
    return reduced;
}

PermissionsData PermissionsData::UpdatePushPermissionCheckedState(bool checked) const {
    return {PermissionStates, checked};
}

void PermissionsData::Describe(JsonMembers& members) {
    members("PermissionStates", PermissionStates);
    members("PushPermissionChecked", PushPermissionChecked);
}

void InCatalogUserData::Describe(JsonMembers& members) {
    members("SawCatalog", SawCatalog);
}

void ActivityBlockerData::Describe(JsonMembers& members) {
    members("Progress", Progress);
    members("TotalTime", TotalTime);
    members("Activities", Activities);
}

void TileCatalogData::Describe(JsonMembers& members) {
    members("Data", Data);
}

void WebGlGameData::Describe(JsonMembers& members) {
    // These names begin in lower case, unlike the fields and the other records.
    members("data", Data);
    members("dateSave", DateSave);
}

}
