// Counts the frames of the app's loop since its start or its last restart.
#pragma once
#include <atomic>
#include <cstdint>

namespace common {

class FrameManager {
public:
    static std::uint64_t FrameCount() { return count; }
    static void Update() { count++; }
    static void Restart() { count = 0; }

private:
    static inline std::atomic<std::uint64_t> count = 0;
};

}
