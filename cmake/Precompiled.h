// Standard headers that nearly every source file reads.
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wdeprecated-declarations" // this library's stable_sort calls what it deprecates itself
#include <algorithm>
#pragma clang diagnostic pop
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>
