// ./run --benchmark: measures the processor time of a frame with many cards and widgets on the screen.

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <thread>

#include "Engine/Application/Application.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Scene/Camera.h"
#include "Game/Board/Cards/Card.h"
#include "Game/Flow/GameTypes.h"
#include "Tools/Benchmark/Allocations.h"

namespace {

using namespace Engine;
using namespace Game;
using Core::operator|;

// Report prints "60 cards" in its heading as fixed text, so a change here needs a change in main
// too.
constexpr int Cards = 60;
// Report runs these frames without recording them, so that work done only at the start stays out
// of the medians and the allocation count.
constexpr int WarmFrames = 120;
constexpr int MeasuredFrames = 600;
constexpr double FrameTime = 1.0 / 60;
constexpr double Aim = 2;  // milliseconds for the update of a frame

// With CLOCK_THREAD_CPUTIME_ID this counts only the calling thread, with CLOCK_PROCESS_CPUTIME_ID
// all threads of the process. Time spent sleeping does not count in either. Only differences
// between two calls are meaningful: 1 s and 500000 ns give 1000.5.
double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// A board with 60 cards, behind the main screen's counters, widgets and buttons.
class FullScreen {
public:
    FullScreen() : m_application({.window = {.display = Drawing::Display::None}}, m_clock, m_errors) {
        Flow::AddGameTypes(m_application);
        auto& root = m_application.world.Root();
        Object& table = m_application.templates.Create("Gallery/Table", root);
        m_application.SetCamera(table.Find("Camera")->Get<Camera>());
        for (int i = 0; i < Cards; ++i) {
            auto& card = *m_application.templates.Create("Board/WordCard", table).Get<Board::Card>();
            card.Print({.word = "VIOLIN"});
            // Four columns, 3.3 apart, and rows that go down by 1.1. Card 5 is in column 1 and row
            // 1, at (-1.7, 7.9); the last one, card 59, is at (4.9, -6.4).
            const Vector2 place{static_cast<float>(i % 4) * 3.3f - 5, 9 - static_cast<float>(i / 4) * 1.1f};
            card.PlaceOn(table, place, static_cast<uint16_t>(i));
            card.ChangeState(Core::CardState::Available | Core::CardState::Above);
            m_cards.push_back(&card);
        }
        m_interface = &m_application.templates.Create("Gallery/MainScreen", root);
        m_interface->Find("World")->SetActive(false);
    }

    // The tweens loop forever, so a single call before the warm-up keeps the cards moving through
    // all measured frames.
    void MoveCards() {
        for (auto* card : m_cards) {
            m_application.tweens.To(PositionOf(card->Owner()), {3, 3, 0}, 1).Looped(Forever, Loop::Yoyo);
            m_application.tweens.To(RotationOf(card->Owner()), {0, 180, 5}, 1).Looped(Forever, Loop::Yoyo);
        }
    }
    // Each call flips the state, so a call before every frame shows the widget in every second
    // frame. The path needs at least two children in "Safe/Left".
    void SwitchWidget() {
        Object& widget = *m_interface->Find("Safe/Left")->Children()[1];
        widget.SetActive(!widget.IsActive());
    }
    // Must run before ScrollShop, because m_page is null until then.
    void OpenShop() {
        m_interface->SetActive(false);
        m_page = m_application.templates.Create("Gallery/Shop", m_application.world.Root()).Find("Page")->Get<ScrollView>();
    }
    // Goes back and forth between 320 and 0 in steps of 8: frame 0 gives 320, frame 40 gives 0,
    // frame 79 gives 312, and frame 80 starts again at 320.
    void ScrollShop() { m_page->SetPosition(std::abs(static_cast<float>(m_application.frame.Count() % 80) - 40) * 8); }

    struct Cost {
        double moving = 0;
        double drawing = 0;
        size_t allocations = 0;
    };
    // Both times cover the calling thread only. Present comes after the last clock reading, so its
    // time is left out, but its allocations are counted, since the counter is read again at the
    // end.
    Cost RunFrame() {
        const size_t allocations = Tools::Allocations();
        const double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        m_application.RunWithoutDrawing(FrameTime);
        const double moved = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        m_application.Draw();
        const double drawn = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        m_application.window.Present();
        return {.moving = moved - start, .drawing = drawn - moved, .allocations = Tools::Allocations() - allocations};
    }

