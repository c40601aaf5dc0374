// The device id that analytics and pages are told. It is the same for the whole process; any thread may ask.
#pragma once
#include "engine/device/DeviceId.h"

namespace app::UdidProvider {

inline const std::string& UDID() {
    static const std::string id = engine::DesktopUdidProvider().UDID();
    return id;
}

}
