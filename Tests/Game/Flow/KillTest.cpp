#include <gtest/gtest.h>

#include <deque>
#include <random>

#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/SolverPlayer.h"
#include "Platform/Device/Device.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

// The current level and its remaining moves, -1 outside of a level.
using Place = std::pair<int32_t, int32_t>;

Place PlaceOf(Phone& phone) {
    auto* level = phone.Get<Session::CurrentLevel>().level;
    return {phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel,
            level ? level->Rules().CurrentStepsCount() : -1};
}

// Whenever the game is killed, the player loses less than half a second of play.
TEST(KillTest, ALevelContinuesWhereItWasWheneverTheGameIsKilled) {
    std::mt19937 random(7);
    Phone phone;
    phone.Start();
    phone.WinLevel();
    phone.LeaveLevel();
    for (int round = 0; round < 12; ++round) {
        phone.WaitFor(MainWindow);
        phone.Wait(3);
        // These early levels start without a window that offers boosters.
        phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 1 + round % 4;
        phone.Press("Play");
        phone.WaitFor(GameplayWindow);
        const Place begin = PlaceOf(phone);
        std::deque<Place> lately;
        {
            const SingleLevel::SolverPlayer solver(phone.Services());
            const double seconds = std::uniform_real_distribution<double>(0.5, 20)(random);
            for (double time = 0; time < seconds; time += 0.05) {
                phone.Wait(0.05);
                lately.push_back(PlaceOf(phone));
                if (lately.size() > 8) lately.pop_front();
            }
        }
        phone.Kill();
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(3);
        phone.Press("Play");
        phone.WaitFor(GameplayWindow);
        const Place after = PlaceOf(phone);
        const bool isNext = after.first == begin.first + 1 && lately.back().first == after.first;
        EXPECT_TRUE(isNext || std::ranges::count(lately, after) > 0)
            << "round " << round << ": level " << lately.back().first << " with " << lately.back().second
            << " moves left; after the restart, level " << after.first << " with " << after.second;
        phone.LeaveLevel();
    }
}

// Simulated time passes only as fast as real time here, because work on other threads takes real time.
double SecondsBehindTheLogo(Phone& phone) {
    phone.Start();
    constexpr double FrameTime = 1.0 / 60;
    double seconds = 0;
    for (; seconds < 15 && phone.OpenWindows().find("StartupLoadingScreen") == std::string::npos; seconds += FrameTime) {
        phone.Wait(FrameTime);
        std::this_thread::sleep_for(std::chrono::duration<double>(FrameTime));
    }
    return seconds;
}

TEST(StartTest, ABackendThatNeverAnswersDoesNotBlockTheStart) {
    Services::SharedBackend silent;
    silent.SimulateFault({.times = 10'000, .delaySeconds = 600});
    Phone phone;
    phone.backend = silent.Url();
    // Only shortens the test. The timeouts of the game stay the same.
    phone.backendTimeout = std::chrono::milliseconds(500);
    EXPECT_LT(SecondsBehindTheLogo(phone), 6) << "a new player waits up to five seconds for their configuration";
    EXPECT_LT(SecondsBehindTheLogo(phone), 1);
}

TEST(StartTest, WithoutANetworkTheGameStartsInASecond) {
    Phone phone([](Engine::Container& container) {
        container.Single<Platform::Device>([](Engine::Container&) {
            auto device = std::make_unique<Platform::Device>();
            device->network = Platform::NetworkReachability::None;
            return device;
        });
    });
    EXPECT_LT(SecondsBehindTheLogo(phone), 1);
}

}
}
