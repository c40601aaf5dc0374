// Where a mock client takes its JSON from: a resource of the game, read when it is needed, or a text.
#pragma once
#include "engine/flow/Ref.h"
#include <optional>
#include <string>

namespace engine {
class Scope;
}

namespace kit {

class MockText {
public:
    MockText(engine::Scope& scope, std::string pathToMockResource);
    // For a record, give its ToJsonText.
    explicit MockText(std::string text) : text(std::move(text)) {}

    std::optional<std::string> Find() const;
    // Throws, and says what the missing resource was for.
    std::string Get(const std::string& what) const;

private:
    engine::Ref<engine::Scope> scope;
    std::string path;
    std::optional<std::string> text;
};

}
