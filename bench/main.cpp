#include <benchmark/benchmark.h>

#include "FirstFrame.h"

int main(int argc, char** argv) {
    if (isFirstFrame(argc, argv)) return playFirstFrame();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
}