    double AllThreads() {
        m_application.DrawToImage();  // waits until all drawing has finished
        return Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    }

private:
    // The clock and the error reporter must stay above the application: members are constructed in
    // this order, and the application gets both in its constructor.
    ManualClock m_clock;
    ErrorReporter m_errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Application m_application;
    Object* m_interface = nullptr;
    ScrollView* m_page = nullptr;
    std::vector<Board::Card*> m_cards;
};

// Takes a copy, because nth_element reorders the values. The list must not be empty. Of 5 times
// this returns the third smallest, of 600 the 301st.
double Median(std::vector<double> times) {
    std::ranges::nth_element(times, times.begin() + std::ssize(times) / 2);
    return times[times.size() / 2];
}

// Returns the main thread's processor time in the longest frame while a region of the town first appears. With
// `isCoveredFirst`, the region is preloaded: it stays hidden behind the sky until its pictures are loaded.
double FirstSight(bool isCoveredFirst) {
    constexpr int MostFrames = 300, BehindSky = -30;
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Application application({.window = {.display = Drawing::Display::None}}, clock, errors);
    Flow::AddGameTypes(application);
    auto& root = application.world.Root();
    Object& sky = application.templates.Create("Town/Sky", root);
    double longest = 0;
    // The sleep gives other threads time to load between two frames. It comes after the clock is
    // read, so it cannot lengthen the measured frame.
    const auto run = [&] {
        const double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID);
        application.RunFrame(FrameTime);
        longest = std::max(longest, Milliseconds(CLOCK_THREAD_CPUTIME_ID) - start);
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
    };
    for (int i = 0; i < 10; ++i) run();
    Object& region = application.templates.Create("Regions/village", root);
    region.Find("View")->SetActive(true);
    application.interface.LayOut();
    // Forgets the ten frames with only the sky. Creating the region and its layout happened
    // outside `run`, so they are not measured either.
    longest = 0;
    if (isCoveredFirst) {
        region.Get<Canvas>()->order = BehindSky;
        region.Get<Area>()->TreeChanged();
        const auto ready = application.Prepared();
        // The frames behind the sky count towards the longest one too, so preloading cannot hide
        // its own cost. The limit ends the loop if the pictures never become ready.
        for (int i = 0; i < MostFrames && !ready.IsDone(); ++i) run();
    }
    // From here the region is visible. Without preloading, the next ten frames are the first ones
    // that run with it.
    sky.Destroy();
    for (int i = 0; i < 10; ++i) run();
    return longest;
}

void ReportFirstSight() {
    std::vector<double> atOnce, covered;
    // Takes turns between the two cases, so that a change in the machine's speed affects both
    // alike. A ratio below 1 means that preloading shortens the longest frame.
    for (int i = 0; i < 5; ++i) {
        atOnce.push_back(FirstSight(false));
        covered.push_back(FirstSight(true));
    }
    std::printf("\nLongest frame when a region first appears: %.1f ms without preloading, %.1f ms with it (ratio %.2f)\n",
                Median(atOnce), Median(covered), Median(covered) / Median(atOnce));
}

void Nothing(FullScreen&) {}

// Builds a new screen for each scenario, so tweens or pages of one scenario do not slow down the
// next. `prepare` runs once, `beforeEachFrame` before warm and measured frames alike.
void Report(const char* what, void (*prepare)(FullScreen&), void (*beforeEachFrame)(FullScreen&) = Nothing) {
    FullScreen screen;
    prepare(screen);
    std::vector<double> moving, drawing;
    size_t allocations = 0;
    double start = 0;
    for (int i = 0; i < WarmFrames + MeasuredFrames; ++i) {
        // Taken just before the first measured frame, so the total leaves out the warm-up. It does
        // include `beforeEachFrame`, which the update and draw times do not.
        if (i == WarmFrames) start = screen.AllThreads();
        beforeEachFrame(screen);
        const auto cost = screen.RunFrame();
        if (i < WarmFrames) continue;
        // The vectors may allocate while they grow, but this happens between two calls of RunFrame
        // and so is not counted.
        moving.push_back(cost.moving);
        drawing.push_back(cost.drawing);
        allocations += cost.allocations;
    }
    std::printf("%-32s%8.3f ms%8.3f ms%10zu%9.1f ms%s\n", what, Median(moving), Median(drawing), allocations,
                (screen.AllThreads() - start) / MeasuredFrames, Median(moving) > Aim ? "   too slow" : "");
}

}

int main() {
    std::printf(
        "Processor time of a frame with 60 cards on the board, behind a full interface.\n"
        "  update  moves all objects; should take less than %.0f ms\n"
        "  draw    prepares the drawing\n"
        "  allocs  memory allocations in all measured frames; 0 unless something new appears\n"
        "  total   the whole frame on all threads; without a graphics card, this includes the drawing of pixels\n\n"
        "%-32s%11s%11s%10s%12s\n",
        Aim, "", "update", "draw", "allocs", "total");
    Report("nothing moves", Nothing);
    // The lambdas capture nothing, which lets them convert to the plain function pointers that
    // Report takes.
    Report("every card moves and turns", [](FullScreen& screen) { screen.MoveCards(); });
    Report("a widget appears and disappears", Nothing, [](FullScreen& screen) { screen.SwitchWidget(); });
    Report(
        "a shop scrolls over the board", [](FullScreen& screen) { screen.OpenShop(); },
        [](FullScreen& screen) { screen.ScrollShop(); });
    ReportFirstSight();
    return 0;
}
