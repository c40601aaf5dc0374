/*
 * Checks changes to the list from inside a handler, and that End waits for a call on another
 * thread.
 */
#include "engine/flow/SharedEvent.h"
#include <gtest/gtest.h>
#include <latch>
#include <thread>

using namespace engine;

TEST(SharedEvent, HandlersComeAndGoWhileItIsRaised) {
    SharedEvent<char> event;
    std::string heard;
    SharedSubscription first, second, late;
    first = event.Subscribe([&](char letter) {
        first.End();
        second.End();
        late = event.Subscribe([&](char) { heard += '!'; });
        heard += letter;
    });
    second = event.Subscribe([&](char) { heard += '?'; });
    event.Subscribe([&](char) { heard += '.'; }).Keep();
    event.Raise('a');
    event.Raise('b');
    // The first raise gives "a" and ".": second has ended before its turn, and late is not in the
    // copied list. The second raise gives "." and "!", as first has ended too.
    EXPECT_EQ(heard, "a..!");
}

TEST(SharedEvent, EndingWaitsForACallOnAnotherThread) {
    SharedEvent<> event;
    std::latch entered(1);
    std::atomic<bool> finished = false;
    SharedSubscription subscription = event.Subscribe([&] {
        // Goes on only once End has emptied the handler, so finished is set while End is already
        // waiting or about to.
        entered.count_down();
        while (event.HasHandlers()) std::this_thread::yield();
        finished = true;
    });
    const std::jthread raiser([&] { event.Raise(); });
    // Without this, End could come before the call and have nothing to wait for.
    entered.wait();
    subscription.End();
    EXPECT_TRUE(finished);
}
