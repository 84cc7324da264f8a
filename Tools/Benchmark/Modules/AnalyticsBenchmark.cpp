/*
 * Measures what a very large analytics event costs in three steps: copying it, sending it through
 * the service, and converting it for the server. The benchmarks share LargeEvent, so their times
 * can be compared. For sending, Game sets up the objects that the in-house element takes from a
 * container, and the service gets this element as its only target. Sending also reports the
 * average number of allocations per event.
 */
#include "Engine/Drawing/WindowEvent.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Analytics/InHouse/InHouseAnalyticsElement.h"
#include "Tools/Benchmark/Allocations.h"

#include <benchmark/benchmark.h>

namespace Velmora::Analytics {
namespace {

// Reports each level as disabled, so that writing log entries does not add to the measured time.
struct Silence : Logging::IGlobalLogger {
    bool IsEnabled(Logging::LogLevel) const override { return false; }
    void Write(const Logging::LogEntry&) override {}
};

// As large as the game's largest event, the one for the end of a level.
EventParams LargeEvent() {
    EventParams event("g_finish_level");
    // Every third value is a text, which gives 15 texts and 30 numbers.
    for (int i = 0; i < 45; ++i) event.Add("parameter_number_" + std::to_string(i), i % 3 == 0 ? EventValue("text") : i);
    return event;
}

// The element comes last, so it is destroyed before the objects that the container lists.
struct Game {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Frame frame{clock, errors};
    Silence log;
    User::UserService user;
    Platform::Device device;
    InHouse::InHouseAnalyticsSettings settings;
    Engine::Container container;
    std::unique_ptr<InHouse::InHouseAnalyticsElement> element;

    Game() {
        container.Instance(frame);
        container.Instance(log).As<Logging::IGlobalLogger>();
        container.Instance(user);
        container.Instance(device);
        element =
            std::make_unique<InHouse::InHouseAnalyticsElement>(container, settings, std::filesystem::temp_directory_path());
    }
};

void Copy(benchmark::State& state) {
    const EventParams event = LargeEvent();
    for (auto _ : state) benchmark::DoNotOptimize(EventParams(event));
}
BENCHMARK(Copy)->Unit(benchmark::kMicrosecond);

void SendEvent(benchmark::State& state) {
    Game game;
    const AnalyticsEventFilter filter;
    const AnalyticsCoreSettings settings;
    AnalyticsService service({game.element.get()}, filter, settings, game.log);
    const EventParams event = LargeEvent();
    // Read after the setup, so that only the allocations of the loop are divided by the number of
    // iterations.
    const std::size_t before = Tools::Allocations();
    for (auto _ : state) service.SendEvent(event, AnalyticsType::InHouse);
    state.counters["allocations"] =
        static_cast<double>(Tools::Allocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(SendEvent)->Unit(benchmark::kMicrosecond);

// Converts the event for the server. This part of sending runs later, in InHouseAnalyticsElement::Update.
void PutIntoWords(benchmark::State& state) {
    // Built once outside the loop, so Take is not part of the measured time.
    const auto event = InHouse::PoolEventInfo::Take(LargeEvent(), {});
    for (auto _ : state) benchmark::DoNotOptimize(event.ToEventInfo());
}
BENCHMARK(PutIntoWords)->Unit(benchmark::kMicrosecond);

}
}
