#include "app/loop/DeveloperInfoSetting.h"
#include "app/data/RealmDatabase.h"
#include "app/device/UdidProvider.h"
#include "engine/base/Strings.h"

namespace app::DeveloperInfoSetting {

int RunCount() {
    return RealmDatabase::ReadInt(RunCountKey).value_or(0);
}

void IncrementRunCount(const Msgs& msgs) {
    const int count = RunCount() + 1;
    RealmDatabase::SaveInt(RunCountKey, count);
    msgs.runCountChanged(count);
}

void SaveDeviceId() {
    const std::string history = RealmDatabase::ReadString(DeviceIdKey);
    const std::vector<std::string> ids = engine::SplitNonEmpty(history, ";");
    if (ids.empty() || ids.back() != UdidProvider::UDID())
        RealmDatabase::SaveString(DeviceIdKey, history + UdidProvider::UDID() + ";");
}

}
