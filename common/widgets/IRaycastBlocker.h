// Knows whether anything covers the screen. Games ask `Any` before they answer a press; what covers them stays touchable.
#pragma once
#include <typeinfo>

namespace common {

class IRaycastBlocker {
public:
    // Every registration needs an unregistration of its own under the same type.
    template <class T> static void RegisterBlocker() { Register(typeid(T)); }
    template <class T> static void UnregisterBlocker() { Unregister(typeid(T)); }
    static bool Any();

private:
    static void Register(const std::type_info& type);
    static void Unregister(const std::type_info& type);
};

}
