// For setters that do work only when the value is another one.
// Nothing uses them today.
#pragma once
#include <type_traits>

namespace app::SetPropertyUtility {

// Says whether it assigned. It serves colours, plain values and references alike.
template <class T> bool Set(T& current, const std::type_identity_t<T>& value) {
    if (current == value) return false;
    current = value;
    return true;
}

}
