// The devices on which a parent's account is in use.
// No request of today's app uses them.
#pragma once
#include "app/wire/BaseResponse.h"

namespace app {

struct DeviceInfo {
    int UserId = 0;
    std::optional<std::string> DeviceId, Model, LastSession;

    void Describe(engine::JsonMembers& members) {
        members("user_id", UserId);
        members("device_id", DeviceId);
        members("model", Model);
        members("last_session", LastSession);
    }
};

struct MiroskDevicesResponse : BaseResponse {
    int MaxDevicesCount = 0;
    std::vector<DeviceInfo> Devices;
    std::optional<std::string> Error; // this answer has a plain text in place of the envelope's error

    void Describe(engine::JsonMembers& members) {
        members("max_device_count", MaxDevicesCount);
        members("devices", Devices);
        members("Error", Error);
        members("Messages", Messages);
    }
};

}
