// The components that scene files may name. Each room lists its own in one function: `components.Add<GameLoop, MatchCell>()`.
#pragma once
#include "engine/scene/Object.h"
#include <map>

namespace engine {

class Components {
public:
    // Adding one again does nothing; adding another of the same name is a fault.
    template <class... T> void Add() {
        static_assert((std::is_default_constructible_v<T> && ...), "a file can only make what needs no arguments");
        (Add(ComponentTypeOf<T>()), ...);
    }
    const ComponentType* Find(const std::string& fullName) const {
        const auto at = types.find(fullName);
        return at == types.end() ? nullptr : at->second;
    }

private:
    void Add(const ComponentType& type);

    std::map<std::string, const ComponentType*> types;
};

}
