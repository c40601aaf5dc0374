/*
 * Keeps two facts about the installation in the database, a run counter and a device history, and
 * leaves both alone when reading fails.
 */
#include "app/loop/DeveloperInfoSetting.h"
#include "app/data/RealmDatabase.h"
#include "app/device/UdidProvider.h"
#include "engine/base/Strings.h"

namespace app::DeveloperInfoSetting {

void IncrementRunCount(const Msgs& msgs) {
    // Two layers: a failed read ends here, while a missing value counts as 0, so the first run
    // stores 1.
    const auto before = RealmDatabase::ReadInt(RunCountKey);
    if (!before) return;
    const int count = before->value_or(0) + 1;
    RealmDatabase::SaveInt(RunCountKey, count);
    msgs.runCountChanged(count);
}

void SaveDeviceId() {
    const engine::Result<std::string> history = RealmDatabase::ReadString(DeviceIdKey);
    if (!history) return;
    // With "a;b;" stored, device b changes nothing, while device a makes it "a;b;a;": a return to
    // an earlier device is recorded again.
    const std::vector<std::string> ids = engine::SplitNonEmpty(*history, ";");
    if (ids.empty() || ids.back() != UdidProvider::UDID())
        RealmDatabase::SaveString(DeviceIdKey, *history + UdidProvider::UDID() + ";");
}

}
