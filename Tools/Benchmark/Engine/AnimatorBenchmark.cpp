#include "Engine/Frame/Frame.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Clips/ClipLibrary.h"
#include "Engine/Objects/World.h"
#include "Tools/Benchmark/Allocations.h"

#include <benchmark/benchmark.h>

#include <fstream>

namespace Engine {
namespace {

void PlayClips(benchmark::State& state, const char* clip) {
    const auto folder = std::filesystem::temp_directory_path();
    std::ofstream(folder / "benchmark-clips.xml") << R"(<clips>
        <clip name="Turn" loops="true">
            <move object="Root" rotation="0: 0; 0.2: 0 90 0; 0.4: 0" scale="0: 1; 0.2: 1.1; 0.4: 1" position="0: 0 0; 0.4: 1 1"/>
            <move object="Root/Face" active="0: false; 0.2: true"/>
        </clip>
        <clip name="Rest"/>
    </clips>)";
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    ComponentTypes types;
    ClipLibrary library(folder, types);
    World world{frame};
    for (std::int64_t i = 0; i < state.range(0); ++i) {
        Object& card = world.Root().AddChild("card");
        card.AddChild("Root").AddChild("Face");
        card.SetActive(false);
        card.Add<Animator>(library).clips = "benchmark-clips";
        card.SetActive(true);
        card.Get<Animator>()->Play(clip);
    }
    frame.Run(0.016);
    const std::size_t before = Tools::Allocations();
    for (auto _ : state) frame.Run(0.016);
    state.counters["allocations"] =
        static_cast<double>(Tools::Allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK_CAPTURE(PlayClips, playing, "Turn")->Arg(60)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PlayClips, at_rest, "Rest")->Arg(60)->Unit(benchmark::kMicrosecond);

}
}
