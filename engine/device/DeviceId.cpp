#include "engine/device/DeviceId.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <random>

namespace engine {

namespace {

constexpr std::size_t idLength = 32;

// Not from the engine's chance, which repeats in tests and pictures.
std::string NewId() {
    constexpr std::string_view digits = "0123456789abcdef";
    std::random_device chance;
    std::string id;
    while (id.size() < idLength) id += digits[chance() % digits.size()];
    return id;
}

}

DesktopUdidProvider::DesktopUdidProvider() {
    const std::filesystem::path file = PrivateFolder() / "device-id";
    id = Trim(ReadFile(file).Or(""));
    if (!id.empty()) return;
    id = NewId();
    if (const Result<> written = WriteFile(file, id); !written)
        LogError("The device's id lasts for this run only: " + written.Why());
}

}
