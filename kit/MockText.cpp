/*
 * Gives the mock's text from one of two sources: with a scope it reads the resource anew at each
 * call, otherwise it returns the stored text.
 */
#include "kit/MockText.h"
#include "common/Exception.h"
#include "engine/scene/Scope.h"

namespace kit {

MockText::MockText(engine::Scope& scope, std::string pathToMockResource) : scope(scope), path(std::move(pathToMockResource)) {
    // Tests the member, since the parameter has been moved from.
    if (path.empty()) throw common::ArgumentNullException("pathToMockResource");
}

std::optional<std::string> MockText::Find() const {
    return scope ? scope->resources.Text(path) : text;
}

std::string MockText::Get(const std::string& what) const {
    if (auto found = Find()) return *found;
    throw common::Exception("Mock " + what + " resource file not found at path " + path);
}

}
