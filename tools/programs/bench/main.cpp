#include "tools/programs/bench/Bench.h"

int main(int count, char** words) {
    bench::Bench bench(count > 1 ? words[1] : "");
    bench::MemoryCases(bench);
    bench::PixelCases(bench);
    bench::ContentCases(bench);
    bench::DatabaseCases(bench);
    bench::MotionCases(bench);
    bench::DrawingCases(bench);
    bench::PaintingCases(bench);
    bench::DiggingCases(bench);
    bench::StartUpCases(bench);
    bench::HostingCases(bench);
    bench::WebServerCases(bench);
    bench::IdleCases(bench);
    bench::GameCases(bench); // last: so many apps leave the heap in pieces, which slows the small cases
    return bench.AnyOver() ? 1 : 0;
}
