// How long a start waits for servers: a few seconds for a step, and a few more for all of them. What is under way then goes on
// behind the catalog, and the step goes by what the device has.
#pragma once
#include "engine/flow/Clock.h"

namespace app {

class NetworkPatience : public engine::Owner {
public:
    static constexpr double stepSeconds = 3, startSeconds = 4.5;
    static constexpr double leastSeconds = 0.5; // for what the device itself can answer

    void StartBegins() { spent = std::make_shared<double>(0); }
    double Left() const { return std::clamp(startSeconds - *spent, 0., stepSeconds); }
    // Whether the work was done in time.
    engine::Task<bool> Await(engine::Task<> work) {
        if (!work.Done()) co_await Count(engine::FirstOf(*this, work, engine::RealSeconds(std::max(Left(), leastSeconds))));
        co_return work.Done();
    }
    // For work that keeps to what is left by itself.
    template <class T> engine::Task<T> Count(engine::Task<T> work) {
        const double began = GetClock().realTime;
        const std::shared_ptr<double> spentByThisStart = spent; // a restart does not end the wait
        T answer = co_await work;
        *spentByThisStart += GetClock().realTime - began;
        co_return answer;
    }

private:
    std::shared_ptr<double> spent = std::make_shared<double>(0);
};

}
