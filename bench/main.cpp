/*
 * Runs the benchmarks, unless the arguments make this process the game that ends after its first
 * picture, which is settled before the library reads them.
 */
#include <benchmark/benchmark.h>

#include "FirstFrame.h"
#include "engine/base/Log.h"

int main(int argc, char** argv) {
    // The log would stand between the figures.
    engine::setLogSink([](const std::string&) {});
    if (isFirstFrame(argc, argv)) return playFirstFrame();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
}
