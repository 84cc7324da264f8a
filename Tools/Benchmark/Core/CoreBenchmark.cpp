#include <benchmark/benchmark.h>

#include "Game/Core/Hints/ActionsTreeController.h"
#include "Game/Core/Simulation/LevelSimulationRunner.h"
#include "Tests/Game/Core/SampleLevel.h"

// What a player waits for: the search for a deal before a level, and a hint in it.
namespace Game::Core {

using namespace Levels;

// Seeds that are always the same, so that every run measures the same deals.
static std::function<int32_t()> Seeds() {
    return [random = std::make_shared<EmbeddedRandom>(1)] { return random->Next(); };
}

// The fewer home slots there are, the more play-outs run in circles until their 500 moves are used up.
static LevelDto SampleDeal(int homeSlots) {
    return std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.homeSlots = homeSlots})));
}

static void DealAndPlayOut(benchmark::State& state) {
    LevelDto level = SampleDeal(static_cast<int>(state.range(0)));
    const LogicDataContext context{.levelData = &level};
    SimulationController controller(context);
    const auto seeds = Seeds();
    int64_t moves = 0;
    int won = 0;
    for (auto _ : state) {
        (void)LevelDataHandler::Shuffle(level, seeds(), 10, LevelDataHandler::CategoryPairs::AnyPlace);
        controller.Reset();
        const SimulationResult result = controller.TryToWinLevel();
        moves += result.stepsAmount;
        won += result.isWon;
    }
    state.counters["deals"] = benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["moves"] = benchmark::Counter(static_cast<double>(moves), benchmark::Counter::kIsRate);
    state.counters["movesPerDeal"] = static_cast<double>(moves) / static_cast<double>(state.iterations());
    state.counters["won"] = won / static_cast<double>(state.iterations());
}
BENCHMARK(DealAndPlayOut)->DenseRange(1, 4)->Unit(benchmark::kMicrosecond);

// No deal will do: the moves limit is out of reach.
static void SearchThatRejectsAllDeals(benchmark::State& state) {
    const LevelDto fresh = SampleDeal(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        LevelDto level = fresh;
        level.gameplay.movesLimit = 1;
        level.gameplay.accuracy = 1;
        const LogicDataContext context{.levelData = &level};
        auto outcome = LevelSimulationRunner(Seeds()).Run(level, context, PaywallStrategyType::None, {});
        benchmark::DoNotOptimize(outcome);
    }
}
BENCHMARK(SearchThatRejectsAllDeals)->DenseRange(1, 4)->Unit(benchmark::kMillisecond);

// Looks four moves deep, in the frame in which the player asks.
static void Hint(benchmark::State& state) {
    LevelDto level = SampleDeal(4);
    (void)LevelDataHandler::Shuffle(level, static_cast<int32_t>(state.range(0)), 10,
                                    LevelDataHandler::CategoryPairs::AnyPlace);
    const LogicDataContext context{.levelData = &level};
    LogicWorld world(level, false, 2);
    ActionsTreeController tree(context, world);
    tree.Initialize();
    world.cardSwapEventQueue.Add(CardEvent::OnUseHintRequest);
    world.CleanSwapEventQueues();
    for (auto _ : state) {
        tree.UpdateMainGameEvents();
    }
    state.counters["moves"] = static_cast<double>(tree.PossibleMoves().size());
}
BENCHMARK(Hint)->DenseRange(1, 6)->Unit(benchmark::kMicrosecond);

}
