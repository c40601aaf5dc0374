// Measures cases beside the barest code for the same work, and holds each to its limit.
#pragma once
#include <functional>
#include <string>
#include <sys/types.h>
#include <vector>

namespace testing {
class AssertionResult;
}

namespace bench {

using Work = std::function<void()>;

class Bench {
public:
    explicit Bench(std::string filter) : filter(std::move(filter)) {}

    // The two take turns, so that a busy machine slows both alike.
    void Compare(const std::string& name, double limit, const Work& ours, const Work& bare, int turns = 200);
    void Time(const std::string& name, double limitInMilliseconds, const Work& ours, int turns = 200);
    void Count(const std::string& name, int limit, int count);
    bool Wants(const std::string& name) const { return name.find(filter) != std::string::npos; }
    // For what a case measures by itself.
    void Measure(const std::string& name, double limit, const char* unit, const std::function<double()>& measure);
    bool AnyOver() const { return anyOver; }

private:
    void Print(const std::string& name, double value, double limit, const char* unit);

    std::string filter;
    bool anyOver = false;
};

// Keeps the compiler from dropping work whose result nobody reads.
inline void Use(const void* result) {
    asm volatile("" : : "r"(result) : "memory");
}

double Median(std::vector<double> all);
// An entry of the process's status, such as RssAnon: what it takes itself, without the pages of files, which cost nothing.
double MegabytesOf(pid_t process, const std::string& entry);
// Throws unless the app has got there.
void Require(const testing::AssertionResult& reached);

void ContentCases(Bench& bench);
void DatabaseCases(Bench& bench);
void WebServerCases(Bench& bench);
void MotionCases(Bench& bench);
void DrawingCases(Bench& bench);
void StartUpCases(Bench& bench);
void HostingCases(Bench& bench);
void PaintingCases(Bench& bench);
void DiggingCases(Bench& bench);
void MemoryCases(Bench& bench);
void IdleCases(Bench& bench);
void GameCases(Bench& bench); // opens the window, which must come before anything else is drawn
void PixelCases(Bench& bench);

}
