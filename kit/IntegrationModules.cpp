/*
 * Keeps the list of modules and tells them apart by address, so two modules of one type stay
 * distinct. A null is refused on entry, which spares whoever walks the list a check.
 */
#include "kit/IntegrationModules.h"
#include "engine/base/Strings.h"

namespace kit {

void IntegrationModules::Add(std::shared_ptr<IntegrationModule> module) {
    if (!module) throw common::ArgumentNullException("module");
    modules.push_back(std::move(module));
}

void IntegrationModules::Remove(const IntegrationModule& module) {
    // A module added twice loses both entries at once, and an absent one changes nothing.
    std::erase_if(modules, [&](const auto& one) { return one.get() == &module; });
}

bool IntegrationModules::Contains(const IntegrationModule& module) const {
    return std::ranges::any_of(modules, [&](const auto& one) { return one.get() == &module; });
}

void IntegrationModules::NotFound(const std::type_info& type) {
    throw common::ArgumentException(engine::Format("Module not found by the specified type: '{0}'.", engine::FullNameOf(type)));
}

}
