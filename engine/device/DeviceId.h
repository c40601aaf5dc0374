// The id that tells this device from others.
#pragma once
#include <string>

namespace engine {

// For ids and keys. Not from the engine's chance, which repeats in tests and pictures.
std::string RandomHexDigits(std::size_t count);

class IUdidProvider {
public:
    virtual ~IUdidProvider() = default;
    virtual std::string UDID() const = 0;
};

// 32 hexadecimal digits, drawn once for a data folder, so that they tell nothing about the machine.
class DesktopUdidProvider : public IUdidProvider {
public:
    DesktopUdidProvider();
    std::string UDID() const override { return id; }

private:
    std::string id;
};

}
