#include <benchmark/benchmark.h>

#include "Game/Core/Hints/ActionsTreeController.h"
#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Tests/Game/Core/SampleLevel.h"
#include "Tools/Benchmark/Allocations.h"

namespace Game::Core {

using namespace Levels;
using LevelDataHandler::CategoryPairs;

// With fewer home slots, fewer deals can be won.
static LevelDto SampleDeal(int homeSlots) {
    return std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.homeSlots = homeSlots})));
}

static std::function<int32_t()> Seeds() {
    return [random = EmbeddedRandom(1)]() mutable { return random.Next(); };
}

static void DealAndPlayOut(benchmark::State& state) {
    LevelDto level = SampleDeal(static_cast<int>(state.range(0)));
    const LogicDataContext context{.levelData = &level};
    SimulationController controller(context);
    const auto seeds = Seeds();
    double moves = 0;
    double won = 0;
    double allocationsInPlay = 0;
    for (auto _ : state) {
        (void)LevelDataHandler::Shuffle(level, seeds(), 10, CategoryPairs::AnyPlace);
        controller.Reset();
        const int64_t before = Tools::Allocations();
        const SimulationResult result = controller.TryToWinLevel();
        allocationsInPlay += static_cast<double>(Tools::Allocations() - before);
        moves += result.stepsAmount;
        won += result.isWon;
    }
    const auto deals = static_cast<double>(state.iterations());
    state.counters["deals"] = benchmark::Counter(deals, benchmark::Counter::kIsRate);
    state.counters["moves"] = benchmark::Counter(moves, benchmark::Counter::kIsRate);
    state.counters["movesPerDeal"] = moves / deals;
    state.counters["won"] = won / deals;
    state.counters["allocationsPerMove"] = allocationsInPlay / moves;
}
BENCHMARK(DealAndPlayOut)->ArgName("homeSlots")->Arg(2)->Arg(4)->Unit(benchmark::kMicrosecond);

// The search gives up after the maximum of 100 deals.
static void SearchThatRejectsAllDeals(benchmark::State& state) {
    const LevelDto fresh = SampleDeal(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        LevelDto level = fresh;
        level.gameplay.movesLimit = 1;
        level.gameplay.accuracy = 1;
        const LogicDataContext context{.levelData = &level};
        benchmark::DoNotOptimize(LevelSimulationRunner(Seeds()).Run(level, context, PaywallStrategyType::None, {}));
    }
}
BENCHMARK(SearchThatRejectsAllDeals)->ArgName("homeSlots")->Arg(2)->Arg(4)->Unit(benchmark::kMillisecond);

// Makes as many moves as the longest possible search, in which 100 deals each use up their 500 moves.
static void HundredTimesFiveHundredMoves(benchmark::State& state) {
    LevelDto level = SampleDeal(4);
    const LogicDataContext context{.levelData = &level};
    SimulationController controller(context);
    const auto seeds = Seeds();
    for (auto _ : state) {
        for (int moves = 0; moves < 100 * SimulationWorld::MaxSteps;) {
            (void)LevelDataHandler::Shuffle(level, seeds(), 10, CategoryPairs::AnyPlace);
            controller.Reset();
            moves += controller.TryToWinLevel().stepsAmount;
        }
    }
}
BENCHMARK(HundredTimesFiveHundredMoves)->Unit(benchmark::kMillisecond);

// The search for a hint looks four moves ahead, and has to finish within one frame.
static void Hint(benchmark::State& state) {
    LevelDto level = SampleDeal(4);
    (void)LevelDataHandler::Shuffle(level, static_cast<int32_t>(state.range(0)), 10, CategoryPairs::AnyPlace);
    const LogicDataContext context{.levelData = &level};
    LogicWorld world(context, false, 2);
    ActionsTreeController tree(context, world);
    tree.Initialize();
    world.cardSwapEventQueue.Add(CardEvent::OnUseHintRequest);
    world.CleanSwapEventQueues();
    for (auto _ : state) {
        tree.UpdateMainGameEvents();
    }
    state.counters["possibleMoves"] = static_cast<double>(tree.PossibleMoves().size());
}
// 1304 is the slowest of the first 2000 seeds.
BENCHMARK(Hint)->ArgName("seed")->DenseRange(1, 4)->Arg(1304)->Unit(benchmark::kMicrosecond);

}
