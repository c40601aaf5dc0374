// For calling a handler whose failure must not stop the caller: it is logged as a fault, and the caller goes on.
#pragma once
#include "engine/base/Log.h"

namespace engine {

template <class Call> void Guarded(std::string_view where, const Call& call) {
    try {
        call();
    } catch (...) {
        LogFailure(std::current_exception(), where);
    }
}

}
