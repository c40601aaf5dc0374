#include "common/scene/TouchLock.h"
#include "engine/scene/Engine.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace common {

// Nobody looks up sooner, and what has stood for the longer time has been seen also by who taps on.
static constexpr double leastSeconds = 0.3, mostSeconds = 2;

static bool Among(const Object& touched, const TouchLock::Objects& objects) {
    return std::ranges::any_of(objects,
                               [&](const Ref<Object>& one) { return one && (one.Get() == &touched || touched.IsBelow(*one)); });
}

TouchLock::TouchLock(Scope& scope) : System(scope) {
    TouchRouter& router = Engine::Current().Get<TouchRouter>();
    router.SetGate(scope, [this](const Object& touched) { return Lets(touched); });
    router.pressing.Subscribe(*this, &TouchLock::OnPress);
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

void TouchLock::Settle(float seconds) {
    const double now = GetClock().unscaledTime;
    standsAt = std::max(standsAt, now + seconds); // of several, the last to stand counts
    seenFrom = std::min(standsAt, now + leastSeconds);
    heardFrom = standsAt + mostSeconds;
}

void TouchLock::OnPress(Touch& touch) {
    const double now = GetClock().unscaledTime;
    if (!touch.tapsOn && now >= seenFrom) heardFrom = standsAt;
    if (now >= heardFrom) return;
    const Object* touched = touch.touched.Get();
    touch.unseen |= touched && &touched->GetScope() == &GetScope() && !Among(*touched, spared) && !Among(*touched, toys);
}

}
