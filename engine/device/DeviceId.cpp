/*
 * Reads the device's id from a file in the private folder, or draws one and tries to store it
 * there.
 */
#include "engine/device/DeviceId.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <random>

namespace engine {

// The range of random_device is a multiple of 16, so the remainder favours no digit.
std::string RandomHexDigits(std::size_t count) {
    std::random_device chance;
    std::string digits;
    while (digits.size() < count) digits += "0123456789abcdef"[chance() % 16];
    return digits;
}

DesktopUdidProvider::DesktopUdidProvider() {
    const std::filesystem::path file = PrivateFolder() / "device-id";
    const Result<std::string> stored = ReadFile(file);
    // A failed read and a blank file both come out empty here, and both lead to a new id.
    id = Trim(stored.Or(""));
    if (!id.empty()) return;
    id = RandomHexDigits(32);
    std::error_code error;
    if (!stored && std::filesystem::exists(file, error)) return; // the next run may be able to read it
    if (const Result<> written = WriteFile(file, id); !written)
        LogError("The device's id lasts for this run only: " + written.Why());
}

}
