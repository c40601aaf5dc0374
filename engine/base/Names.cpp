#include "engine/base/Names.h"
#include <cstdlib>
#include <cxxabi.h>
#include <sstream>

namespace engine {

EnumNames::EnumNames(std::string_view declaration) {
    std::istringstream all{std::string(declaration)};
    int next = 0;
    for (std::string one; std::getline(all, one, ',');) {
        const auto equals = one.find('=');
        if (equals != std::string::npos) next = std::stoi(one.substr(equals + 1), nullptr, 0);
        std::string name;
        if (std::istringstream(one.substr(0, equals)) >> name) members.push_back({name, next++});
    }
}

std::string EnumNames::Name(int value) const {
    for (const Member& member : members)
        if (member.value == value) return member.name;
    return std::to_string(value);
}

std::optional<int> EnumNames::Value(std::string_view name) const {
    for (const Member& member : members)
        if (member.name == name) return member.value;
    return std::nullopt;
}

std::string FullNameOf(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : type.name();
    std::free(readable);
    // Files name a type of an unnamed namespace as if it stood in the one around it.
    const std::string unnamed = "(anonymous namespace)::";
    for (std::size_t at; (at = name.find(unnamed)) != std::string::npos;) name.erase(at, unnamed.size());
    return name;
}

std::string NameOf(const std::type_info& type) {
    const std::string name = FullNameOf(type);
    const auto colon = name.rfind(':', name.find('<'));
    return colon == std::string::npos ? name : name.substr(colon + 1);
}

}
