/*
 * Measures how long a frame takes that puts houses on an isometric floor in order, and compares
 * this with a plain sort of the same houses. IsometricTown builds the whole scene in its
 * constructor and runs one frame, so that the benchmark does not start with an untouched world.
 * SortFrame then moves some houses, runs a frame, makes the sorter finish, and sorts a copy of the
 * list for comparison.
 */
#include "Engine/Drawing/Sprite.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Frame/Jobs.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Modules/Isometric/Frames/PlayModeExecuteDriver.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"
#include "Modules/Isometric/Sorting/IsoFootprint.h"
#include "Modules/Isometric/Sorting/IsoSortable.h"

#include <algorithm>
#include <ctime>
#include <random>

#include <benchmark/benchmark.h>

namespace Velmora::Isometric {
namespace {

// Acts as its own source of sprites and returns the same picture for every name, so the benchmark
// needs no asset files.
struct IsometricTown : Engine::ISpriteSource {
    explicit IsometricTown(int count) {
        Engine::Object& floor = world.Root().AddChild("Town").AddChild("Floor");
        // The fixed seed puts the houses in the same places in each run, which keeps the results
        // comparable.
        std::mt19937 random(1);
        std::uniform_real_distribution<float> place(0, 30);
        for (int i = 0; i < count; ++i) {
            Engine::Object& house = floor.AddChild("House");
            house.SetPosition(FloorProjection().ToWorld({place(random), place(random)}));
            house.Add<Engine::SortingGroup>(scene);
            house.AddChild("Picture").Add<Engine::SpriteRenderer>(scene).SetSprite("any");
            house.Add<IsoFootprint>().SetHeight(i % 2 ? 1 : 0);
            house.Add<IsoSortable>(driver);
            houses.push_back(&house);
        }
        sorter = &floor.Add<IsoChildrenSorter>(frame, jobs);
        frame.Run(0.016);
    }

    const Engine::Drawing::Sprite* FindSprite(std::string_view) const override { return &picture; }

    Engine::Drawing::Sprite picture{.source = {0, 0, 200, 300}};
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Frame frame{clock, errors};
    Engine::Scene scene{{"Default"}, *this};
    PlayModeExecuteDriver driver{frame};
    Engine::Jobs jobs;
    // Declared after the scene, the driver and the jobs, so the world with its components is
    // destroyed before them.
    Engine::World world{frame};
    std::vector<Engine::Object*> houses;
    IsoChildrenSorter* sorter;
};

template <class Work>
double SecondsOf(Work work) {
    // Uses the clock of the process, so work that the sorter gives to other threads counts as
    // well.
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    const double start = now();
    work();
    return now() - start;
}

// A frame in which none, one or all of 500 houses move. The counter "plain sorts" is the time of this frame, divided by
// the time that std::ranges::sort needs to sort the houses by their y coordinates.
void SortFrame(benchmark::State& state) {
    IsometricTown town(500);
    double frames = 0, sorts = 0;
    for (auto _ : state) {
        // The benchmark's argument is the number of houses that move. It must not exceed the 500
        // houses of the town, because it is used as an index.
        for (int64_t i = 0; i < state.range(0); ++i) {
            Engine::Object& house = *town.houses[static_cast<size_t>(i)];
            house.SetPosition(house.Position() + Engine::Vector3(0.01f, 0, 0));
        }
        frames += SecondsOf([&] {
            town.frame.Run(0.016);
            // Completes the sort inside the measured span; otherwise work still running on other
            // threads could fall outside it.
            town.sorter->CompleteSortAndApply();
        });
        // Keeps the copy and the plain sort out of the time that the benchmark library reports.
        state.PauseTiming();
        // Sorts a copy: with town.houses itself, later rounds would sort a list already in order,
        // and the loop above would move other houses.
        auto order = town.houses;
        sorts += SecondsOf([&] {
            std::ranges::sort(order,
                              [](const auto* a, const auto* b) { return a->WorldPosition().y > b->WorldPosition().y; });
        });
        state.ResumeTiming();
    }
    // Both sums cover the same iterations. If the frames take 300 µs on average and the sorts 100
    // µs, the counter shows 3.
    state.counters["plain sorts"] = frames / sorts;
}
BENCHMARK(SortFrame)->Arg(0)->Arg(1)->Arg(500)->Unit(benchmark::kMicrosecond)->MeasureProcessCPUTime();

}
}
