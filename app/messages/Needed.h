// A page may ask at any time, also for what start-up has not made yet. Both of these throw, and so end that one request.
#pragma once
#include "common/Exception.h"
#include "engine/base/Names.h"
#include "engine/base/Result.h"

namespace app {

// Of a pointer or a Ref.
template <class Holder> auto& Needed(const Holder& service) {
    if (!service) throw common::InvalidOperationException(engine::NameOf(typeid(decltype(*service))) + " has not started");
    return *service;
}

template <class T> T Require(engine::Result<T> result) {
    if (!result) throw common::ArgumentException(result.Why());
    if constexpr (!std::is_void_v<T>) return std::move(*result);
}

}
