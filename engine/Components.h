// The components that scene files may name. Each room lists its own in one function: `components.Add<GameLoop, MatchCell>()`.
#pragma once
#include "engine/Object.h"
#include <map>

namespace engine {

class Components {
public:
    template <class... T> void Add() {
        static_assert((std::is_default_constructible_v<T> && ...), "a file can only make what needs no arguments");
        (types.emplace(FullNameOf(typeid(T)), &ComponentTypeOf<T>()), ...);
    }
    const ComponentType* Find(const std::string& fullName) const {
        const auto at = types.find(fullName);
        return at == types.end() ? nullptr : at->second;
    }

private:
    std::map<std::string, const ComponentType*> types;
};

// The engine's own, which every file may name.
void AddEngineComponents(Components& components);

}
