#include "Engine/Frame/Frame.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Objects/World.h"
#include "Tools/Benchmark/Allocations.h"

#include <benchmark/benchmark.h>

namespace Engine {
namespace {

struct Table {
    explicit Table(std::int64_t count) {
        for (std::int64_t i = 0; i < count; ++i) cards.push_back(&world.Root().AddChild("card"));
    }

    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    Tweens tweens{frame};
    std::vector<Object*> cards;
};

void MoveCards(benchmark::State& state) {
    Table table(state.range(0));
    for (Object* card : table.cards) {
        table.tweens.To(PositionOf(*card), {5, 5, 0}, 0.3f).Eased(Ease::OutBack).Looped(Forever, Loop::Yoyo);
    }
    table.frame.Run(0.016);
    const std::size_t before = Tools::Allocations();
    for (auto _ : state) table.frame.Run(0.016);
    state.counters["allocations"] =
        static_cast<double>(Tools::Allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(MoveCards)->Arg(60)->Arg(5000)->Unit(benchmark::kMicrosecond);

void RunSequence(benchmark::State& state) {
    Table table(state.range(0));
    Sequence sequence = table.tweens.NewSequence(table.world.Root());
    int calls = 0;
    for (std::size_t i = 0; i < table.cards.size(); ++i) {
        const float start = static_cast<float>(i) * 0.01f;
        sequence.Insert(start, table.tweens.To(PositionOf(*table.cards[i]), {5, 5, 0}, 0.3f)).CallAt(start, [&] {
            ++calls;
        });
    }
    sequence.Looped(Forever);
    table.frame.Run(0.016);
    for (auto _ : state) table.frame.Run(0.016);
}
BENCHMARK(RunSequence)->Arg(60)->Arg(1000)->Unit(benchmark::kMicrosecond);

void StartAndKill(benchmark::State& state) {
    Table table(1);
    const std::size_t before = Tools::Allocations();
    for (auto _ : state) table.tweens.To(PositionOf(*table.cards[0]), {5, 5, 0}, 0.3f).OnComplete([] {}).Kill();
    state.counters["allocations"] =
        static_cast<double>(Tools::Allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(StartAndKill);

}
}
