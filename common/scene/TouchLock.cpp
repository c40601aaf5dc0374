#include "common/scene/TouchLock.h"
#include "engine/scene/Engine.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace common {

static bool Among(const Object& touched, const TouchLock::Objects& objects) {
    return std::ranges::any_of(objects,
                               [&](const Ref<Object>& one) { return one && (one.Get() == &touched || touched.IsBelow(*one)); });
}

TouchLock::TouchLock(Scope& scope) : System(scope) {
    Engine::Current().Get<TouchRouter>().SetGate(scope, [this](const Object& touched) { return Lets(touched); });
}

TouchLock::Token TouchLock::Take(Objects exceptions) {
    std::erase_if(tokens, [](const auto& token) { return token.expired(); });
    const auto token = std::make_shared<const Objects>(std::move(exceptions));
    tokens.push_back(token);
    return token;
}

bool TouchLock::Locked() const {
    return std::ranges::any_of(tokens, [](const auto& token) { return !token.expired(); });
}

bool TouchLock::Lets(const Object& touched) const {
    return Among(touched, spared) || std::ranges::all_of(tokens, [&](const auto& token) {
               const Token exceptions = token.lock();
               return !exceptions || Among(touched, *exceptions);
           });
}

}
