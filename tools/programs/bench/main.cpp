#include "tools/programs/bench/Bench.h"

int main(int count, char** words) {
    bench::Bench bench(count > 1 ? words[1] : "");
    bench::GameCases(bench); // first: it measures the memory of the whole process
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
    return bench.AnyOver() ? 1 : 0;
}
